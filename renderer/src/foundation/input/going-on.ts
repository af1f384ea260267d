import { CLOSED_LIST } from '@renderer/foundation/page/text-entry';
import type { KeyboardEvent } from 'react';

type Place = 'party' | 'category' | 'number' | 'date' | 'header' | 'line' | 'goods' | 'amount' | 'paid';

/**
 * Where Enter leads from what stands in these places of a form, and a choice from a list. A field in none of them leads to
 * the next one on the screen. Where a way ends, the cursor stays.
 */
const WAYS = {
  /** Also returns, orders, estimates and challans. */
  sale: { header: 'goods', line: 'goods', goods: 'paid', paid: 'paid' },
  purchase: {
    party: 'number',
    number: 'date',
    header: 'goods',
    line: 'goods',
    goods: 'paid',
    paid: 'paid',
  },
  payment: { party: 'amount', amount: 'amount' },
  expense: { category: 'amount', line: 'goods', goods: 'paid', amount: 'amount', paid: 'paid' },
} satisfies Record<string, Partial<Record<Place, Place>>>;

export type Way = keyof typeof WAYS;

/** Marks a field, or what it stands in. */
export const inPlace = (place: Place) => ({ 'data-place': place });
/** Marks a form; one without a way of its own leads from field to field. */
export const onWay = (way?: Way) => ({ 'data-way': way ?? '' });

const TEXT =
  ':is(input, textarea):not(:disabled, [aria-hidden="true"], [type="checkbox"], [type="radio"], [type="file"])';
const DATE = '[role="group"]';
const DAY = '[role="spinbutton"]';
const ENTRY = `${TEXT}, ${CLOSED_LIST}, ${DAY}`;
/** Enter breaks the lines of a longer text, and chooses in a list. */
const ONE_LINE = `input${TEXT}, ${CLOSED_LIST}, ${DATE} [contenteditable="true"]`;

const entriesIn = (box: Element) =>
  [...box.querySelectorAll<HTMLElement>(ENTRY)].filter((entry) => entry.checkVisibility());

/** Puts the cursor into a field, where what is typed next takes the place of its text. */
function enter(field: HTMLElement): void {
  field.focus();
  if (field instanceof HTMLInputElement) field.select();
}

const fieldIn = (form: Element, place: Place): HTMLElement | undefined =>
  [...form.querySelectorAll(`[data-place="${place}"]`)].flatMap(entriesIn)[0];

/** In a line of a table: the quantity behind its goods, and behind anything else the same field of the next line. */
function fieldInLines(field: HTMLElement): HTMLElement | null | undefined {
  const cell = field.closest<HTMLTableCellElement>('[data-line] > td');
  const line = cell?.parentElement;
  if (!cell || !line) return undefined;
  if (field.dataset.cell === 'item') return line.querySelector<HTMLElement>('[data-cell="quantity"]');
  const next = line.nextElementSibling as HTMLTableRowElement | null;
  return next?.cells[cell.cellIndex]?.querySelector<HTMLElement>(ENTRY);
}

function fieldBehind(form: Element, field: HTMLElement): HTMLElement | undefined {
  const own = field.closest(DATE) ?? field;
  return entriesIn(form).find(
    (entry) => !own.contains(entry) && own.compareDocumentPosition(entry) & Node.DOCUMENT_POSITION_FOLLOWING,
  );
}

/** By the form's own way, where the field stands in a place of that, else the next one on the screen. */
function fieldInForm(field: HTMLElement): HTMLElement | undefined {
  const form = field.closest<HTMLElement>('[data-way], [role="dialog"]');
  if (!form) return undefined;
  const way: Partial<Record<Place, Place>> = WAYS[form.dataset.way as Way] ?? {};
  for (let box = field.closest<HTMLElement>('[data-place]'); box; ) {
    const next = way[box.dataset.place as Place];
    if (next) return fieldIn(form, next);
    box = box.parentElement!.closest<HTMLElement>('[data-place]');
  }
  return fieldBehind(form, field);
}

/** Leads the cursor on from a field that is filled in; by Enter, and by a choice from a list, however that was made. */
export const goOn = (field: HTMLElement): void => enter(fieldInLines(field) ?? fieldInForm(field) ?? field);

const isPlainEnter = ({ key, shiftKey, ctrlKey, metaKey, altKey, nativeEvent }: KeyboardEvent) =>
  key === 'Enter' && !(shiftKey || ctrlKey || metaKey || altKey || nativeEvent.isComposing);

/** For the element around a form's fields: what Enter does where no list, line or button has a use for it. */
export const ENTER_GOES_ON = {
  // Before the toolkit, which would open the list.
  onKeyDownCapture(event: KeyboardEvent<HTMLElement>) {
    const field = event.target as HTMLElement;
    if (!isPlainEnter(event) || !field.matches(CLOSED_LIST)) return;
    if (!event.currentTarget.contains(field)) return;
    event.preventDefault();
    event.stopPropagation();
    goOn(field);
  },
  onKeyDown(event: KeyboardEvent<HTMLElement>) {
    const field = event.target as HTMLElement;
    // React also passes on keys from the form's dialogs.
    if (!isPlainEnter(event) || event.defaultPrevented || !event.currentTarget.contains(field)) return;
    if (!field.matches(ONE_LINE)) return;
    event.preventDefault();
    goOn(field);
  },
};
