import { expect, it } from 'vitest';
import { daysBetween, daysSince, isCalendarDay, isDay, shiftDay } from './days';

it('counts by the calendar, whatever the clock does', () => {
  const zone = process.env.TZ;
  process.env.TZ = 'America/New_York';
  const beforeTheChange = new Date(2024, 2, 9, 23, 59);
  const days = [daysSince(beforeTheChange, new Date(2024, 2, 11, 0, 1)), shiftDay(beforeTheChange, 2)];
  process.env.TZ = zone;
  expect(days).toEqual([2, '2024-03-11']);
  expect(daysSince('2024-03-10 23:00:00', '2024-03-09')).toBe(-1);
  expect([null, '', 'soon'].map((none) => daysSince(none))).toEqual([null, null, null]);
  expect(daysBetween('2024-02-28', '2024-03-01', [])).toEqual(['2024-02-28', '2024-02-29', '2024-03-01']);
  expect(daysBetween('2024-02-28', '9999-12-31', ['2024-03-05'])).toEqual(['2024-03-05']);
});

it.each([
  ['2024-02-29', true],
  ['2024-02-30', false],
  ['2023-02-29', false],
  ['2024-13-01', false],
  ['0024-01-01', false],
  ['2024-03-05 10:00:00', false],
  ['', false],
])('%s is a day: %s', (text, expected) => {
  expect(isDay(text)).toBe(expected);
});

it('knows leap days', () => {
  expect([2000, 2024].map((year) => isCalendarDay(year, 2, 29))).toEqual([true, true]);
  expect([isCalendarDay(2023, 2, 29), isCalendarDay(2024, 2.5, 1), isCalendarDay(99, 1, 1)]).toEqual([
    false,
    false,
    false,
  ]);
});
