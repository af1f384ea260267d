import { flushSync } from 'react-dom';

/** Drop-downs, menus and notes. What lies under a dialog or has been closed is hidden from readers. */
const OPEN = '.MuiPopover-root:not([aria-hidden="true"])';
/** An entry that keys have led to; one that opens a dialog holds no value. */
const MARKED = '[role="listbox"]:not([aria-multiselectable="true"]) [data-value]:focus-visible';

export const press = (target: HTMLElement, key: string) =>
  target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));

const topmost = () => [...document.querySelectorAll(OPEN)].at(-1);

/** Takes what keys have marked in a drop-down. It is drawn at once, so that the focus is back before anything follows. */
function close(open: Element): void {
  const pressed = open.querySelector<HTMLElement>(MARKED) ?? open.querySelector<HTMLElement>('.MuiBackdrop-root');
  flushSync(() => pressed!.click());
}

/** For a key that leads on from an open list, menu or note. */
export function settleOpenList(): void {
  const open = topmost();
  if (open) close(open);
}

/** The button whose menu the running press has closed. */
let closed: Element | null = null;

/**
 * For a press, the click that ends it, and the wheel, which would move the page away from under a menu. Beside what is open
 * they close it, and go on to what they hit. Answers true on the control that has opened it: that would do so again.
 */
export function closeBeside({ type, target }: Event): boolean {
  const hit = (target as Element).closest('button, [role="combobox"]');
  if (type === 'click') return hit !== null && hit === closed;
  closed = null;
  // A list of suggestions or a calendar belongs to a field that may stand in what is open.
  if ((target as Element).closest('.MuiPopper-root')) return false;
  for (let open = topmost(); open && !open.contains(target as Element); open = topmost()) {
    close(open);
    if (document.activeElement === hit) closed = hit;
  }
  return type === 'mousedown' && closed !== null;
}

/** When a letter was typed in an open drop-down; after half a second the toolkit begins another name. */
let typedAt = Number.NEGATIVE_INFINITY;

/** In an open drop-down Tab takes what is marked, and leads on. */
export function noteInList(event: KeyboardEvent): void {
  if (!(event.target as Element).closest?.('[role="listbox"]')) return;
  if (event.key === 'Tab') {
    settleOpenList();
    // The toolkit would keep it to itself.
    event.stopPropagation();
  }
  const isInName = event.key.length === 1 && (event.key !== ' ' || event.timeStamp - typedAt < 500);
  if (isInName) typedAt = event.timeStamp;
  // A blank within a name would choose.
  if (isInName && event.key === ' ') event.preventDefault();
}
