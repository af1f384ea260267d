import { afterEach, expect, it } from 'vitest';
import {
  calendarDateTime,
  calendarDay,
  dayAtCurrentTime,
  secondsSinceMidnight,
  txnDateTime,
  txnDay,
} from './stored-days';

const zone = process.env.TZ;
afterEach(() => {
  process.env.TZ = zone;
});

// Five hours behind UTC, five ahead, twelve behind, and one with a half hour.
const zones = ['Etc/GMT+5', 'Asia/Karachi', 'Etc/GMT+12', 'Asia/Kolkata', 'Pacific/Kiritimati', 'UTC'];

it.each(zones)('keeps a written day in %s', (name) => {
  process.env.TZ = name;
  expect(calendarDay('2024-03-05')).toBe('2024-03-05');
  expect(calendarDateTime('2024-03-05')).toBe('2024-03-05 00:00:00');
  expect(calendarDay(new Date(2024, 2, 5, 0, 30))).toBe('2024-03-05');
  expect(calendarDateTime(new Date(2024, 2, 5, 14, 7, 9, 850))).toBe('2024-03-05 14:07:09');
  expect(calendarDateTime('2024-03-05 23:59:59')).toBe('2024-03-05 23:59:59');
  expect(txnDay(' 2024-03-05 ')).toBe('2024-03-05');
  expect(txnDay('2024-03-05T23:59:59.999')).toBe('2024-03-05');
  expect(txnDay('2024-03-05 99:99')).toBe('2024-03-05');
  expect(txnDateTime('2024-03-05')).toBe('2024-03-05 00:00:00');
});

it('reads the moment of midnight UTC in UTC', () => {
  process.env.TZ = 'Etc/GMT+5';
  const midnight = new Date(2024, 2, 4, 19);
  expect([calendarDay(midnight), calendarDateTime(midnight)]).toEqual(['2024-03-05', '2024-03-05 00:00:00']);
  const after = midnight.getTime() + 1;
  expect([calendarDay(after), calendarDateTime(after)]).toEqual(['2024-03-04', '2024-03-04 19:00:00']);
});

it('reads a time with its zone as that moment', () => {
  process.env.TZ = 'Asia/Karachi';
  expect(txnDay('2024-03-05T10:00:00Z')).toBe('2024-03-05');
  expect(txnDay('2024-03-05T23:00:00-05:00')).toBe('2024-03-06');
  process.env.TZ = 'Etc/GMT+12';
  expect(txnDay('2024-03-05T10:00:00Z')).toBe('2024-03-04');
});

it.each([
  '2023-02-29',
  '2024-02-30',
  '2024-13-01',
  '1900-02-29',
  '0050-01-01',
  'yesterday',
  '',
  undefined,
  null,
  true,
  new Date(Number.NaN),
])('refuses %s', (value) => {
  expect(() => txnDay(value as string)).toThrow(new RangeError('Invalid time value'));
});

it('counts the seconds of the local day', () => {
  const now = new Date(2024, 2, 5, 0, 1, 5);
  expect(secondsSinceMidnight(now)).toBe(65);
  expect(secondsSinceMidnight(new Date(Number.NaN))).toBe(0);
  expect(dayAtCurrentTime('2024-01-31', now)).toBe('2024-01-31 00:01:05');
});
