import type { KeyboardEvent } from 'react';

/** Whether the key asks for the item of the next line. */
export function endsLine(event: KeyboardEvent): boolean {
  const target = event.target as HTMLElement;
  // Whoever tabs past the last figure and types on means the next item; a blank in its name would remove this line.
  const typesOnButton = target.matches('.icon-button') && /^\S$/.test(event.key);
  const ends = event.key === 'Enter' && target.matches('input, [role="combobox"]');
  if (ends) event.preventDefault();
  return ends || typesOnButton;
}
