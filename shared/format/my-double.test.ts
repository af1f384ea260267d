import { afterEach, expect, it } from 'vitest';
import type { SettingsMap } from '../settings/stored-settings';
import {
  createUtilitySettings,
  defaultUtilitySettings,
  setUtilitySettingsProvider,
  UTILITY_SETTING_KEYS,
} from '../settings/utility-settings';
import { getCurrencySymbol, MyDouble, roundOffToDecimal } from './my-double';

type Stored = Partial<Record<keyof typeof UTILITY_SETTING_KEYS, string | null>>;

/** The settings in force, given by their short names. */
function use(stored: Stored): void {
  const names = Object.keys(stored) as (keyof Stored)[];
  const map: SettingsMap = Object.fromEntries(names.map((name) => [UTILITY_SETTING_KEYS[name], stored[name]]));
  setUtilitySettingsProvider(createUtilitySettings(map));
}
afterEach(() => setUtilitySettingsProvider(defaultUtilitySettings));

const fixed: Stored = { amountFixedPlaces: '1' };
const international: Stored = { amountInWords: '1' };
const ungrouped: Stored = { amountGrouping: '0' };
const whole: Stored = { amountDecimal: '0' };

it.each<[Stored, number | string, string]>([
  [fixed, 100000.5, '1,00,000.50'],
  [{ ...fixed, ...international }, 100000.5, '100,000.50'],
  [fixed, 10000000, '1,00,00,000.00'],
  [{ ...fixed, ...international }, 10000000, '10,000,000.00'],
  [fixed, 999.5, '999.50'],
  [fixed, 0, '0.00'],
  [{}, 1234.5, '1,234.5'],
  [{}, '1234', '1,234'],
  [{}, 1.005, '1.01'],
  [{}, 0.0000001, '0'],
  [{}, -0.001, '- 0'],
  [{}, Number.NaN, 'NaN'],
  [whole, 1234.5, '1,235'],
  [whole, 1234.4, '1,234'],
  [{ ...fixed, ...ungrouped }, 5, '5.00'],
  [{ ...fixed, ...ungrouped }, 1.115, '1.12'],
  [{ ...fixed, ...ungrouped }, 1.005, '1.00'],
  [ungrouped, 5, '5'],
  [ungrouped, 1.115, '1.12'],
  [ungrouped, 5.1, '5.1'],
])('with %o writes %s as %s', (stored, amount, text) => {
  use(stored);
  expect(MyDouble.getAmountStringInPrintingFormat(amount)).toBe(text);
});

it('groups digits exactly as the language data of the platform do', () => {
  for (const style of ['en-IN', 'en-US'] as const) {
    for (const places of [0, 2, 5]) {
      use({ amountDecimal: String(places), amountInWords: style === 'en-US' ? '1' : '0' });
      const platform = new Intl.NumberFormat(style, { maximumFractionDigits: places });
      for (let value = 0.000123; value < 1e15; value *= 1.37) {
        for (const amount of [value, Math.round(value * 1000) / 1000, Math.round(value) + 0.5]) {
          expect(MyDouble.getAmountStringInPrintingFormat(amount)).toBe(platform.format(amount));
        }
      }
    }
  }
});

it.each<[Stored, string]>([
  [{}, 'Rs.'],
  [{ currencySymbol: '₨' }, 'Rs.'],
  [{ currencySymbol: 'AED' }, 'AED'],
  [{ currencySymbol: '' }, ''],
  [{ currencySymbol: null, countryCode: 'AE' }, 'AED'],
  [{ countryCode: 'XX' }, 'Rs.'],
])('shows amounts with the symbol of %o', (stored, symbol) => {
  use({ ...fixed, ...stored });
  expect(getCurrencySymbol()).toBe(symbol);
  expect(MyDouble.getAmountWithDecimalAndCurrency(-1250)).toBe(`- ${symbol} 1,250.00`);
});

it('rounds halves upward', () => {
  expect([0.125, -0.125, 1.005].map((value) => roundOffToDecimal(value, 2))).toEqual([0.13, -0.12, 1]);
  expect([2.5, -2.5].map((value) => roundOffToDecimal(value, 0))).toEqual([3, -2]);
  expect(MyDouble.getPercentageWithDecimal(12.34567)).toBe(12.346);
  expect(MyDouble.getBalanceAmountWithDecimal('none')).toBe(0);
});

it('writes quantities', () => {
  expect([0, 2.5].map((value) => MyDouble.trimQuantityToString(value, true))).toEqual(['', '2.5']);
  expect(MyDouble.trimQuantityToString(0)).toBe('0');
  expect([2, -2, 0].map((value) => MyDouble.quantityDoubleToStringWithSignExplicitly(value))).toEqual([
    ' + 2',
    ' - 2',
    ' + 0',
  ]);
  expect(MyDouble.quantityDoubleToStringWithSignExplicitly(0, true)).toBe('');
});

it('writes plain amounts for receipts and empty ones for blank cells', () => {
  expect(MyDouble.getAmountForThermalPrinter(-12.5)).toBe('-12.5');
  expect(MyDouble.getAmountForInvoicePrint(0, true)).toBe('');
  use(fixed);
  expect(MyDouble.getAmountForThermalPrinter(-12.5)).toBe('-12.50');
  expect(MyDouble.getAmountForInvoicePrint(0)).toBe('Rs. 0.00');
});

it('reads numbers from what was typed', () => {
  expect(
    ['abc', '1,234', ' 12.5 ', '-.5', '1e3', '0x10', '', null].map((text) => MyDouble.convertStringToDouble(text)),
  ).toEqual([0, 0, 12.5, -0.5, 1000, 0, 0, 0]);
  expect(['ab', 'a', ' '].map((text) => MyDouble.convertStringToDouble(text, false))).toEqual([undefined, 0, 0]);
});

it.each([
  ['1', '1', 1235],
  ['1', '10', 1230],
  ['1', '50', 1250],
  ['2', '50', 1200],
  ['3', '100', 1300],
  ['9', '1', 1234.56],
])('brings a total to round-off type %s, step %s', (roundOffType, roundOffUpTo, total) => {
  use({ roundOffType, roundOffUpTo });
  expect(MyDouble.getRoundedOffTransactionAmount(1234.56)).toBe(total);
});
