import { escapeHtml } from '../format/html';
import { toNum } from '../format/lenient-numbers';
import { MyDate } from '../format/my-date';
import { MyDouble } from '../format/my-double';
import { calendarDay, isDateText } from '../format/stored-days';
import { printSymbol } from './print-context';
import type { InvoicePrintData, InvoicePrintLine, PrintLabels } from './print-data';

/** Whatever is no number counts as 0. */
export const printNumber = (value: unknown): number => toNum(value);

export const escapeIfPresent = (value: unknown): string | undefined => escapeHtml(value) || undefined;

export const nl2br = (html: string): string => html.replace(/\r\n|\r|\n/g, '<br/>');

const printedAmountText = (value: unknown): string => MyDouble.getAmountStringInPrintingFormat(printNumber(value));

/** The price of a line, which may need more places than an amount has. */
export const priceText = (line: InvoicePrintLine, showCurrencySymbol = false): string =>
  MyDouble.getAmountStringInPrintingFormat(printNumber(line.pricePerUnit), {
    showCurrencySymbol,
    places: line.pricePlaces,
  });

/** An amount directly behind the document's own currency symbol: Rs.1,250. */
export const symbolAndAmount = (value: unknown): string => printSymbol() + printedAmountText(value);

export const printedQuantityText = (value: unknown): string => MyDouble.trimQuantityToString(printNumber(value));

/** A quantity with what was given free: 10 + 2. */
export const quantityWithFree = (quantity: unknown, free: unknown, emptyForZero = false): string =>
  MyDouble.trimQuantityToString(printNumber(quantity), emptyForZero) +
  MyDouble.quantityDoubleToStringWithSignExplicitly(printNumber(free), true);

export const percentText = (value: unknown): string => `${MyDouble.getPercentageWithDecimal(printNumber(value))}%`;

/** The document's own caption as HTML; the fallback is used as it is. */
export const labelOf = (document: Pick<InvoicePrintData, 'labels'>, key: keyof PrintLabels, fallback: string): string =>
  escapeHtml(document.labels?.[key]) || fallback;

/** The day of a text, or the local day of a moment, by a pattern of the letters d, m and y; empty for what is no date. */
export function dayText(iso: string | undefined, pattern: string): string {
  if (!iso || !isDateText(iso)) return '';
  return MyDate.getDate(pattern, new Date(`${calendarDay(iso)}T00:00`));
}

export const dmy = (iso: string | undefined): string => dayText(iso, 'd-m-y');

/** An expiry or manufacturing date: with its day for the date type "1", else month and year. */
export const itemDateText = (iso: string | undefined, dateType?: string | null): string =>
  dayText(iso, dateType === '1' ? 'd/m/y' : 'm/y') || (iso ?? '');

/** The time of day so many seconds after midnight: 02:05 PM. */
export const timeText = (seconds: unknown): string =>
  MyDate.convertSecondsToTimeString(Math.max(0, printNumber(seconds)));

/** A text behind its label; without a text there is no label either. */
export const labelled = (label: string, text: string | undefined): string => (text ? label + text : '');
