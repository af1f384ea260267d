import { chromePlatform } from '../chrome/platform';

export type ShortcutPlatform = 'mac' | 'other';

const currentShortcutPlatform = (): ShortcutPlatform => (chromePlatform() === 'mac' ? 'mac' : 'other');

const ANYWHERE: Record<string, string> = {
  ArrowLeft: '←',
  ArrowRight: '→',
  ArrowUp: '↑',
  ArrowDown: '↓',
  Escape: 'Esc',
};

const KEY_NAMES: Record<ShortcutPlatform, Record<string, string>> = {
  mac: { ...ANYWHERE, Mod: '⌘', Ctrl: '⌃', Alt: '⌥', Shift: '⇧' },
  other: { ...ANYWHERE, Mod: 'Ctrl' },
};

/** The keys of a combination such as "Mod+K", each as the platform writes it. */
export const shortcutParts = (combo: string, platform = currentShortcutPlatform()): string[] =>
  combo
    .split('+')
    .map((part) => part.trim())
    .filter(Boolean)
    .map((part) => KEY_NAMES[platform][part] ?? part);

export const formatShortcut = (combo: string, platform = currentShortcutPlatform()): string =>
  shortcutParts(combo, platform).join(platform === 'mac' ? '' : '+');
