import { expect, test } from 'vitest';
import { compactAmount, thinnedLabels } from './axis-labels';
import { bucketGraphDays, type GraphGrouping, groupingInForce, peakPeriod } from './graph-periods';

const DAYS = ['2025-02-01', '2025-01-04', '2025-01-05', '2025-01-31', '2025-01-26'].map((date) => ({
  date,
  amount: 10,
}));
const grouped = (grouping: GraphGrouping) => bucketGraphDays(DAYS, grouping, ['amount'], 'Week');

test('weeks begin on Sunday and end with their month', () => {
  expect(grouped('weekly').map(({ period, fromDate, toDate, amount }) => [period, fromDate, toDate, amount])).toEqual([
    ['Week 1 Jan-25', '2025-01-04', '2025-01-04', 10],
    ['Week 2 Jan-25', '2025-01-05', '2025-01-05', 10],
    ['Week 5 Jan-25', '2025-01-26', '2025-01-31', 20],
    ['Week 1 Feb-25', '2025-02-01', '2025-02-01', 10],
  ]);
});

test('the earliest of equal periods is the best', () => {
  const groupings = ['daily', 'monthly', 'yearly'] as const;
  expect(groupings.map((one) => peakPeriod(grouped(one))?.period)).toEqual(['04/01/2025', 'Jan-25', '2025']);
});

test('more than a year of days is grouped by month unless the address says otherwise', () => {
  const groupings = [groupingInForce(null, 366), groupingInForce('hourly', 367), groupingInForce('daily', 367)];
  expect(groupings.map(({ id }) => id)).toEqual(['daily', 'monthly', 'daily']);
});

test('amounts on the axis are short, and round half up', () => {
  const amounts = [12_345_678, 115_000, 1_500, 999.6, -45_000];
  expect(amounts.map(compactAmount)).toEqual(['1.2Cr', '1.2L', '2k', '1000', '-45k']);
});

test('the last label stays, and pushes out a neighbour that would touch it', () => {
  expect([...Array(11).keys()].filter(thinnedLabels(11, 300, 90))).toEqual([0, 3, 6, 10]);
});
