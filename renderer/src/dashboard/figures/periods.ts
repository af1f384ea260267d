import { financialYearStart, type ReportRange, ymdFromParts } from '@renderer/foundation/reports/report-periods';

export const DASHBOARD_PERIODS = ['THIS_MONTH', 'LAST_MONTH', 'THIS_QUARTER', 'THIS_YEAR', 'ALL_TIME'] as const;
export type DashboardPeriod = (typeof DASHBOARD_PERIODS)[number];

/** The first month of the period, counted from this January, and how many months it has. */
function monthsOf(period: DashboardPeriod, today: Date): [first: number, count: number] | null {
  const month = today.getMonth();
  switch (period) {
    case 'THIS_MONTH':
      return [month, 1];
    case 'LAST_MONTH':
      return [month - 1, 1];
    case 'THIS_QUARTER':
      return [month - (month % 3), 3];
    case 'THIS_YEAR':
      return [financialYearStart(today), 12];
    default:
      return null;
  }
}

function rangeOf(period: DashboardPeriod, today: Date, periodsBack: number): ReportRange | null {
  const months = monthsOf(period, today);
  if (!months) return null;
  const [first, count] = months;
  const start = first - periodsBack * count;
  const year = today.getFullYear();
  return { fromDate: ymdFromParts(year, start, 1), toDate: ymdFromParts(year, start + count, 0) };
}

export const getDateRangeFromFilter = (period: DashboardPeriod, today: Date): Partial<ReportRange> =>
  rangeOf(period, today, 0) ?? {};

/** What the period's sales are compared with. */
export const getPreviousDateRange = (period: DashboardPeriod, today: Date): ReportRange | null =>
  rangeOf(period, today, 1);
