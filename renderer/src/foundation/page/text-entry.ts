/** Whether the focus is where keys may be typed into; every kind of input counts, a check box too. */
export function isTextEntry(): boolean {
  const element = document.activeElement;
  return element instanceof HTMLElement && (element.matches('input, textarea') || element.isContentEditable);
}

/** A drop-down that is closed. */
export const CLOSED_LIST =
  '[role="combobox"][aria-haspopup="listbox"][aria-expanded="false"]:not(input, [aria-disabled="true"])';
