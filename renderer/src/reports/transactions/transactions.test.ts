import { expect, test } from 'vitest';

import { transactionRowRoute } from '../row-links';
import { salePurchaseTotals } from './sale-purchase-totals';

test('returns count against what is paid, and overdue bills only where due days are followed', () => {
  const rows = [
    { txnType: 1, total: 1000, currentBalance: 400, overdueDays: 3 },
    { txnType: 21, total: 100, currentBalance: 0, overdueDays: 0 },
    { txnType: 3, total: 70, currentBalance: 70, overdueDays: 0 },
  ];
  const sums = { paid: 500, total: 900, gross: 1000, returns: 100 };
  expect(salePurchaseTotals(rows, false)).toEqual({ ...sums, unpaid: 400, overdue: 0 });
  expect(salePurchaseTotals(rows, true)).toEqual({ ...sums, unpaid: 0, overdue: 400 });
});

test.each([
  [{ txnId: 4 }, '/transactions/4/preview'],
  [{ txnId: 4, txnType: 51 }, '/cash-bank/party-to-party-transfers'],
  [{ txnId: 4, loanAccountId: 2 }, '/cash-bank/loan-accounts/2'],
  [{ kind: 'cheque', txnId: null }, '/cash-bank/cheques'],
  [{ kind: 'bankAdj', bankId: 3 }, '/cash-bank/bank-accounts/3'],
  [{ kind: 'opening', txnId: 4 }, undefined],
])('the row %o opens %s', (row, route) => expect(transactionRowRoute(row)).toBe(route));
