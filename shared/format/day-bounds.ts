import { MyDate } from './my-date';

/** A local day, or a text that begins with one as YYYY-MM-DD. */
export type Day = Date | string;

export const ymd = (day: Day): string => (typeof day === 'string' ? day.slice(0, 10) : MyDate.getDate('y-m-d', day));

/** The day so many calendar days later. Counting in hours would miss it across a change of the clocks. */
export function shiftDay(day: Day, days: number): string {
  const date = new Date(`${ymd(day)}T00:00:00Z`);
  date.setUTCDate(date.getUTCDate() + days);
  return date.toISOString().slice(0, 10);
}

/** No stored date of this day, with a time or without, sorts before this text. Without a day, none at all does. */
export const fromDay = (day?: Day | null): string => (day ? ymd(day) : '');

/** No stored date of this day sorts after this text. Without a day, none at all does. */
export const upToDay = (day?: Day | null): string => `${day ? ymd(day) : '9999-12-31'} 23:59:59`;

/** The date of a filter. A day written out is taken at noon, where no change of the clocks moves it. */
export function toLocalDate(value: unknown): Date | null {
  let date: Date | undefined;
  if (value instanceof Date) date = value;
  else if (typeof value === 'string' && value.trim() !== '') {
    const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)/.exec(value) ?? [];
    date = year ? new Date(Number(year), Number(month) - 1, Number(day), 12) : new Date(value);
  }
  return date && !Number.isNaN(date.getTime()) ? date : null;
}
