import { dateKey, toYmd } from '@renderer/foundation/dates/day-keys';
import { fromIsoDate } from '@renderer/foundation/dates/iso-dates';
import { toNum } from '@shared/format/lenient-numbers';

const LAST_SECOND = 86_399;

/** "9:05" as seconds since midnight. */
export function secondsOfTime(time: string): number {
  const [, hours, minutes] = /^(\d{1,2}):(\d\d)/.exec(time) ?? [];
  return Math.min(toNum(hours) * 3600 + toNum(minutes) * 60, LAST_SECOND);
}

export function timeOfSeconds(seconds: unknown): string {
  const minutes = Math.floor(Math.max(toNum(seconds), 0) / 60);
  return [Math.floor(minutes / 60) % 24, minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');
}

/** The day that a stored date begins with, if it is one. */
export function dayOfStored(value: unknown): string | null {
  const day = String(value ?? '').slice(0, 10);
  return fromIsoDate(day) ? day : null;
}

/** The local midnight at which a day begins. */
export const dueDateMidnight = (value: unknown): Date | null => fromIsoDate(dateKey(value))?.toDate() ?? null;

/** By how many whole days a document that is still open is late. */
export function overdueDays(openBalance: number, dueDate: unknown, today = new Date()): number {
  const due = fromIsoDate(dateKey(dueDate));
  return openBalance > 0 && due ? Math.max(fromIsoDate(toYmd(today))!.diff(due, 'day'), 0) : 0;
}
