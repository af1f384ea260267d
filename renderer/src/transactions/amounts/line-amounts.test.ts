/*
 * Checks how a line gets its figures, from the price and discount that its item brings to the
 * amounts that follow each change. Rows are built through repriceLine and then passed on from call
 * to call, since a row carries its typed discount and finished mark to the next step. Pricing is
 * checked apart from that, on a picked item with a fixed tax rate, and the wholesale rows come
 * last. All of it rounds by the shared utility settings, which one test replaces.
 */
import {
  createUtilitySettings,
  defaultUtilitySettings,
  setUtilitySettingsProvider,
} from '@shared/settings/utility-settings';
import { afterEach, expect, test } from 'vitest';
import { computeLineAmounts, finishedLine, repriceLine } from './line-amounts';
import { type LinePricingInput, linePricing } from './line-pricing';
import type { TxnLineRow } from './line-row';
import { applyWholesaleRows } from './wholesale-tiers';

// The settings provider outlives a test, so without this reset the tests after the one with no
// decimals would round to whole amounts.
afterEach(() => setUtilitySettingsProvider(defaultUtilitySettings));

const row = (values: Partial<TxnLineRow>) =>
  repriceLine({ itemId: 1, quantity: 1, taxRate: 0, discountPercent: 0, ...values } as TxnLineRow, {}, false);

// Expected are discount, tax and total, each rounded before the next uses it. 100 with 18% inside
// gives 84.75 before tax and 15.26 tax, hence 100.01. A quantity that is not a number counts as 0.
test.each([
  [3, 118, 10, 18, true, [30, 48.6, 318.6]],
  [1, 100, 0, 18, true, [0, 15.26, 100.01]],
  [1, 100, 0, 0, true, [0, 0, 100]],
  [1, 2357.5, 2.5, 17, false, [58.94, 390.76, 2689.32]],
  [Number.NaN, 5, 0, 0, false, [0, 0, 0]],
])('%d at %d less %d percent, taxed at %d', (quantity, rate, percent, taxRate, inclusive, amounts) => {
  expect(Object.values(computeLineAmounts(quantity, rate, percent, taxRate, inclusive))).toEqual(amounts);
});

test('a typed discount amount becomes a percent, which later changes follow; cess comes on top', () => {
  const typed = repriceLine(row({ quantity: 2, rate: 100 }), { discountAmount: 15 }, false, 'amount');
  expect(typed).toMatchObject({ discountPercent: 7.5, total: 185 });
  // The 15 was typed on 200, so at a gross of 400 its 7.5% applies and gives 30.
  expect(repriceLine(typed, { quantity: 4 }, false)).toMatchObject({ discountAmount: 30, total: 370 });
  expect([5, -5].map((cess) => row({ rate: 100, cess }).total)).toEqual([105, 100]);
});

test('a discount amount typed before the price stays until the line is left, and exact on the same goods', () => {
  const early = repriceLine(row({ rate: 0 }), { discountAmount: 100 }, false, 'amount');
  // The rates arrive as keystrokes would. The discount's base stays 0 meanwhile, which keeps the
  // 100 exact at every step.
  const typed = [7, 70, 700, 7000].reduce((line, rate) => repriceLine(line, { rate }, false), early);
  expect(typed).toMatchObject({ discountAmount: 100, discountPercent: 1.429, total: 6900 });
  // At 70 the goods cost less than the discount, so leaving the line must not fix 70 as its base;
  // otherwise 7000 would multiply the discount.
  const tooCheap = finishedLine(repriceLine(early, { rate: 70 }, false));
  expect(repriceLine(tooCheap, { rate: 7000 }, false)).toMatchObject({ discountAmount: 100 });
  const left = finishedLine(typed);
  expect(finishedLine(left)).toBe(left);
  // 1.429% of 14000 is 200.06. Back at 7000, the gross equals the base again and the typed 100
  // returns, not 100.03.
  const twice = repriceLine(left, { quantity: 2 }, false);
  expect([twice, repriceLine(twice, { quantity: 1 }, false)]).toMatchObject([
    { discountAmount: 200.06 },
    { discountAmount: 100 },
  ]);

  // A stored percent goes before the computed one: 1.43% of 14000 is 200.2. A new tax rate leaves
  // the gross before tax at 7000, so the amount holds.
  const stored = { ...left, givenDiscount: { amount: 100, of: 7000, storedPercent: 1.43 } };
  expect([{ taxRate: 12 }, { quantity: 2 }].map((change) => repriceLine(stored, change, false))).toMatchObject([
    { discountAmount: 100 },
    { discountAmount: 200.2 },
  ]);
});

