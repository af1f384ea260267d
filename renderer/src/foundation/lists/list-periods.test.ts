/*
 * Checks the date ranges behind the periods of lists and reports, the filtering of rows by such a
 * range, and the reading of written days. The period cases bring their own present day, so their
 * results do not change with the calendar.
 */
import { isPeriodPreset, normalizeYmd, periodRange } from '@renderer/foundation/reports/report-periods';
import { expect, it } from 'vitest';
import { filterByPeriod, isListPeriod, type ListPeriod, listPeriodRange, listPeriodValue } from './list-periods';

/**
 * Months count from 1 here, while Date counts them from 0.
 */
const on = (year: number, month: number, day: number) => new Date(year, month - 1, day);

// The cases sit on the edges: a leap February, the step from January back to December, and 31
// March, where simply setting the month back would overflow into March again.
it.each<[ListPeriod, today: Date, from: string, to: string]>([
  ['thisMonth', on(2024, 2, 10), '2024-02-01', '2024-02-29'],
  ['lastMonth', on(2025, 1, 15), '2024-12-01', '2024-12-31'],
  ['lastMonth', on(2024, 3, 31), '2024-02-01', '2024-02-29'],
  ['thisQuarter', on(2025, 11, 15), '2025-10-01', '2025-12-31'],
  ['thisYear', on(2025, 3, 1), '2025-01-01', '2025-12-31'],
  ['all', on(2025, 3, 1), '', ''],
])('the list period %s on %s', (period, today, from, to) => {
  expect(listPeriodRange(period, today)).toEqual({ from, to });
});

it('filters rows by day, both ends included', () => {
  // Row 0 is late on the last day of March and must still fall within a range that ends that day.
  // The row without a date is kept only when both ends are open.
  const rows = ['2024-03-31T23:30:00Z', '2024-04-01 00:00:00', null, '2024-02-29'].map((date) => ({ date }));
  const kept = (from: string, to: string) =>
    filterByPeriod(rows, listPeriodValue('custom', undefined, { from, to }), (row) => row.date).map((row) =>
      rows.indexOf(row),
    );
  expect(kept('2024-03-01', '2024-03-31')).toEqual([0]);
  expect(kept('2024-03-31', '')).toEqual([0, 1]);
  expect(kept('', '2024-03-01')).toEqual([3]);
  expect(kept('', '')).toEqual([0, 1, 2, 3]);
  expect(isListPeriod('today')).toBe(false);
});

// The range of thisFy starts on 1 July: 30 June 2025 still belongs to the one begun in 2024, and
// the next day opens a new one. An id that is no preset, such as thisQuarter, gives an open range.
it.each<[id: string, now: Date, fromDate: string, toDate: string]>([
  ['today', on(2025, 3, 15), '2025-03-15', '2025-03-15'],
  ['thisMonth', on(2025, 2, 28), '2025-02-01', '2025-02-28'],
  ['lastMonth', on(2025, 1, 10), '2024-12-01', '2024-12-31'],
  ['thisFy', on(2025, 3, 15), '2024-07-01', '2025-06-30'],
  ['thisFy', on(2025, 6, 30), '2024-07-01', '2025-06-30'],
  ['thisFy', on(2025, 7, 1), '2025-07-01', '2026-06-30'],
  ['lastFy', on(2025, 3, 15), '2023-07-01', '2024-06-30'],
  ['yearToDate', on(2025, 3, 15), '2025-01-01', '2025-03-15'],
  ['allTime', on(2025, 3, 15), '', ''],
  ['thisQuarter', on(2025, 3, 15), '', ''],
])('the report period %s on %s', (id, now, fromDate, toDate) => {
  expect(periodRange(id, now)).toEqual({ fromDate, toDate });
  expect(isPeriodPreset(id)).toBe(id !== 'thisQuarter');
});

// Only a real calendar day with two-digit month and day is accepted, though spaces around it are
// allowed.
it.each([
  [' 2024-02-29 ', '2024-02-29'],
  ['2023-02-29', ''],
  ['2024-02-30', ''],
  ['2024-13-01', ''],
  ['2024-00-01', ''],
  ['2024-2-3', ''],
  [undefined, ''],
])('the written day %j', (written, day) => {
  expect(normalizeYmd(written)).toBe(day);
});
