import { isCalendarDay, ymd } from './days';
import { MyDate } from './my-date';

/** A moment; milliseconds since 1970; or the text of a day (midnight UTC), of a local time, or of a time with its zone. */
export type DateValue = Date | number | string;

const DAY_FIRST = /^(\d{4})-(\d\d)-(\d\d)(?:[ T]\d\d:\d\d(?::\d\d(?:\.\d+)?)?)?$/;
const DATE_TEXT = /^(\d{4})-(\d\d)-(\d\d)(?:[ T](\d\d:\d\d(?::\d\d(?:\.\d+)?)?))?(Z|[+-]\d\d:\d\d)?$/;

const invalidTime = () => new RangeError('Invalid time value');

function readText(text: string): Date | undefined {
  const [, year, month, day, time, zone = time ? '' : 'Z'] = DATE_TEXT.exec(text) ?? [];
  if (!isCalendarDay(Number(year), Number(month), Number(day))) return undefined;
  return new Date(`${year}-${month}-${day}T${time ?? '00:00'}${zone}`);
}

/** Whether a text is a real day, alone or with a time, in the ISO form. */
export const isDateText = (text: string): boolean => !Number.isNaN(readText(text)?.getTime() ?? Number.NaN);

function readDate(value: DateValue): Date {
  const date = value instanceof Date ? value : typeof value === 'string' ? readText(value) : new Date(value);
  if (!date || Number.isNaN(date.getTime())) throw invalidTime();
  return date;
}

const isUtcMidnight = (date: Date): boolean => date.getTime() % MyDate.numberOfMilliSecondsInDay === 0;

/**
 * The day of a moment: its local day, except that midnight UTC is read in UTC,
 * so that the text of a bare day gives the same day in every time zone.
 */
export function calendarDay(value: DateValue): string {
  const date = readDate(value);
  return ymd(isUtcMidnight(date) ? date.toISOString() : date);
}

export function calendarDateTime(value: DateValue): string {
  const date = readDate(value);
  return isUtcMidnight(date) ? `${calendarDay(date)} 00:00:00` : nowDateTime(date);
}

/** The day of a transaction. A text that begins with its day keeps it as written, whatever time follows. */
export function txnDay(value: DateValue): string {
  if (typeof value === 'string') {
    const text = value.trim();
    const written = DAY_FIRST.exec(text);
    if (written) {
      if (!isCalendarDay(Number(written[1]), Number(written[2]), Number(written[3]))) throw invalidTime();
      return ymd(text);
    }
  } else if (typeof value !== 'number' && !(value instanceof Date)) throw invalidTime();
  return calendarDay(value);
}

/** A transaction's date as stored; its time of day stands apart, in seconds since midnight. */
export const txnDateTime = (value: DateValue): string => `${txnDay(value)} 00:00:00`;

export const nowDateTime = (now = new Date()): string => MyDate.getDate('y-m-d H:M:S', now);

export const dayAtCurrentTime = (value: DateValue, now = new Date()): string =>
  `${txnDay(value)} ${MyDate.getDate('H:M:S', now)}`;

export const secondsSinceMidnight = (now = new Date()): number =>
  now.getHours() * 3600 + now.getMinutes() * 60 + now.getSeconds() || 0;
