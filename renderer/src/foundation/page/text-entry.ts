/** Whether the focus is where keys may be typed into; every kind of input counts, a check box too. */
export function isTextEntry(element: Element | null = document.activeElement): boolean {
  return element instanceof HTMLElement && (element.matches('input, textarea') || element.isContentEditable);
}

/** Of a drop-down or a menu; one that still fades out is hidden from readers, and no longer open. */
const OPEN_LIST = '.MuiList-root:is([role="listbox"], [role="menu"]):not([aria-hidden="true"] *)';
const CLOSED_LIST =
  '[role="combobox"][aria-haspopup="listbox"][aria-expanded="false"]:not(input, [aria-disabled="true"])';

/** Whether letters are the name of an entry there. */
export const takesNames = (target: EventTarget | null): boolean =>
  target instanceof Element && (target.matches(CLOSED_LIST) || target.closest(OPEN_LIST) !== null);
