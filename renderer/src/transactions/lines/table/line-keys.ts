import type { KeyboardEvent } from 'react';

/** Whether somebody types on a button who means a field. A blank presses it. */
const typesOnButton = ({ key, target }: KeyboardEvent): boolean =>
  (target as HTMLElement).matches('.icon-button') && /^\S$/.test(key);

/** Whether the key asks for the item of the next line. */
export function endsLine(event: KeyboardEvent): boolean {
  const ends = event.key === 'Enter' && (event.target as HTMLElement).matches('input, [role="combobox"]');
  if (ends) event.preventDefault();
  // Whoever tabs past the last figure and types on means the next item; a blank in its name would remove this line.
  return ends || typesOnButton(event);
}

/** Whether the key belongs to the price: whoever goes back to it and meets the button of its last prices types on. */
export const meansPrice = (event: KeyboardEvent): boolean =>
  typesOnButton(event) && (event.target as HTMLElement).dataset.cell === 'rate';
