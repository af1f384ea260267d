import { getShortcuts, type ShortcutEntry } from '@shared/shortcuts';

type Combo = Partial<Pick<ShortcutEntry, 'ctrlKey' | 'altKey' | 'shiftKey' | 'keyValue'>>;

/** The combination of a shortcut, such as "Alt+S". */
export const comboOf = ({ ctrlKey, altKey, shiftKey, keyValue }: Combo): string =>
  [ctrlKey && 'Ctrl', altKey && 'Alt', shiftKey && 'Shift', keyValue].filter(Boolean).join('+');

const shortcutsByFileName = new Map(getShortcuts().map((entry) => [entry.fileName?.toLowerCase(), entry]));

/** The combination that opens the screen with this old page name. */
export function shortcutHintFor(fileName: string | undefined): string | undefined {
  const entry = fileName ? shortcutsByFileName.get(fileName.toLowerCase()) : undefined;
  return entry && comboOf(entry);
}
