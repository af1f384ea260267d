import { expect, it } from 'vitest';
import { TxnTypeConstant } from './transaction-types';

it('names the codes', () => {
  expect([24, '24', 46, 'sale'].map(TxnTypeConstant.getTxnType)).toEqual([
    'TXN_TYPE_SALE_ORDER',
    'TXN_TYPE_SALE_ORDER',
    undefined,
    undefined,
  ]);
});

it('offers each list its filters', () => {
  expect(TxnTypeConstant.getFilterOptionsForOrders(28).map((option) => option.selected)).toEqual([false, true]);
  expect(
    [
      TxnTypeConstant.getFilterOptions(),
      TxnTypeConstant.getFilterOptionsForCheques(),
      TxnTypeConstant.getFilterOptionsForBankAccounts(),
      TxnTypeConstant.getFilterOptionsForLoanAccounts(),
    ].map((list) => list.length),
  ).toEqual([13, 10, 21, 6]);
});
