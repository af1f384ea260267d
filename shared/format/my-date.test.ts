import { expect, it } from 'vitest';
import { MyDate } from './my-date';

it('writes a date by its tokens', () => {
  const moment = new Date(2024, 2, 5, 9, 7, 3);
  const patterns = ['y-m-d H:M:S', 'd/m/y', 'd-m-y'];
  expect(patterns.map((pattern) => MyDate.getDate(pattern, moment))).toEqual([
    '2024-03-05 09:07:03',
    '05/03/2024',
    '05-03-2024',
  ]);
});

it('writes times of the 12-hour clock', () => {
  expect([0, 34_200, 47_100, 86_399, 86_400].map(MyDate.convertSecondsToTimeString)).toEqual([
    '12:00 AM',
    '09:30 AM',
    '01:05 PM',
    '11:59 PM',
    '12:00 AM',
  ]);
});
