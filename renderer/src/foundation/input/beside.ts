import { flushSync } from 'react-dom';

const POPOVER = '.MuiPopover-root';
/** Drop-downs, menus and notes that are open. The toolkit hides those below a dialog from readers. */
const OPEN = `${POPOVER}:not(.MuiModal-hidden, [aria-hidden="true"])`;
/** An entry that keys have led to; one that opens a dialog holds no value. */
const MARKED = '[role="listbox"]:not([aria-multiselectable="true"]) [data-value]:focus-visible';

export const press = (target: HTMLElement, key: string) =>
  target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));

/** Takes what keys have marked in a drop-down. It is drawn at once, so that the focus is back before anything follows. */
function close(open: Element): void {
  const pressed = open.querySelector<HTMLElement>(MARKED) ?? open.querySelector<HTMLElement>('.MuiBackdrop-root');
  flushSync(() => pressed!.click());
}

/** For a key that leads on from an open list, menu or note. */
export function settleOpenList(): void {
  const open = [...document.querySelectorAll(OPEN)].at(-1);
  if (open) close(open);
}

/** The control whose list the running press has closed. */
let closed: Element | null = null;

/**
 * For a press, the click that ends it, and the wheel, which would move the page away from under a menu. They close what is
 * open beside them, and go on to what they hit. Answers true for the control that has opened it: it would do so again.
 */
export function closeBeside({ type, target, detail }: MouseEvent): boolean {
  const hit = (target as Element).closest('button, [role="combobox"]');
  // A click by a key has no count.
  if (type === 'click') return detail > 0 && hit !== null && hit === closed;
  closed = null;
  // A list of suggestions or a calendar belongs to a field that may stand in a note.
  if ((target as Element).closest('.MuiPopper-root')) return false;
  for (const popover of [...document.querySelectorAll(POPOVER)].reverse()) {
    if (!popover.matches(OPEN)) continue;
    if (popover.contains(target as Element)) break;
    close(popover);
    if (document.activeElement === hit) closed = hit;
  }
  return type === 'mousedown' && closed !== null;
}

/** In an open drop-down Tab takes what is marked, and leads on. */
export function noteInList(event: KeyboardEvent): void {
  const list = (event.target as Partial<Element>).closest?.('[role="listbox"]');
  if (!list) return;
  // A blank is part of a name, and would choose in the middle of it. Enter chooses.
  if (event.key === ' ' && list.ariaMultiSelectable !== 'true') event.preventDefault();
  if (event.key !== 'Tab') return;
  settleOpenList();
  // The toolkit would keep it to itself.
  event.stopPropagation();
}
