/*
 * Checks that a strictly parsed day survives the round trip, while anything else becomes null or
 * the empty text.
 */
import { expect, it } from 'vitest';
import { fromIsoDate, toIsoDate } from './iso-dates';

it('turns day texts into days and back', () => {
  expect(toIsoDate(fromIsoDate('2024-02-29'))).toBe('2024-02-29');
  for (const none of ['', null, undefined, '2024-02-30', 'soon']) expect(fromIsoDate(none)).toBeNull();
  expect(toIsoDate(null)).toBe('');
});
