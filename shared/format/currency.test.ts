import { afterEach, expect, test } from 'vitest';
import {
  createUtilitySettings,
  defaultUtilitySettings,
  setUtilitySettingsProvider,
} from '../settings/utility-settings';
import { formatCurrency } from './currency';

afterEach(() => setUtilitySettingsProvider(defaultUtilitySettings));

test.each([
  ['0', 1234.5678, '1,235'],
  ['3', 1234.5678, '1,234.568'],
  ['0', 100.45, '100.45'],
  ['1', 100.05, '100.05'],
  ['1', 100.5, '100.5'],
  ['0', 0.1 + 0.2 + 0.7, '1'],
])('a company with %s decimals reads %d as %s', (decimals, amount, text) => {
  setUtilitySettingsProvider(createUtilitySettings({ 'BORVIK.AMOUNTDECIMALNUMBER': decimals }));
  expect(formatCurrency(amount, '')).toBe(text);
});

test.each([
  [1234.5, 'Rs.', 'Rs. 1,234.50'],
  ['1234567.891', 'Rs.', 'Rs. 1,234,567.89'],
  [-5, '', '-5.00'],
  [-5, 'Rs.', 'Rs. -5.00'],
  [-0.001, '', '0.00'],
  ['', '', '0.00'],
  [null, '', '0.00'],
])('%s with the symbol "%s" reads %s', (amount, symbol, text) => {
  expect(formatCurrency(amount, symbol)).toBe(text);
});
