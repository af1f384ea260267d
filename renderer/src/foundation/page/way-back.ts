/** Marks a button beside fields, such as a line's bin. Tab leads past it to the next field; it is met on the way back. */
export const ON_WAY_BACK = { 'data-on-way-back': '' };

export function noteTab({ key, shiftKey }: KeyboardEvent): void {
  if (key !== 'Tab') return;
  for (const button of document.querySelectorAll<HTMLElement>('[data-on-way-back]'))
    button.tabIndex = shiftKey ? 0 : -1;
}
