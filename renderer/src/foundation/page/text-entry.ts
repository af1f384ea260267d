/** Whether the focus is where keys may be typed into; every kind of input counts, a check box too. */
export function isTextEntry(element: Element | null = document.activeElement): boolean {
  return element instanceof HTMLElement && (element.matches('input, textarea') || element.isContentEditable);
}

/** A drop-down that is closed. */
export const CLOSED_LIST =
  '[role="combobox"][aria-haspopup="listbox"][aria-expanded="false"]:not(input, [aria-disabled="true"])';
