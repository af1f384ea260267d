/*
 * Checks which typed texts count as an amount and how they are written then; undefined marks a
 * text that is not taken.
 */
import { expect, test } from 'vitest';
import { typedNumber } from './number-input';
import { NumericFilters } from './numeric-filters';

// The text before matters: 1.235 passes after 1.234, but 1.234 after 1.23 does not.
test.each([
  ['a copied number', ' 1,500.50 ', '', '1500.50'],
  ['lakhs', '12,34,500', '', '1234500'],
  ['a comma that groups nothing', '1,5', '1', undefined],
  ['a third decimal', '1.234', '1.23', undefined],
  ['a stored third decimal, changed', '1.235', '1.234', '1.235'],
  ['a digit less of a long number', '12345678901', '123456789012', '12345678901'],
  ['a stored amount below 0, changed', '-5', '-57', '-5'],
  ['a sign', '-', '', undefined],
])('%s', (_, text, before, expected) => {
  expect(typedNumber(text, before, NumericFilters.amount())).toBe(expected);
});
