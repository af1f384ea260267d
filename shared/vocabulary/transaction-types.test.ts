/*
 * Pins the labels of the stored codes, the range of the loan types and the content of the filter
 * lists, so that a changed table shows up here.
 */
import { expect, it } from 'vitest';
import { TxnTypeConstant } from './transaction-types';

// The sub type counts for code 22 alone: 28 and "4" turn the label into a withdrawal, 3 leaves it
// a deposit, and a sale ignores 28. Unknown codes give an empty label.
it.each([
  ['3', undefined, 'Payment-In'],
  [11, undefined, 'Add Adjustment '],
  [22, undefined, 'Cheque Deposit'],
  [22, 28, 'Cheque Withdraw'],
  [22, '4', 'Cheque Withdraw'],
  [22, 3, 'Cheque Deposit'],
  [1, 28, 'Sale'],
  [33, undefined, ''],
  [0, undefined, ''],
  [undefined, undefined, ''],
])('labels type %s with sub type %s', (code, subType, label) => {
  expect(TxnTypeConstant.getTxnTypeForUI(code, subType)).toBe(label);
});

it('knows the loan band', () => {
  // 46 has no entry in the table and still lies within the band.
  expect([39, 40, 46, 50].map(TxnTypeConstant.isLoanTxnType)).toEqual([false, true, true, false]);
});

it('offers each list its filters', () => {
  expect(TxnTypeConstant.getPrintCenterFilterOptions(true).map((option) => option.label)).toEqual([
    'Sale',
    'Payment-In',
    'Credit Note',
    'Sale Order',
    'Estimate',
    'Delivery Challan',
    'Expense',
  ]);
  // Index 10 is the cheque, whose label differs here from the one in the table.
  expect(TxnTypeConstant.getFilterOptionsForCashInHand()[10]).toEqual({ label: 'CHEQUE', value: 22, selected: false });
  expect(
    [
      TxnTypeConstant.getPrintCenterFilterOptions(),
      TxnTypeConstant.getFilterOptionsForParties(),
      TxnTypeConstant.getFilterOptionsForCashInHand(),
    ].map((list) => list.length),
  ).toEqual([12, 14, 23]);
});
