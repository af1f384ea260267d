import { isTextEntry } from '@renderer/foundation/page/text-entry';

/** Whether Alt is held by itself: not for another key, a click or another window. */
let isAlone = false;

export function noteAlt({ key, repeat, ctrlKey, metaKey, shiftKey }: Partial<KeyboardEvent>): void {
  if (!repeat) isAlone = key === 'Alt' && !(ctrlKey || metaKey || shiftKey || isTextEntry());
}

/** Released by itself, it opens the application menu. */
export function takeLoneAlt({ key }: KeyboardEvent): boolean {
  if (key !== 'Alt' || !isAlone) return false;
  document.querySelector<HTMLElement>('[data-shortcut="ALT"]')?.click();
  return true;
}
