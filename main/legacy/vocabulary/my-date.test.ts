/*
 * Pins down how MyDate writes and reads dates, counts days and weeks, and finds the bounds of
 * periods. Fake timers let a test choose the current moment, on which the periods and some of the
 * defaults depend. Expected values are local times throughout.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MyDate } from './my-date';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/**
 * Lets undefined through, so a test can expect a missing date. Milliseconds are not compared.
 */
const stamp = (date?: Date) => date && MyDate.getDate('y-m-d H:M:S', date);
/**
 * Months count from 0, so this is Tuesday, 5 March 2024. Its single digits show whether zeros are
 * put in front.
 */
const moment = new Date(2024, 2, 5, 9, 7, 3);

it('writes a date by its tokens', () => {
  expect(MyDate.getDate('q d/m/y Q', moment)).toBe('Tue 05/03/2024 Tuesday');
  expect(MyDate.getDateStringByFormat('dd/mm/yyyy', moment)).toBe('05/03/2024');
  expect(MyDate.convertDateToStringForDBWithStartTime(moment)).toBe('2024-03-05 00:00:00');
  expect(MyDate.convertDateToStringForDBWithEndTime(moment)).toBe('2024-03-05 23:59:59');
});

it('reads a date by its pattern', () => {
  vi.setSystemTime(moment);
  const db = (text: string, considerTime?: boolean) =>
    stamp(MyDate.convertStringToDateUsingDBFormat(text, considerTime));
  expect(db('2024-03-05 14:30:15', true)).toBe('2024-03-05 14:30:15');
  expect(db('2024-03-05 14:30:15')).toBe('2024-03-05 00:00:00');
  // A time needs three parts to count, so one without seconds is read as midnight.
  expect(db('2024-03-05 14:30', true)).toBe('2024-03-05 00:00:00');
  // February 2024 has 29 days, so day 31 runs two days over, to 2 March.
  expect(stamp(MyDate.convertStringToDateObject('31/02/2024'))).toBe('2024-03-02 00:00:00');
  // Empty text stands for the current moment here, which is the one set above, but gives undefined
  // in the UI format reader below.
  expect(stamp(MyDate.convertStringToDateObject(''))).toBe('2024-03-05 09:07:03');
  expect(MyDate.convertStringToDateObject('letters')).toEqual(new Date(Number.NaN));
  expect(MyDate.convertStringToDateUsingUIFormat('')).toBeUndefined();
  expect(stamp(MyDate.getDateByMonthYearString('03/2024'))).toBe('2024-03-01 00:00:00');
});

// At 12 o'clock the shift is reversed: PM adds nothing and AM takes 12 away, while 2 PM becomes
// 14. Without a time there is no date at all.
it.each([
  ['05/03/2024 02:15:00 PM', '2024-03-05 14:15:00'],
  ['05/03/2024 02:15:00 pm', '2024-03-05 02:15:00'],
  ['05/03/2024 12:15:00 PM', '2024-03-05 12:15:00'],
  ['05/03/2024 12:15:00 AM', '2024-03-05 00:15:00'],
  ['05/03/2024', undefined],
])('reads the e-way bill date %s', (text, expected) => {
  expect(stamp(MyDate.convertEWBDatetoDateObj(text))).toBe(expected);
});

it('counts days and weeks', () => {
  expect([MyDate.getDaysInMonth(2, 2024), MyDate.getDaysInMonth(2, 2100), MyDate.getDaysInMonth(12, 2024)]).toEqual([
    29, 28, 31,
  ]);
  // 1 May 2024 is a Wednesday and the 5th the first Sunday, so week 2 starts there: (5 - 1 - 0) /
  // 7 rounds up to 1, plus 1.
  expect([1, 4, 5, 26].map((day) => MyDate.getWeekOfMonth(new Date(2024, 4, day)))).toEqual([1, 1, 2, 5]);
  // Both dates are set to midnight first, so the nine hours between 9:00 and 18:00 do not add a
  // fraction.
  expect(MyDate.getDiffInDays(new Date(2024, 2, 10, 18), new Date(2024, 2, 8, 9))).toBe(2);
  expect(MyDate.compareOnlyDatePart(new Date(2024, 2, 10, 18), new Date(2024, 2, 10, 9))).toBe(0);
});

// The rows sit on the edges: the 31st before a shorter month, January looking back into December,
// a day before April in the financial year, and Sunday 12 May closing the week that began on
// Monday.
it.each([
  ['2024-02-15', 'getThisMonthFromToDate', '2024-02-01', '2024-02-29'],
  ['2024-03-31', 'getLastMonthFromToDate', '2024-02-01', '2024-02-29'],
  ['2024-01-15', 'getLastMonthFromToDate', '2023-12-01', '2023-12-31'],
  ['2024-05-15', 'getThisQuarterFromToDate', '2024-04-01', '2024-06-30'],
  ['2024-05-15', 'getThisYearFromToDate', '2024-01-01', '2024-12-31'],
  ['2024-05-15', 'getThisFinancialYearFromToDate', '2024-04-01', '2025-03-31'],
  ['2024-02-15', 'getThisFinancialYearFromToDate', '2023-04-01', '2024-03-31'],
  ['2024-05-08', 'getThisWeekFromToDate', '2024-05-06', '2024-05-12'],
  ['2024-05-12', 'getThisWeekFromToDate', '2024-05-06', '2024-05-12'],
] as const)('on %s %s runs from %s to %s', (today, period, first, last) => {
  // Noon without a zone is read as local time, so the day is the intended one wherever the test
  // runs.
  vi.setSystemTime(new Date(`${today}T12:00:00`));
  const [start, end] = MyDate[period]();
  expect([start, end]).toEqual([new Date(`${first}T00:00:00.000`), new Date(`${last}T23:59:59.999`)]);
});

it('knows times of the 12-hour clock', () => {
  // "9:5 am" fails for its one-digit minute and "09:05" for the missing am or pm.
  expect(['9:05 am', '13:05 PM', '9:5 am', '09:05'].map(MyDate.checkValidTimeFormat)).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
