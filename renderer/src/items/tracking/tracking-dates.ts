import { isCalendarDay } from '@shared/format/days';
import { storedDay } from '@shared/items/tracking';

export const INVALID_DATE = Symbol('invalid date');

export const datePlaceholder = (monthYear: boolean): string => (monthYear ? 'mm/yyyy' : 'dd/mm/yyyy');

/** A typed date as "yyyy-mm-dd"; null when it is blank. A month stands for its first day. */
export function parseTrackingDate(text: string, monthYear: boolean): string | null | typeof INVALID_DATE {
  if (text.trim() === '') return null;
  const parts = [...(monthYear ? ['1'] : []), ...text.split(/[/.-]/)].map(Number);
  if (parts.length !== 3 || !parts.every(Number.isInteger)) return INVALID_DATE;
  const [day, month, typedYear] = parts as [number, number, number];
  const year = typedYear < 100 ? typedYear + 2000 : typedYear;
  if (year < 1900 || year > 9999 || !isCalendarDay(year, month, day)) return INVALID_DATE;
  return [year, month, day].map((part) => String(part).padStart(2, '0')).join('-');
}

export function formatTrackingDate(value: Date | string | null | undefined, monthYear: boolean): string {
  const parts = storedDay(value)?.split('-').reverse() ?? [];
  return parts.slice(monthYear ? 1 : 0).join('/');
}
