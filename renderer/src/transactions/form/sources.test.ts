/*
 * Runs paidBefore over a table of edits to one stored document. Each row picks the account and the
 * amount now paid and may replace stored columns, then expects either the 400 paid earlier or
 * undefined.
 */
import type { TxnRow } from '@shared/ipc/operations/documents';
import { expect, test } from 'vitest';
import { paidBefore } from './sources';

const [CASH, BANK] = [1, 7];
/**
 * 400 paid and 600 still owed make 1000, so the rows that pay 1000 settle the document in full.
 */
const STORED = { txn_type: 1, txn_cash_amount: 400, txn_current_balance: 600, txn_payment_type_id: CASH } as TxnRow;
const PAID_IN_FULL = { txn_current_balance: 0 };

test.each<[string, number, number, Partial<TxnRow>, number | undefined]>([
  ['the rest through another one', BANK, 1000, {}, 400],
  ['the rest of a purchase', BANK, 1000, { txn_type: 2 }, 400],
  ['more through the same one', CASH, 1000, {}, undefined],
  ['another one for the same money', BANK, 400, {}, undefined],
  ['what was added to a paid bill, through another one', BANK, 450, PAID_IN_FULL, 400],
  ['the rest of a refund', BANK, 1000, { txn_type: 21 }, 400],
  ['a larger advance of an order', BANK, 1000, { txn_type: 24 }, undefined],
])('what an edited document was paid before stays in its account: %s', (_name, account, paid, more, amount) => {
  const draft = { saved: { ...STORED, ...more }, header: { paymentTypeId: account } };
  expect(paidBefore(draft, paid)?.amount).toBe(amount);
});
