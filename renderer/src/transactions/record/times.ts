import { fromIsoDate } from '@renderer/foundation/dates/iso-dates';
import { ymd } from '@shared/format/days';
import { toNum } from '@shared/format/lenient-numbers';

const LAST_SECOND = 86_399;

/** "9:05" as seconds since midnight. A field shows none: a saved time that still reads the same keeps its own. */
export function secondsOfTime(time: string, saved?: number | null): number {
  if (saved && timeOfSeconds(saved) === time) return saved;
  const [, hours, minutes] = /^(\d{1,2}):(\d\d)/.exec(time) ?? [];
  return Math.min(toNum(hours) * 3600 + toNum(minutes) * 60, LAST_SECOND);
}

export function timeOfSeconds(seconds: unknown): string {
  const minutes = Math.floor(Math.max(toNum(seconds), 0) / 60);
  return [Math.floor(minutes / 60) % 24, minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');
}

/** The day that a stored date begins with, if it is one. */
export function dayOfStored(value: unknown): string | null {
  const day = ymd(String(value ?? ''));
  return fromIsoDate(day) ? day : null;
}
