import { letterOfKey } from '@renderer/foundation/input/key-letter';
import { APP_SHORTCUT_BINDINGS, type Availability, isBindingAvailable, type ShortcutTarget } from './bindings';
import { comboOf } from './catalogue';

export type KeyPress = Pick<KeyboardEvent, 'key' | 'keyCode' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

const keyValueOf = (press: KeyPress) => (press.key === 'F12' ? press.key : letterOfKey(press));

/** What a key press opens for the user, if anything. */
export function resolveAppShortcut(
  press: KeyPress,
  available: Availability,
  inTextEntry: boolean,
): ShortcutTarget | undefined {
  const { altKey, ctrlKey, metaKey, shiftKey } = press;
  if (metaKey || (shiftKey && inTextEntry)) return;
  const binding = APP_SHORTCUT_BINDINGS[comboOf({ altKey, ctrlKey, shiftKey, keyValue: keyValueOf(press) })];
  return binding && isBindingAvailable(binding, available) ? binding.target : undefined;
}

const FORM_KEYS = new Set(['S', 'N', 'P', 'R', 'E', 'W', 'T']);

/** The id of the control in the open form or dialog that a key press means. */
export function formShortcutFor(press: KeyPress): string | undefined {
  const { key, altKey, ctrlKey, metaKey, shiftKey } = press;
  if (key === 'Escape' && !altKey && !ctrlKey && !metaKey && !shiftKey) return 'CTRL_W';
  if (key === 'Tab' && ctrlKey && !altKey && !metaKey) return shiftKey ? 'CTRL_SHIFT_TAB' : 'CTRL_TAB';
  if (!(ctrlKey || metaKey) || altKey || shiftKey) return;
  if (key === 'Enter') return 'CTRL_ENTER';
  const value = keyValueOf(press);
  return value && FORM_KEYS.has(value) ? `CTRL_${value}` : undefined;
}

export const isSearchKey = (press: KeyPress): boolean =>
  letterOfKey(press) === 'K' && (press.ctrlKey || press.metaKey) && !press.altKey && !press.shiftKey;
