import { getHistoryPosition } from '@renderer/foundation/page/history-position';
import { countSaves } from '@renderer/foundation/page/leave-guards';

const isShown = (element: Element): boolean => element.checkVisibility({ checkVisibilityCSS: true });

/** The dialog that was opened last, of those that are seen and do not fade out. */
export const topDialog = (): Element | undefined =>
  [...document.querySelectorAll('.MuiDialog-root:not([inert])')].findLast((dialog) => isShown(dialog));

/** Whether a dialog, drawer, popover or menu lies over the page. */
export const isOverlayOpen = (): boolean => [...document.querySelectorAll('.MuiModal-root')].some(isShown);

/** The control that a key presses: in the top dialog if there is one, else anywhere in the window. */
export function findShortcutButton(id: string): HTMLElement | undefined {
  const controls = (topDialog() ?? document).querySelectorAll<HTMLElement>(`[data-shortcut="${id}"]`);
  return [...controls].find((control) => !control.matches(':disabled, [aria-disabled="true"]') && isShown(control));
}

/** What the user has before him. */
export function whatShows(): readonly unknown[] {
  const { keys, index } = getHistoryPosition();
  return [keys[index], countSaves(), topDialog()];
}

/** Whether another form, dialog or question has come. */
export const hasCome = (before: readonly unknown[], now = whatShows()): boolean =>
  now.some((part, at) => part !== before[at]);
