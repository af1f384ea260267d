import { expect, it } from 'vitest';
import { type FeatureName, isFeatureOn, isFeatureStoredOn, UI_SETTING_V8_KEYS } from './feature-switches';
import { gstSwitchPatch } from './gst-switch';
import { Queries } from './keys';
import { serialNumberHeader } from './serial-number-header';
import { createUtilitySettings, defaultUtilitySettings, UTILITY_SETTING_KEYS } from './utility-settings';

const utilities = (name: keyof typeof UTILITY_SETTING_KEYS, value: string | null) =>
  createUtilitySettings({ [UTILITY_SETTING_KEYS[name]]: value });

it('stores every setting and every switch under a key of its own', () => {
  const keys = Object.values(Queries);
  const ofSwitches = Object.values(UI_SETTING_V8_KEYS);
  expect(new Set(keys).size).toBe(keys.length);
  expect(new Set(ofSwitches).size).toBe(ofSwitches.length);
});

it.each([
  ['item_enabled', { 'BORVIK.ITEMENABLED': '0', item_enabled: '1' }, false],
  ['item_enabled', { 'BORVIK.ITEMENABLED': null, item_enabled: '1' }, true],
  ['item_enabled', { 'BORVIK.ITEMENABLED': '', item_enabled: '1' }, false],
  ['item_enabled', { 'BORVIK.ITEMENABLED': 1 }, true],
  ['estimate_enabled', { 'BORVIK.ESTIMATEENABLED': '0' }, false],
  ['estimate_enabled', { 'BORVIK.ESTIMATEENABLED': 'true' }, false],
  ['auto_numbering_enabled', { auto_numbering_enabled: '0' }, false],
  ['enable_previous_balance', {}, true],
])('reads the switch %s from %o', (name, snapshot, expected) => {
  expect(isFeatureOn(snapshot, name as FeatureName)).toBe(expected);
});

it('takes no default for an explicit choice', () => {
  expect(isFeatureOn({}, 'payment_reminder_enabled')).toBe(true);
  expect(isFeatureStoredOn({}, 'payment_reminder_enabled')).toBe(false);
  expect(isFeatureStoredOn({ 'BORVIK.PAYMENTREMINDERENABLED': '1' }, 'payment_reminder_enabled')).toBe(true);
});

it('derives the utility settings from stored texts', () => {
  const places = ['3', '6', '-1', 'two', '', null].map((value) => utilities('amountDecimal', value).getAmountDecimal());
  expect(places).toEqual([3, 2, 2, 2, 0, 0]);
  expect(['0', '1', '', 'no'].map((value) => utilities('amountGrouping', value).isAmountGroupingEnabled())).toEqual([
    false,
    true,
    true,
    true,
  ]);
  expect(['0', '', 'x', '1', '2'].map((value) => utilities('amountInWords', value).amountInWordsMode())).toEqual([
    0, 0, 0, 1, 2,
  ]);
  expect(utilities('amountInWords', '1').getAmountFormatString()).toBe('en-US');
  expect(utilities('amountInWords', '2').getAmountFormatString()).toBe('en-IN');
  expect([' in ', '  '].map((value) => utilities('countryCode', value).getCountryCode())).toEqual(['IN', undefined]);
  expect(Number(utilities('roundOffType', '3').getRoundOffToValue())).toBe(3);

  const noSymbol = utilities('currencySymbol', '');
  expect([noSymbol.getCurrencySymbol(), noSymbol.getStoredCurrencySymbol()]).toEqual(['Rs.', '']);
  expect(defaultUtilitySettings.getStoredCurrencySymbol()).toBeUndefined();
  expect(defaultUtilitySettings.getAmountDecimal()).toBe(2);
});

it('changes the companions of the GST switch with it', () => {
  expect(gstSwitchPatch(true)).toEqual({
    gst_enabled: '1',
    hsn_sac_enabled: '1',
    item_wise_tax_enabled: '1',
    tin_number_enabled: '1',
    print_company_tin: '1',
    'BORVIK.ENABLEPLACEOFSUPPLY': '1',
  });
  expect(Object.values(gstSwitchPatch(false))).toEqual(Array(7).fill('0'));
});

it('finds the serial number header under its old misspelt key too', () => {
  const [key, misspelt] = ['BORVIK.SERIALNUMBERHEADER', "'BORVIK.SERIALNUMBERHEADER"];
  expect(serialNumberHeader({ [key]: '', [misspelt]: 'IMEI' })).toBe('IMEI');
  expect(serialNumberHeader({ [key]: 'Batch Serial', [misspelt]: 'IMEI' })).toBe('Batch Serial');
  expect(serialNumberHeader({})).toBe('Serial No.');
});
