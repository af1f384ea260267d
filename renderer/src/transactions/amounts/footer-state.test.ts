import type { TxnRow } from '@shared/ipc/operations/documents';
import { Queries } from '@shared/settings/keys';
import {
  createUtilitySettings,
  defaultUtilitySettings,
  setUtilitySettingsProvider,
} from '@shared/settings/utility-settings';
import { afterEach, expect, test } from 'vitest';
import {
  chargesFor,
  type FooterOptions,
  footerSavePayload,
  footerStateFromHeader,
  footerTotals,
  newFooterState,
  savedSubTotal,
  type TxnFooterState,
  withCharge,
  withFirstBases,
} from './footer-state';
import { amountHolds, type PercentAmountInput, resolvePercentAmount } from './percent-amount';

afterEach(() => setUtilitySettingsProvider(defaultUtilitySettings));

const percent = (percent: string): PercentAmountInput => ({ mode: 'percent', percent, amount: '' });
const amount = (amount: string, at: number): PercentAmountInput => ({ mode: 'amount', percent: '', amount, at });
const totalsOf = (total: number, state: Partial<TxnFooterState>, options?: FooterOptions) =>
  footerTotals([{ total }], { ...newFooterState(false), ...state }, options);

test.each<[number, Partial<TxnFooterState>, FooterOptions, object]>([
  [
    1000,
    { discount: percent('10'), tax: percent('5'), charges: ['50'], roundOff: true },
    {},
    { invoiceDiscount: 100, invoiceTax: 45, grandTotal: 995, roundOffAmount: 0 },
  ],
  [2357.5, { discount: percent('2.5'), tax: percent('17'), charges: ['35'] }, {}, { grandTotal: 2724.32 }],
  [1000.4, { roundOff: true }, {}, { grandTotal: 1000, roundOffAmount: -0.4 }],
  [1000.4, { roundOff: true, roundOffTyped: '0.6' }, {}, { grandTotal: 1001 }],
  [1000, { charges: ['-5', '0', '20'] }, {}, { grandTotal: 1020 }],
  [1000, { received: '1200' }, { previousBalance: 300 }, { balanceAmount: -200, balanceDue: 0, totalOutstanding: 100 }],
  [1000, { received: '5' }, { paidInFull: true }, { cashAmount: 1000, balanceAmount: 0 }],
  [1000, { received: '300' }, { advance: 200 }, { cashAmount: 500, balanceAmount: 500 }],
  [1000, {}, { paidInFull: true, advance: 1200 }, { cashAmount: 1200, balanceAmount: -200 }],
  [600, { received: '500', isRefund: true }, {}, { cashAmount: 500, balanceAmount: 100 }],
  [400, { received: '500', isRefund: true }, {}, { cashAmount: 400, balanceAmount: 0 }],
  [900, { received: '500', isRefund: true, stillOwed: 600 }, {}, { cashAmount: 300, balanceAmount: 600 }],
  [400, { received: '500', isRefund: true, stillOwed: 600 }, {}, { cashAmount: 0, balanceAmount: 400 }],
  [400, { isRefund: true, stillOwed: 70 }, { paidInFull: true }, { cashAmount: 330, balanceAmount: 70 }],
  [40, { isRefund: true, stillOwed: 70 }, { paidInFull: true }, { cashAmount: 0, balanceAmount: 40 }],
  [1000, { received: '5' }, { noPayment: true }, { cashAmount: 0, balanceAmount: 1000 }],
])('lines of %d with %j and %j', (total, state, options, expected) => {
  expect(totalsOf(total, state, options)).toMatchObject(expected);
});

test.each([
  ['2', '10', 1000],
  ['3', '50', 1050],
])('round-off of type %s to %s', (type, step, total) => {
  setUtilitySettingsProvider(
    createUtilitySettings({ [Queries.SETTING_ROUND_OFF_TYPE]: type, [Queries.SETTING_ROUND_OFF_UPTO]: step }),
  );
  expect(totalsOf(1000.4, { roundOff: true }).grandTotal).toBe(total);
});

test.each([
  ['2', '1', { total: 9.99, pricedWithTax: true }, 10],
  ['2', '10', { total: 99.96, pricedWithTax: true }, 100],
  ['3', '1', { total: 100.01, taxInclusive: true }, 100],
  ['3', '10', { total: 100.01, taxInclusive: true }, 100],
  ['3', '1', { total: 100.2, taxInclusive: true }, 101],
  ['2', '1', { total: 9.99 }, 9],
  ['3', '1', { total: 100.01 }, 101],
])('round-off of type %s to %s, of %j with tax', (type, step, line, total) => {
  setUtilitySettingsProvider(
    createUtilitySettings({ [Queries.SETTING_ROUND_OFF_TYPE]: type, [Queries.SETTING_ROUND_OFF_UPTO]: step }),
  );
  const lines = [{ ...line, taxRate: 18 }];
  expect(footerTotals(lines, newFooterState(true)).grandTotal).toBe(total);
});

test('an amount stays exact on its base and follows its percent on another', () => {
  const typed = amount('100', 1000);
  expect([1000, 999.99, 2000].map((base) => resolvePercentAmount(typed, base).amount)).toEqual([100, 100, 200]);
  expect(amountHolds(typed, 2000)).toBe(false);
});