const priced = (item: object, more: Partial<LinePricingInput> = {}) =>
  linePricing({
    txnType: 1,
    item: { id: 1, itemName: 'Rice', salePrice: 118, purchasePrice: 80, taxId: 4, discount: 10, ...item },
    taxInclusive: false,
    taxRateOf: () => 18,
    settings: { partyWiseRate: true, itemwiseTax: true, itemwiseDiscount: true },
    ...more,
  });

// The discount is taken from the price before tax, even where the rate includes it: 118 plus 18%
// shows 139.24, but 10% off is 11.8.
test.each([
  ['a price with tax in a form with tax', { taxTypeSale: 1 }, { taxInclusive: true }, [118, 10, 10]],
  ['a price with tax in a form without', { taxTypeSale: 1 }, {}, [100, 10, 10]],
  ['a price without tax in a form with', { taxTypeSale: 2 }, { taxInclusive: true }, [139.24, 10, 11.8]],
  ['a price of no mode', {}, { taxInclusive: true }, [118, 10, 11.8]],
  [
    'a party rate where lines have no tax',
    { taxTypeSale: 1 },
    { partyRate: 100, settings: { partyWiseRate: true, itemwiseTax: false, itemwiseDiscount: true } },
    [118, 10, 11.8],
  ],
  ['a party rate in a form with tax', { taxTypeSale: 1 }, { partyRate: 100, taxInclusive: true }, [118, 10, 10]],
  ['a discount above 100%', { discount: 150 }, {}, [118, 0, 0]],
  ['an amount off above the price', { salePrice: 10, discount: 12, discountType: 2 }, { quantity: 3 }, [10, 100, 30]],
  ['nothing off nothing', { salePrice: 0, discount: 0, discountType: 2 }, {}, [0, 0, 0]],
  ['a purchase', {}, { txnType: 2 }, [80, 0, 0]],
  ['a payment', {}, { txnType: 3, partyRate: 5 }, [0, 0, 0]],
])('the start of a line: %s', (_, item, more, expected) => {
  const { rate, discountPercent, discountAmount } = priced(item, more);
  expect([rate, discountPercent, discountAmount]).toEqual(expected);
});

test('a company without decimals keeps the decimals of a percent', () => {
  setUtilitySettingsProvider(createUtilitySettings({ 'BORVIK.AMOUNTDECIMALNUMBER': '0' }));
  // 2.5% of 1010 is 25.25, rounded to 25, while the percent stays whole.
  expect(priced({ salePrice: 1010, discount: 2.5 })).toMatchObject({ discountPercent: 2.5, discountAmount: 25 });
});

test('all lines of an item reach its wholesale minimum together, in base units', () => {
  const wholesaleTiers = { normal: 120, wholesale: 96, minQty: 10, discountPerUnit: 12 };
  const boxes = row({ quantity: 8, rate: 120, discountPercent: 10, wholesaleTiers });
  // 24 pieces at 12 to the base unit make 2, which with the 8 boxes just reaches the minimum of
  // 10.
  const pieces = row({ quantity: 24, rate: 10, unitMappingId: 1, unitRate: 12, wholesaleTiers });
  const both = applyWholesaleRows([boxes, pieces]);
  expect(both.map(({ rate, discountAmount }) => [rate, discountAmount])).toEqual([
    [96, 96],
    [8, 24],
  ]);
  // A second pass must return the same object when nothing changes.
  expect(applyWholesaleRows(both)[0]).toBe(both[0]);
  // Alone, 8 falls short of 10, so the normal price returns: 960 less 96 is 864.
  expect(applyWholesaleRows([both[0]!])[0]).toMatchObject({ rate: 120, wholesaleApplied: false, total: 864 });
});
