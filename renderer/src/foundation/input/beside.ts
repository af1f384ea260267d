import { CLOSED_LIST } from '@renderer/foundation/page/text-entry';
import { flushSync } from 'react-dom';

/** What the toolkit hides from readers is below a dialog, or fades out. */
const HIDDEN = '.MuiModal-hidden, [aria-hidden="true"]';
/** What keys have marked in a drop-down counts, for it covers the old choice. An entry that opens a dialog has no value. */
const MARKED = '[role="listbox"]:not([aria-multiselectable="true"]) [data-value]:focus-visible';

export const markedEntry = () => document.querySelector<HTMLElement>(MARKED);

/** Closes drop-downs, menus and notes, but for those that a press hits. */
export function closeOpenLists(hit: Element | null = null, marked = markedEntry()): void {
  // Suggestions and a calendar belong to a field that may stand in a note.
  if (hit?.closest('.MuiPopper-root')) return;
  for (const popover of [...document.querySelectorAll('.MuiPopover-root')].reverse()) {
    if (popover.contains(hit)) return;
    if (popover.matches(HIDDEN)) continue;
    const end = popover.contains(marked) ? marked : popover.querySelector<HTMLElement>('.MuiBackdrop-root');
    // Drawn at once, so that the focus is back before anything follows.
    flushSync(() => end!.click());
  }
}

/**
 * The press that opens a drop-down ends on its field, however long it is held and wherever it slips: by then the list has
 * come under the mouse, and the toolkit would choose from it, or close it again.
 */
export function holdOpening({ target, pointerId }: PointerEvent): void {
  (target as Element).closest(CLOSED_LIST)?.setPointerCapture(pointerId);
}

/** The running press has closed the list of the control that it hits, and would open it again. */
let isSpent = false;

/** For a press, and the click that ends it. */
export function closeBeside({ type, target, detail }: MouseEvent): boolean {
  // A click by a key has no count.
  if (type === 'click') return isSpent && detail > 0;
  const [hit, focused] = [target as Element, document.activeElement];
  closeOpenLists(hit);
  isSpent = document.activeElement !== focused && document.activeElement === hit.closest('button, [role="combobox"]');
  return isSpent;
}

export function noteInList(event: KeyboardEvent): void {
  const list = (event.target as Element).closest('[role="listbox"]');
  // A blank is part of a name, and would choose in the middle of it. Enter chooses.
  if (list && event.key === ' ' && list.ariaMultiSelectable !== 'true') event.preventDefault();
  if (!list || event.key !== 'Tab') return;
  // The toolkit would close the list and keep the key; now it leads on from the field.
  closeOpenLists();
  event.stopPropagation();
}
