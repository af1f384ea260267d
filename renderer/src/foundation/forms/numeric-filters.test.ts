/*
 * Checks the reading of typed numbers from both sides: texts that must pass under each kind of
 * filter, and texts that must be refused with the exact message shown. A last case covers a stored
 * number handed in beside the text.
 */
import { expect, test } from 'vitest';
import { NumericFilters, readNumber } from './numeric-filters';

test.each([
  ['an amount', NumericFilters.amount(), ['', '1234567890.12', '12.', '.5', '0012', '500.000', ' Rs. 1,250.50 ', '+5']],
  ['a signed amount', NumericFilters.amount(2, true), ['-0.5', '- ₹ 500']],
  ['a whole quantity', NumericFilters.quantity(0), ['12.', '12.0']],
  ['a percentage', NumericFilters.percentage(), ['100.125', '12.5 %']],
  ['a number of copies', NumericFilters.whole(1, 9), ['1', '9']],
])('what may be typed as %s', (_name, filter, texts) => {
  // The texts with a problem are collected, so a failure lists the refused ones.
  expect(texts.filter((text) => readNumber(text, filter).problem)).toEqual([]);
});

test.each([
  ['12345678901', NumericFilters.amount(), 'Max. 10 digits'],
  ['1.234', NumericFilters.amount(), '2 decimals'],
  ['1.5', NumericFilters.quantity(0), 'No decimals'],
  ['-1', NumericFilters.amount(), 'Not below 0'],
  ['-', NumericFilters.amount(2, true), 'Not a number'],
  ['.', NumericFilters.amount(), 'Not a number'],
  ['5%', NumericFilters.amount(), 'Not a number'],
  ['0', NumericFilters.whole(1, 9), '1 to 9'],
])('why "%s" is not taken', (text, filter, problem) => {
  expect(readNumber(text, filter)).toEqual({ figure: '', problem });
});

test('a stored number that is longer than can be typed stays good, and another such one does not', () => {
  // Compared by value, -1.234 equals the stored figure and skips the rules on sign and decimals;
  // -1.235 does not, and is refused.
  const read = (text: string) => readNumber(text, NumericFilters.amount(), '-1.234').figure;
  expect(['-1.234', '-1.235', '1.23'].map(read)).toEqual(['-1.234', '', '1.23']);
});
