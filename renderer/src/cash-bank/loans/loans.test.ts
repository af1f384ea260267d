/*
 * Tests two rules of loans: which fault the account form names for a single changed field, and how
 * the running balance is counted.
 */
import type { LoanTxnRow } from '@shared/ipc/operations/loans';
import { expect, test } from 'vitest';
import { type LoanAccountValues, loanAccountFormError, loanAccountFormFromRow } from './loan-account-values';
import { loanLines } from './loan-rows';

test.each<[Partial<LoanAccountValues>, string | undefined]>([
  [{}, undefined],
  [{ accountName: ' bike ' }, 'accountName nameNotUnique'],
  [{ openingBalance: ' ' }, 'openingBalance required'],
  [{ openingBalance: 'abc' }, 'openingBalance negative'],
  [{ openingBalance: '1e999' }, 'openingBalance number'],
  [{ openingDate: '' }, 'openingDate date'],
  [{ interestRate: '1000' }, 'interestRate rate'],
  [{ processingFee: '-1' }, 'processingFee negative'],
])('a loan account with %o: %s', (change, fault) => {
  // The base values pass the check, so a case shows the fault of its own change alone. ' bike ' is
  // refused beside 'Bike', so neither outer spaces nor case make a name a different one.
  const values = { ...loanAccountFormFromRow(), accountName: 'Van', openingBalance: '0', ...change };
  expect(loanAccountFormError(values, ['Bike'])?.join(' ')).toBe(fault);
});

test('what is owed is counted by date, whatever the order of entry; costs of the loan leave it', () => {
  const rows = [
    [2, 42, '2024-03-01', 500, 0],
    [4, 45, '2024-02-01', 50, 0],
    [3, 43, '2024-02-01', 1000, 200],
    [1, 40, '2024-01-01', 9000, 0],
  ].map(
    ([loan_txn_id, loan_txn_type, txn_date, principal_amount, interest_amount]) =>
      ({ loan_txn_id, loan_txn_type, txn_date, principal_amount, interest_amount }) as LoanTxnRow,
  );
  // The results stay in the order of the input. Counted from the oldest, 9000 is owed first; in
  // February id 3 goes before id 4 on the same day and leaves 8000, the 50 of id 4 changes
  // nothing, and the 500 in March brings it to 8500.
  expect(loanLines(rows).map(({ principal, total, balance }) => [principal, total, balance])).toEqual([
    [500, 500, 8500],
    [0, 50, 8000],
    [1000, 1200, 8000],
    [9000, 9000, 9000],
  ]);
});
