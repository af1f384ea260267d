import { CLOSED_LIST } from '@renderer/foundation/page/text-entry';
import type { KeyboardEvent } from 'react';

const TEXT =
  ':is(input, textarea):not(:disabled, [aria-hidden="true"], [type="checkbox"], [type="radio"], [type="file"])';
const DATE = '[role="group"]';
const DAY = '[role="spinbutton"]';
/** The day, the month, the year, or all of them. */
const IN_DATE = `${DATE} [contenteditable="true"]`;
/** A figure that follows from another one, such as a discount's amount from its percent, is passed over. */
const ENTRY = `${TEXT}:not([data-follows]), ${CLOSED_LIST}, ${DAY}`;
/**
 * Passed over as long as another field follows, such as a bank payment's reference before its amount, and an expense's
 * total before what was paid of it.
 */
const PASSED_OVER = '[data-passed-over]';

/** Enters a field whose text is to be replaced. Answers whether there is one. */
export function enterText(field: HTMLInputElement | null): boolean {
  field?.focus();
  field?.select();
  return field !== null;
}

/** Enters what follows a field, or a group of them, where a text is ready to be replaced. Answers whether there is one. */
export function enterNextField(field: HTMLElement, form = 'main'): boolean {
  const entries = field.closest(form)?.querySelectorAll<HTMLElement>(ENTRY) ?? [];
  const behind = [...entries].filter(
    (entry) =>
      field.compareDocumentPosition(entry) & Node.DOCUMENT_POSITION_FOLLOWING &&
      !field.contains(entry) &&
      !(field.matches(DAY) && field.closest(DATE)?.contains(entry)) &&
      entry.checkVisibility(),
  );
  const next = behind.find((entry) => !entry.matches(PASSED_OVER)) ?? behind[0];
  next?.focus();
  if (next instanceof HTMLInputElement) next.select();
  return next !== undefined;
}

/**
 * On a number pad Enter ends a figure, as it ends a line of a bill, and what is typed next belongs to the next field of
 * the form. In the one just filled, 50 for freight and 20 for labour would be 5,020.
 */
export function goOnWithEnter(event: KeyboardEvent<HTMLElement>): void {
  if (event.key !== 'Enter' || event.shiftKey || event.ctrlKey || event.metaKey || event.altKey) return;
  if (event.defaultPrevented || event.nativeEvent.isComposing) return;
  const field = event.target as HTMLElement;
  // React also passes on keys from the form's dialogs. In a picker Enter chooses, and it breaks the lines of a longer text.
  if (!event.currentTarget.contains(field) || !field.matches(`input${TEXT}:not([role="combobox"]), ${IN_DATE}`)) return;
  // It would also break the line of a longer text that it has led to.
  if (enterNextField(field)) event.preventDefault();
  // Behind the last field Enter has ended its text, too.
  else if (field instanceof HTMLInputElement) field.select();
}
