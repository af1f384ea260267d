import { isDay, ymd } from '@shared/format/days';

/** The periods a report offers. Its financial year runs from 1 July to 30 June. */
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

function fyStartYear(date: Date): number {
  return date.getMonth() >= 6 ? date.getFullYear() : date.getFullYear() - 1;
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
      return months(fyStartYear(now), 6, 12);
    case 'lastFy':
      return months(fyStartYear(now) - 1, 6, 12);
    case 'thisYear':
      return months(year, 0, 12);
    case 'yearToDate':
      return { fromDate: ymdFromParts(year, 0, 1), toDate: ymd(now) };
    default:
      return { fromDate: '', toDate: '' };
  }
}
