/*
 * Checks the texts and ready markup that MyDouble makes from amounts, quantities and signs. The
 * expectations include exact colours, quotes and blanks. Most of them rely on the default
 * settings, which write amounts with "Rs.".
 */
import { Queries } from '@shared/settings/keys';
import {
  createUtilitySettings,
  defaultUtilitySettings,
  setUtilitySettingsProvider,
} from '@shared/settings/utility-settings';
import { afterEach, expect, it } from 'vitest';
import { MyDouble } from './my-double';

// The provider is shared by all tests here, so the symbol set in one of them would otherwise show
// up in the sign test after it.
afterEach(() => setUtilitySettingsProvider(defaultUtilitySettings));

const red = "<span style='color:#e35959'>";
const green = "<span style='color:#08BD7C'>";

// Each row holds the arguments and the markup expected. Type 22 shows that the third argument can
// decide the colour: 4 gives red, 3 green.
it.each([
  [[500, 2], `${red}Rs. 500</span>`],
  [[-500, 3], '<span style="color: #e35959">Rs. 500</span>'],
  [[500, 31], '<span >Rs. 500</span>'],
  [[500, 15, undefined, true], `${green}Rs. 500</span>`],
  [[500, 14, undefined, true], `${red}Rs. 500</span>`],
  [[500, 22, 4], `${red}Rs. 500</span>`],
  [[500, 22, 3], `${green}Rs. 500</span>`],
] as [Parameters<typeof MyDouble.getBalanceAmountWithDecimalAndCurrencyForTxnType>, string][])(
  'colours %o by its type',
  (given, markup) => {
    expect(MyDouble.getBalanceAmountWithDecimalAndCurrencyForTxnType(...given)).toBe(markup);
  },
);

// The angle brackets of the symbol must come out as entities, so that a browser shows them as
// text.
it('lets no stored symbol into ready markup', () => {
  const settings = { [Queries.SETTING_CURRENCY_SYMBOL]: '<img src=x onerror=alert(1)>' };
  setUtilitySettingsProvider(createUtilitySettings(settings));
  expect(MyDouble.getBalanceAmountWithDecimalAndCurrency(5, true, true)).toEqual({
    __html: `${green}&lt;img src=x onerror=alert(1)&gt; 5</span>`,
  });
  // Against the limit of 5, 5.004 is written as 5 and coloured like it, while 5.01 is above.
  expect([5, 5.004, 5.01].map((quantity) => MyDouble.getQuantityWithDecimal(quantity, 5))).toEqual([
    `${red}5</span>`,
    `${red}5</span>`,
    `${green}5.01</span>`,
  ]);
});

it('writes signs with and without blanks', () => {
  expect(MyDouble.getSignString(-1)).toBe('- ');
  expect(MyDouble.getSignString(0, true, true, true)).toBe(' + ');
  expect(MyDouble.getSignString(1, true, false)).toBe('+');
  expect(MyDouble.getSignString(1, false, true, true)).toBe('');
  expect(MyDouble.getAmountWithDecimalAndCurrencyWithoutSign(-1250)).toBe('Rs. 1,250');
  expect(MyDouble.unitConversionValueToString('0.333333')).toBe('0.33333');
});
