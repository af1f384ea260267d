import { CLOSED_LIST } from '@renderer/foundation/page/text-entry';
import type { KeyboardEvent } from 'react';

/**
 * Where Enter leads from what stands in these places of a form, and a choice from a list. From anywhere else it leads to the
 * next field on the screen.
 */
const WAYS = {
  /** Of a sale, and of whatever is like one. */
  head: 'goods',
  /** Whom or what money is for. */
  purpose: 'amount',
  /** It stays there: a number that is given by itself comes next. */
  amount: 'amount',
  line: 'goods',
  goods: 'paid',
} as const;

type Place = keyof typeof WAYS | (typeof WAYS)[keyof typeof WAYS];

/** Marks a field, or what it stands in. */
export const inPlace = (place: Place) => ({ 'data-place': place });

/** What can be typed into: no button, switch or drop-down. */
const FIELD = ':read-write:not([aria-hidden="true"])';

/** In a line of a table: the quantity behind its goods, and behind anything else the same field of the next line. */
function fieldInLines(field: HTMLElement): HTMLElement | null | undefined {
  const line = field.closest('[data-line]');
  const { cell } = field.dataset;
  if (cell === 'item') return line?.querySelector<HTMLElement>('[data-cell="quantity"]');
  return line?.nextElementSibling?.querySelector<HTMLElement>(`[data-cell="${cell}"]`);
}

function fieldInForm(field: HTMLElement): HTMLElement | undefined {
  const form = field.closest('[data-form], [role="dialog"]') ?? field;
  const place = field.closest<HTMLElement>('[data-place]')?.dataset.place;
  const next = WAYS[place as keyof typeof WAYS];
  // A date has a field for each of its parts.
  const own = field.closest('[role="group"]') ?? field;
  const isNext = (other: Element) =>
    next
      ? other.closest(`[data-place="${next}"]`)
      : own.compareDocumentPosition(other) === Node.DOCUMENT_POSITION_FOLLOWING;
  return [...form.querySelectorAll<HTMLElement>(FIELD)].find((other) => other.checkVisibility() && isNext(other));
}

/** Leads the cursor on from a field that is filled in. What is typed next takes the place of what stands there. */
export function goOn(field: HTMLElement): void {
  const next = fieldInLines(field) ?? fieldInForm(field) ?? field;
  next.focus();
  if (next instanceof HTMLInputElement) next.select();
}

/** Enter, pressed in such a field, which no list, line or button has used. */
const leadsOn = (fields: string) => (event: KeyboardEvent<HTMLElement>) => {
  const field = event.target as HTMLElement;
  if (event.key !== 'Enter' || event.nativeEvent.isComposing || event.defaultPrevented) return;
  // React also passes on keys from the form's dialogs.
  if (!event.currentTarget.contains(field) || !field.matches(fields)) return;
  event.preventDefault();
  event.stopPropagation();
  goOn(field);
};

/** For the element around a form's fields. */
export const ENTER_GOES_ON = {
  'data-form': '',
  // Before the toolkit, which would open the list.
  onKeyDownCapture: leadsOn(CLOSED_LIST),
  // In a longer text Enter breaks the line.
  onKeyDown: leadsOn(`${FIELD}:not(textarea)`),
};
