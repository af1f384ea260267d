/*
 * Runs each value of one table through the day key, the shown day and the shown moment, so a row
 * pins where the three agree and where they differ.
 */
import { expect, it } from 'vitest';
import { dateKey, formatDate, formatDateTime } from './day-keys';

/**
 * Months count from 0, so 2 is March.
 */
const march5 = new Date(2024, 2, 5, 14, 7);

// The number 0 has no key because dateKey makes it the text "0", which fits no accepted format;
// both formatters stop earlier, at any falsy value.
it.each<[value: unknown, key: string, day: string, moment: string]>([
  [undefined, '', '—', '—'],
  ['', '', '—', '—'],
  [0, '', '—', '—'],
  [march5, '2024-03-05', '05/03/2024', '05/03/2024, 14:07'],
  ['2024-03-05 14:07:00', '2024-03-05', '05/03/2024', '05/03/2024, 14:07'],
  ['2024-03-05', '2024-03-05', '05/03/2024', '05/03/2024, 00:00'],
  // Written days stand as they are; only the moment is turned into local time (the tests run in Karachi).
  ['2024-03-31T23:30:00Z', '2024-03-31', '31/03/2024', '01/04/2024, 04:30'],
  ['5/3/2024', '2024-03-05', '05/03/2024', '05/03/2024, 00:00'],
  ['March 5, 2024', '2024-03-05', '05/03/2024', '05/03/2024, 00:00'],
  ['Invoice 12', '', 'Invoice 12', 'Invoice 12'],
  [new Date(Number.NaN), '', 'Invalid Date', 'Invalid Date'],
])('%j', (value, key, day, moment) => {
  expect(dateKey(value)).toBe(key);
  expect(formatDate(value)).toBe(day);
  expect(formatDateTime(value)).toBe(moment);
});
