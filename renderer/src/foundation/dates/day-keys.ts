import { ymd } from '@shared/format/days';
import { MyDate } from '@shared/format/my-date';
import dayjs from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';

dayjs.extend(customParseFormat);

/** The other date formats that are accepted. `Date` would guess at any text, so everything else is rejected. */
const OTHER_FORMS = ['D/M/YYYY', 'D/M/YYYY HH:mm', 'D/M/YYYY HH:mm:ss', 'YYYY/M/D', 'YYYY-M-D', 'D-M-YYYY'];
const NAMED_MONTH = ['D MMM YYYY', 'D MMMM YYYY', 'MMM D, YYYY', 'MMMM D, YYYY'];
const DAY_FIRST = /^\d{4}-\d{2}-\d{2}/;

/** A text without a zone is read as local time; what is no date gives an invalid one. */
export function readMoment(value: unknown): Date {
  if (value instanceof Date) return value;
  if (typeof value === 'number') return new Date(value);
  const text = String(value).trim();
  // A day alone would be read as midnight in Greenwich.
  if (DAY_FIRST.test(text)) return new Date(text.length === 10 ? `${text}T00:00` : text);
  return dayjs(text, [...OTHER_FORMS, ...NAMED_MONTH], true).toDate();
}

const isValid = (date: Date) => !Number.isNaN(date.getTime());

/**
 * The day of a date value, or the empty text. A text that starts with a day gives that day, whatever time or zone
 * follows.
 */
export function dateKey(value: unknown): string {
  if (value === null || value === undefined || value === '') return '';
  if (!(value instanceof Date)) {
    const text = String(value);
    if (DAY_FIRST.test(text)) return ymd(text);
    value = text;
  }
  const moment = readMoment(value);
  return isValid(moment) ? ymd(moment) : '';
}

const EMPTY = '—';

/** A day as the user reads it: dd/mm/yyyy. */
export function formatDate(value: unknown): string {
  if (!value) return EMPTY;
  const key = dateKey(value);
  return key ? `${key.slice(8)}/${key.slice(5, 7)}/${key.slice(0, 4)}` : String(value);
}

export function formatDateTime(value: unknown): string {
  if (!value) return EMPTY;
  const moment = readMoment(value);
  if (!isValid(moment)) return String(value);
  return `${formatDate(moment)}, ${MyDate.getDate('H:M', moment)}`;
}
