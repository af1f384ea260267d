/*
 * Turns the named period of a list into a range of day keys and filters rows by it. The range
 * comes from today's date or, for a custom period, from the ends the caller gives. Day keys are
 * compared as text, which works because year, month and day stand in that order with fixed widths.
 */
import { dateKey } from '@renderer/foundation/dates/day-keys';
import { ymd } from '@shared/format/days';

/** The periods a list offers, in the order of its period selector. */
export const LIST_PERIODS = ['all', 'thisMonth', 'lastMonth', 'thisQuarter', 'thisYear', 'custom'] as const;
export type ListPeriod = (typeof LIST_PERIODS)[number];

/** Day keys; an empty text is an open end, and both ends belong to the range. */
export interface DayRange {
  from: string;
  to: string;
}

export interface ListPeriodValue extends DayRange {
  period: ListPeriod;
}

export function isListPeriod(value: unknown): value is ListPeriod {
  return LIST_PERIODS.includes(value as ListPeriod);
}

export function listPeriodRange(period: unknown, today = new Date()): DayRange {
  const year = today.getFullYear();
  const month = today.getMonth();
  // Date carries months over the year's edge: in January lastMonth passes -1, which is December of
  // the year before. Day 0 is the last day of the preceding month, so first 1 and count 1 end on
  // 29 February in 2024.
  const months = (first: number, count: number): DayRange => ({
    from: ymd(new Date(year, first, 1)),
    to: ymd(new Date(year, first + count, 0)),
  });
  switch (period) {
    case 'thisMonth':
      return months(month, 1);
    case 'lastMonth':
      return months(month - 1, 1);
    case 'thisQuarter':
      // November is month 10, and 10 - 1 gives 9, so the quarter starts in October.
      return months(month - (month % 3), 3);
    case 'thisYear':
      return months(0, 12);
    default:
      return { from: '', to: '' };
  }
}

export function listPeriodValue(period: ListPeriod, today?: Date, chosen?: Partial<DayRange>): ListPeriodValue {
  if (period === 'custom') return { period, from: chosen?.from ?? '', to: chosen?.to ?? '' };
  return { period, ...listPeriodRange(period, today) };
}

export function inListPeriod(value: unknown, { from, to }: DayRange): boolean {
  if (!from && !to) return true;
  const day = dateKey(value);
  // A row without a readable day drops out as soon as either end is set.
  return day !== '' && (!from || day >= from) && (!to || day <= to);
}

export function filterByPeriod<Row>(
  rows: readonly Row[],
  range: DayRange,
  dateOf: (row: Row) => unknown,
): readonly Row[] {
  // With both ends open the given array itself is returned, not a copy.
  return range.from || range.to ? rows.filter((row) => inListPeriod(dateOf(row), range)) : rows;
}
