import { expect, test } from 'vitest';
import { isAllowedNumericText, NumericFilters } from './numeric-filters';

test.each([
  [
    'an amount',
    NumericFilters.amount(),
    ['', '1234567890.12', '.', '12.', '.5'],
    ['12345678901', '1.234', '-1', '1,000', ' 1', '1e3'],
  ],
  ['a signed amount', NumericFilters.amount(2, true), ['-', '+', '-0.5'], ['--1', '1-']],
  ['a whole quantity', NumericFilters.quantity(0), ['12.'], ['12.5']],
  ['a percentage', NumericFilters.percentage(), ['100.125', '999.999'], ['1000', '12.3456']],
  ['a conversion rate', NumericFilters.unitConversion(), ['0.00125'], ['0.001255']],
])('what may be typed as %s', (_name, filter, allowed, refused) => {
  expect([...allowed, ...refused].filter((text) => isAllowedNumericText(text, filter))).toEqual(allowed);
});
