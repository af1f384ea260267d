import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { findShortcutButton } from './open-form';

/** Whether Alt is held by itself: not for another key, a click or another window. */
let isAlone = false;

export function noteAlt({ key, repeat, ctrlKey, metaKey, shiftKey }: Partial<KeyboardEvent>): void {
  if (!repeat) isAlone = key === 'Alt' && !(ctrlKey || metaKey || shiftKey || isTextEntry());
}

/** Released by itself, it opens the application menu. */
export function takeLoneAlt({ key }: KeyboardEvent): boolean {
  if (key !== 'Alt' || !isAlone) return false;
  findShortcutButton('ALT')?.click();
  return true;
}
