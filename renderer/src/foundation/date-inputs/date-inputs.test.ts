import { expect, it } from 'vitest';
import { receiveDay } from './app-date-input';
import { fromIsoDate, toIsoDate } from './iso-dates';

it('turns day texts into days and back', () => {
  expect(toIsoDate(fromIsoDate('2024-02-29'))).toBe('2024-02-29');
  for (const none of ['', null, undefined, '2024-02-30', 'soon']) expect(fromIsoDate(none)).toBeNull();
  expect(toIsoDate(null)).toBe('');
});

it('tells the echo of its own change from a change by others', () => {
  const typed = { received: '', sent: ['2024-08-15', '2024-08-16', '2024-08-17'], shown: fromIsoDate('2024-08-17') };
  const echoed = receiveDay(typed, '2024-08-16');
  expect(echoed).toEqual({ received: '2024-08-16', sent: ['2024-08-17'], shown: typed.shown });
  expect(receiveDay(echoed, '2024-08-16')).toBe(echoed);
  expect(receiveDay(echoed, '')).toEqual({ received: '', sent: [], shown: null });
});
