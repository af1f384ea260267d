import { isDay, ymd } from '@shared/format/days';
import { firstMonthOfFinancialYear } from '@shared/vocabulary/financial-year';
import { getCountryCode } from '../settings/business-country';

/** The periods a report offers. */
export const PERIOD_PRESETS = [
  { id: 'today', label: 'Today' },
  { id: 'thisMonth', label: 'This Month' },
  { id: 'lastMonth', label: 'Last Month' },
  { id: 'thisFy', label: 'This FY' },
  { id: 'lastFy', label: 'Last FY' },
  { id: 'thisYear', label: 'This Year' },
  { id: 'yearToDate', label: 'Year to Date' },
  { id: 'allTime', label: 'All Time' },
  { id: 'custom', label: 'Custom' },
] as const;
export type PeriodPreset = (typeof PERIOD_PRESETS)[number]['id'];

export function isPeriodPreset(value: unknown): value is PeriodPreset {
  return PERIOD_PRESETS.some(({ id }) => id === value);
}

/** The day for a year, a month (from 0) and a day of the month; values out of range roll over. */
export function ymdFromParts(year: number, month: number, day: number): string {
  return ymd(new Date(year, month, day));
}

function lastDayOf(year: number, month: number): number {
  return new Date(year, month + 1, 0).getDate();
}

/** The first month of the business's financial year around a day, counted from the January of that day's year. */
export function financialYearStart(day: Date): number {
  const first = firstMonthOfFinancialYear(getCountryCode());
  return day.getMonth() < first ? first - 12 : first;
}

/** The text of a real calendar day "yyyy-mm-dd", or the empty text for anything else. */
export function normalizeYmd(value: unknown): string {
  const text = String(value ?? '').trim();
  return isDay(text) ? text : '';
}

export interface ReportRange {
  fromDate: string;
  toDate: string;
}

export function periodRange(period: unknown, now = new Date()): ReportRange {
  const year = now.getFullYear();
  const month = now.getMonth();
  const months = (startYear: number, first: number, count: number): ReportRange => ({
    fromDate: ymdFromParts(startYear, first, 1),
    toDate: ymdFromParts(startYear, first + count - 1, lastDayOf(startYear, first + count - 1)),
  });
  switch (period) {
    case 'today':
      return { fromDate: ymd(now), toDate: ymd(now) };
    case 'thisMonth':
      return months(year, month, 1);
    case 'lastMonth':
      return months(year, month - 1, 1);
    case 'thisFy':
      return months(year, financialYearStart(now), 12);
    case 'lastFy':
      return months(year - 1, financialYearStart(now), 12);
    case 'thisYear':
      return months(year, 0, 12);
    case 'yearToDate':
      return { fromDate: ymdFromParts(year, 0, 1), toDate: ymd(now) };
    default:
      return { fromDate: '', toDate: '' };
  }
}
