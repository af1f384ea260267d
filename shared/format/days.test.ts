import { expect, it } from 'vitest';
import { daysBetween, daysSince, shiftDay } from './days';

it('counts by the calendar, whatever the clock does', () => {
  const zone = process.env.TZ;
  process.env.TZ = 'America/New_York';
  const beforeTheChange = new Date(2024, 2, 9, 23, 59);
  const days = [daysSince(beforeTheChange, new Date(2024, 2, 11, 0, 1)), shiftDay(beforeTheChange, 2)];
  process.env.TZ = zone;
  expect(days).toEqual([2, '2024-03-11']);
  expect(daysSince('2024-03-10 23:00:00', '2024-03-09')).toBe(-1);
  expect([null, '', 'soon'].map((none) => daysSince(none))).toEqual([null, null, null]);
  expect(daysBetween('2024-02-28', '2024-03-01')).toEqual(['2024-02-28', '2024-02-29', '2024-03-01']);
});