test('amounts typed before the first line stay until it is finished, and are its percents from then on', () => {
  let state: TxnFooterState = { ...newFooterState(false), discount: amount('5', 0), tax: amount('50', 0) };
  const totalOf = (...lines: { total: number; finished?: boolean }[]) => {
    state = withFirstBases(state, lines);
    return footerTotals(lines, state).grandTotal;
  };
  expect([0, 9, 90, 900].map((total) => totalOf({ total }))).toEqual([0, 54, 135, 945]);
  const first = { total: 1000, finished: true };
  expect([totalOf(first), totalOf(first, { total: 1000 }), totalOf(first)]).toEqual([1045, 2090, 1045]);
});

test('a saved round-off holds until the total changes; a copy follows the setting', () => {
  const header = { txn_cash_amount: 0, txn_balance_amount: 1001, txn_round_off_amount: 0.6 } as TxnRow;
  const loaded = footerStateFromHeader(header);
  expect([1000.4, 1100.4].map((total) => totalsOf(total, loaded).grandTotal)).toEqual([1001, 1100]);
  expect(totalsOf(1000.4, footerStateFromHeader(header, { roundOffOn: true })).grandTotal).toBe(1000);
  expect(footerStateFromHeader({ ...header, txn_round_off_amount: 0 }).roundOff).toBe(false);
});

test('what was agreed under a saved bill stays its share of the bill, and the total stays round', () => {
  const header = { txn_cash_amount: 0, txn_balance_amount: 6500, txn_round_off_amount: -417.5 } as TxnRow;
  const loaded = footerStateFromHeader(header);
  const of = (state: TxnFooterState) => [6917.5, 6962.5, 3717.5].map((total) => totalsOf(total, state).grandTotal);
  expect(of(loaded)).toEqual([6500, 6542, 3493]);
  expect(of({ ...loaded, savedRoundOff: null })).toEqual([6918, 6963, 3718]);
});

test('what was agreed for the goods is no share of the charges that come to the bill or leave it', () => {
  const header = { txn_cash_amount: 0, txn_balance_amount: 10_300, txn_round_off_amount: -400, txn_ac1_amount: 300 };
  const loaded = footerStateFromHeader(header as TxnRow);
  const withCharges = (...charges: string[]) => totalsOf(10_400, { ...loaded, charges }).grandTotal;
  expect([withCharges('300'), withCharges('1000'), withCharges('1000', '45'), withCharges('')]).toEqual([
    10_300, 11_000, 11_045, 10_000,
  ]);
  expect(totalsOf(20_800, { ...loaded, charges: ['300'] }).grandTotal).toBe(20_300);
});

test('returned goods take their part of the charges along, until one is typed', () => {
  const proposed = {
    ...newFooterState(false),
    charges: ['50', '', '30'],
    chargesOf: { lineAmounts: 1000, typed: [false, false, false] },
  };
  const shown = (state: TxnFooterState) => [1000, 500, 333.33, 1200].map((lines) => chargesFor(state, lines).join());
  expect(shown(proposed)).toEqual(['50,,30', '25,,15', '16.67,,10', '50,,30']);
  expect(shown({ ...proposed, ...withCharge(proposed, 0, '7') })).toEqual(['7,,30', '7,,15', '7,,10', '7,,30']);
  const totals = totalsOf(500, proposed);
  expect(totals.grandTotal).toBe(540);
  expect(footerSavePayload(totals, proposed)).toMatchObject({ ac1Amount: 25, ac2Amount: 0, ac3Amount: 15 });
});

test('under reverse charge the supplier is owed no tax, and the saved bill finds its lines again', () => {
  const state = { ...newFooterState(false), tax: percent('10') };
  const saved = footerSavePayload(footerTotals([{ total: 1180, taxAmount: 180 }], state, { taxWithheld: true }), state);
  expect(saved).toMatchObject({ balanceAmount: 1000, taxAmount: 118 });
  const header = { txn_type: 2, txn_reverse_charge: 1, txn_balance_amount: 1000, txn_tax_amount: 118 } as TxnRow;
  expect(savedSubTotal(header, [{ lineitemTaxAmount: 180 }])).toBe(1180);
});

test('under reverse charge a percent off the bill is none off the tax, and an amount stays what it is', () => {
  const lines = [{ total: 708, taxAmount: 108 }];
  const withheld = { taxWithheld: true };
  const off = { ...newFooterState(false), discount: percent('10') };
  const saved = footerSavePayload(footerTotals(lines, off, withheld), off);
  expect(saved).toMatchObject({ balanceAmount: 540, discountAmount: 60, discountPercent: 10 });

  // One that was saved with 10 % off the tax too keeps its discount until its lines change.
  const header = { txn_type: 2, txn_reverse_charge: 1, txn_balance_amount: 529.2, txn_discount_amount: 70.8 };
  const stored = { ...header, txn_discount_percent: 10 } as TxnRow;
  const loaded = footerStateFromHeader(stored, { lines: [{ lineitemTaxAmount: 108 }] });
  expect(footerTotals(lines, loaded, withheld).grandTotal).toBe(529.2);
  expect(footerTotals([{ total: 1416, taxAmount: 216 }], loaded, withheld).grandTotal).toBe(1080);

  const typed: TxnFooterState = { ...off, discount: { mode: 'amount', percent: '', amount: '60', at: 708 } };
  expect(footerTotals(lines, typed).grandTotal).toBe(648);
  expect(footerTotals(lines, typed, withheld)).toMatchObject({ grandTotal: 540, discountPercent: 10 });
});
