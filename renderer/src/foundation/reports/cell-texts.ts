/*
 * Turns raw cell values into the texts a report shows for money, quantities, percentages and
 * dates. The number formatters share one path: a blank gives the empty text, a value that reads as
 * a finite number is written, and anything else is shown as it came, so "abc" stays "abc".
 */
import { formatCurrency } from '@shared/format/currency';
import { ymd } from '@shared/format/days';
import { fmtPercent, fmtQty, QUANTITY_PLACES } from '@shared/format/plain-numbers';

export const isBlank = (value: unknown): value is null | undefined | '' =>
  value === null || value === undefined || value === '';

/** A number, or a text that reads wholly as one. */
function toNumber(value: unknown): number | null {
  // Number() would make 0 of a text of spaces alone, so such a text is left as it is and then
  // refused as no number.
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

function numberText(value: unknown, write: (number: number) => string): string {
  if (isBlank(value)) return '';
  const number = toNumber(value);
  return number === null ? String(value) : write(number);
}

export function formatMoney(
  value: unknown,
  { symbol = true, places }: { symbol?: boolean; places?: number } = {},
): string {
  return numberText(value, (amount) => formatCurrency(amount, symbol ? undefined : '', places));
}

export function formatQty(value: unknown, mostDecimals = QUANTITY_PLACES): string {
  return numberText(value, (quantity) => fmtQty(quantity, mostDecimals));
}

export function formatPercentValue(value: unknown): string {
  return numberText(value, fmtPercent);
}

/** A text that begins with a day "yyyy-mm-dd" as dd/mm/yyyy; any other text as it stands. */
export function uiDate(text: string): string {
  // Only the start is matched, so a time after the day is dropped: "2024-04-05 10:30:00" becomes
  // 05/04/2024.
  return /^\d{4}-\d{2}-\d{2}/.test(text) ? `${text.slice(8, 10)}/${text.slice(5, 7)}/${text.slice(0, 4)}` : text;
}

export function formatReportDate(value: unknown): string {
  if (isBlank(value)) return '';
  if (!(value instanceof Date)) return uiDate(String(value));
  // An invalid Date has NaN for its parts, so it gives the empty text.
  return Number.isNaN(value.getTime()) ? '' : uiDate(ymd(value));
}
