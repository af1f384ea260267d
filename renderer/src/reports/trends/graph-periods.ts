import { uiDate } from '@renderer/foundation/reports/cell-texts';
import { compareTexts } from '@shared/format/compare-texts';
import { MyDate } from '@shared/format/my-date';
import type { ExpenseGraphFigures, SaleGraphFigures } from '@shared/reports/rows/graphs';

export const GRAPH_GROUPINGS = [
  { id: 'daily', label: 'Daily', unit: 'Day' },
  { id: 'weekly', label: 'Weekly', unit: 'Week' },
  { id: 'monthly', label: 'Monthly', unit: 'Month' },
  { id: 'yearly', label: 'Yearly', unit: 'Year' },
] as const;

export type GraphGrouping = (typeof GRAPH_GROUPINGS)[number]['id'];

const GRAPH_MONTH_NAMES = MyDate.monthNames;

const MOST_DAYS_SHOWN_SINGLY = 366;

const isGraphGrouping = (text: string | null): text is GraphGrouping => GRAPH_GROUPINGS.some(({ id }) => id === text);

const defaultGraphGrouping = (dayCount: number): GraphGrouping =>
  dayCount > MOST_DAYS_SHOWN_SINGLY ? 'monthly' : 'daily';

/** The grouping that the address asks for, else the one that suits so many days. */
export function groupingInForce(asked: string | null, dayCount: number) {
  const grouping = isGraphGrouping(asked) ? asked : defaultGraphGrouping(dayCount);
  return GRAPH_GROUPINGS.find(({ id }) => id === grouping)!;
}

/** Weeks run from Sunday to Saturday, and the one that holds the 1st is the first. */
function weekOfMonth(day: string): number {
  const date = new Date(`${day}T00:00:00Z`);
  return Math.ceil((date.getUTCDate() - 1 - date.getUTCDay()) / 7) + 1 || 0;
}

const monthYearLabel = (day: string) => `${GRAPH_MONTH_NAMES[Number(day.slice(5, 7)) - 1]}-${day.slice(2, 4)}`;

const PERIOD_OF: Record<GraphGrouping, (day: string, weekWord: string) => [id: string, label: string]> = {
  daily: (day) => [day, uiDate(day)],
  weekly: (day, weekWord) => {
    const week = weekOfMonth(day);
    return [`${day.slice(0, 7)}-w${week}`, `${weekWord} ${week} ${monthYearLabel(day)}`];
  },
  monthly: (day) => [day.slice(0, 7), monthYearLabel(day)],
  yearly: (day) => [day.slice(0, 4), day.slice(0, 4)],
};

/** It also holds the sum of each further field that was asked for. */
export interface GraphPeriod extends Partial<SaleGraphFigures & ExpenseGraphFigures> {
  id: string;
  period: string;
  /** The first and the last of the given days that fall into it. */
  fromDate: string;
  toDate: string;
  amount: number;
}

const figuresOf = (record: object) => record as Record<string, number | undefined>;

export function bucketGraphDays(
  days: readonly { date: string }[],
  grouping: GraphGrouping,
  fields: readonly string[],
  weekWord: string,
): GraphPeriod[] {
  const periods = new Map<string, GraphPeriod>();
  for (const row of days) {
    const day = row.date;
    const [id, label] = PERIOD_OF[grouping](day, weekWord);
    const period = periods.get(id) ?? { id, period: label, fromDate: day, toDate: day, amount: 0 };
    periods.set(id, period);
    if (day < period.fromDate) period.fromDate = day;
    if (day > period.toDate) period.toDate = day;
    const sums = figuresOf(period);
    for (const field of fields) sums[field] = (sums[field] ?? 0) + (figuresOf(row)[field] ?? 0);
  }
  return [...periods.values()].sort((one, other) => compareTexts(one.fromDate, other.fromDate));
}

/** The earliest of those with the greatest amount. */
export const peakPeriod = (periods: readonly GraphPeriod[]): GraphPeriod | undefined =>
  periods.reduce((best, period) => (period.amount > best!.amount ? period : best), periods[0]);

/** How many make up an average: not those that are still to come, unless something is entered in them. */
export const countedPeriods = (periods: readonly GraphPeriod[], today: string): number =>
  periods.filter(({ fromDate, amount }) => fromDate <= today || amount !== 0).length || periods.length;
