import { isCalendarDay } from '@shared/format/days';
import { inWesternScript } from '@shared/format/typed-figure';
import { storedDay } from '@shared/items/tracking';

export const INVALID_DATE = Symbol('invalid date');

export const datePlaceholder = (monthYear: boolean): string => (monthYear ? 'mm/yyyy' : 'dd/mm/yyyy');

/** A typed date as "yyyy-mm-dd"; null when it is blank. A month stands for its first day. */
export function parseTrackingDate(text: string, monthYear: boolean): string | null | typeof INVALID_DATE {
  if (text.trim() === '') return null;
  const parts = [...(monthYear ? ['1'] : []), ...inWesternScript(text).split(/[/.-]/)].map((part) => part.trim());
  // Half of a date is none: "05/" names no year.
  if (!/^\d{1,2}\/\d{1,2}\/(\d{2}|\d{4})$/.test(parts.join('/'))) return INVALID_DATE;
  const [day, month, typedYear] = parts.map(Number) as [number, number, number];
  const year = typedYear < 100 ? typedYear + 2000 : typedYear;
  if (year < 1900 || !isCalendarDay(year, month, day)) return INVALID_DATE;
  return [year, month, day].map((part) => String(part).padStart(2, '0')).join('-');
}

export function formatTrackingDate(value: Date | string | null | undefined, monthYear: boolean): string {
  const parts = storedDay(value)?.split('-').reverse() ?? [];
  return parts.slice(monthYear ? 1 : 0).join('/');
}
