import type { KeyboardEvent } from 'react';

/** Whether somebody types on a button who means a field. A blank presses it. */
const typesOnButton = ({ key, target }: KeyboardEvent): boolean =>
  (target as HTMLElement).matches('.icon-button') && /^\S$/.test(key);

/**
 * Leads a figure that is typed on a button to the field before it. Whoever goes back to correct that field meets the
 * button first; in the next line, the figure would look for goods.
 */
export function leadsBack(event: KeyboardEvent): boolean {
  if (!typesOnButton(event) || !/[\d.,-]/.test(event.key)) return false;
  const button = event.target as HTMLElement;
  const fields = button.closest('tr')!.querySelectorAll<HTMLElement>('input, [role="combobox"]');
  const isBefore = (field: HTMLElement) => field.compareDocumentPosition(button) & Node.DOCUMENT_POSITION_FOLLOWING;
  const field = [...fields].filter(isBefore).at(-1)!;
  field.focus();
  if (field instanceof HTMLInputElement) field.select();
  return true;
}

/**
 * Leads a figure from the item of a line that Enter has come to into its quantity. Whoever types one quantity after the
 * other, as in a copied bill, has not chosen that item: the figure would put other goods in its place.
 */
export function leadsToQuantity({ key, target }: KeyboardEvent): boolean {
  const item = target as HTMLInputElement;
  const isUntouched = item.selectionStart === 0 && item.selectionEnd === item.value.length;
  if (item.dataset.cell !== 'item' || item.value === '' || !isUntouched || !/^[\d.,]$/.test(key)) return false;
  const quantity = item.closest('tr')!.querySelector<HTMLInputElement>('[data-cell="quantity"]');
  quantity?.focus();
  quantity?.select();
  return true;
}

/** Whether the key asks for the item of the next line. */
export function endsLine(event: KeyboardEvent): boolean {
  const ends = event.key === 'Enter' && (event.target as HTMLElement).matches('input, [role="combobox"]');
  if (ends) event.preventDefault();
  // A name that is typed on a button means the next item; a blank in it would press the button.
  return ends || typesOnButton(event);
}
