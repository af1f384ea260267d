import { dateKey, formatDate } from '@renderer/foundation/dates/day-keys';
import { isDay } from '@shared/format/days';

/** The record without the fields that hold nothing. */
export const withoutAbsent = <Fields extends object>(record: Fields): Fields =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as Fields;

export const unlessZero = (value: number | null | undefined): number | undefined => Number(value) || undefined;

export const unlessBlank = (text: string | null | undefined): string | undefined => (text?.trim() ? text : undefined);

export const idOrNone = (id: number | null | undefined): number | undefined => (id && id > 0 ? id : undefined);

export function dayOf(stored: string | null): string | undefined {
  const day = dateKey(stored);
  return isDay(day) ? day : undefined;
}

export const shortDateOf = (stored: string | null): string | undefined => dayOf(stored) && formatDate(stored);
