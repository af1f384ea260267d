import { MyDate } from './my-date';

/** A local day, or a text that begins with one as YYYY-MM-DD. Such texts compare in the order of their days. */
export type Day = Date | string;

export const DAY_MS = MyDate.numberOfMilliSecondsInDay;

export const ymd = (day: Day): string => (typeof day === 'string' ? day.slice(0, 10) : MyDate.getDate('y-m-d', day));

export const todayYmd = (): string => ymd(new Date());

/** Midnight UTC of a day, or NaN. No change of the clocks lies between two of them. */
function utcOf(day: Day): number {
  const text = ymd(day);
  return /^\d{4}-\d\d-\d\d$/.test(text) ? Date.parse(text) : Number.NaN;
}

const ymdOfUtc = (moment: number): string => ymd(new Date(moment).toISOString());

/** Whether the three name a day that exists; years below 100 are refused. */
export function isCalendarDay(year: number, month: number, day: number): boolean {
  if (![year, month, day].every(Number.isInteger) || (year >= 0 && year <= 99)) return false;
  const date = new Date(Date.UTC(year, month - 1, day));
  return date.getUTCFullYear() === year && date.getUTCMonth() === month - 1 && date.getUTCDate() === day;
}

/** Whether a text is a day that exists, as yyyy-mm-dd and without a time. */
export function isDay(text: string): boolean {
  const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(text) ?? [];
  return isCalendarDay(Number(year), Number(month), Number(day));
}

/** The day so many calendar days later. */
export const shiftDay = (day: Day, days: number): string => ymdOfUtc(utcOf(day) + days * DAY_MS);

/** Calendar days from that day until today: below 0 for a day to come, none without a day. */
export function daysSince(day: Day | null, today: Day = new Date()): number | null {
  const days = (utcOf(today) - utcOf(day ?? '')) / DAY_MS;
  return Number.isNaN(days) ? null : days;
}

const CENTURY_MS = 36_525 * DAY_MS;

/** Every day from the first to the last. Of more than a century, which only a mistyped year makes, just those in use. */
export function daysBetween(firstDay: string, lastDay: string, inUse: Iterable<string>): string[] {
  const [start, end] = [utcOf(firstDay), utcOf(lastDay)];
  if (end - start > CENTURY_MS) return [...inUse];
  const days: string[] = [];
  for (let at = start; at <= end; at += DAY_MS) days.push(ymdOfUtc(at));
  return days;
}

/** No stored date of this day, with a time or without, sorts before this text. Without a day, none at all does. */
export const fromDay = (day?: Day | null): string => (day ? ymd(day) : '');

/** No stored date of this day sorts after this text. Without a day, none at all does. */
export const upToDay = (day?: Day | null): string => `${day ? ymd(day) : '9999-12-31'} 23:59:59`;

/** The date by which rows are filtered. A day written out is taken at noon, where no change of the clocks moves it. */
export function toLocalDate(value: unknown): Date | null {
  let date: Date | undefined;
  if (value instanceof Date) date = value;
  else if (typeof value === 'string' && value.trim() !== '') {
    const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)/.exec(value) ?? [];
    date = year ? new Date(Number(year), Number(month) - 1, Number(day), 12) : new Date(value);
  }
  return date && !Number.isNaN(date.getTime()) ? date : null;
}
