import type { TxnRow } from '@shared/ipc/operations/documents';
import { expect, test } from 'vitest';
import { partPaidBefore } from './sources';

const [CASH, BANK] = [1, 7];
const STORED = { txn_type: 1, txn_cash_amount: 400, txn_current_balance: 600, txn_payment_type_id: CASH } as TxnRow;

test.each<[string, number, number, Partial<TxnRow>, number | undefined]>([
  ['the rest through another one', BANK, 1000, {}, 400],
  ['the rest of a purchase', BANK, 1000, { txn_type: 2 }, 400],
  ['more through the same one', CASH, 1000, {}, undefined],
  ['another one for the same money', BANK, 400, {}, undefined],
  ['another one for a bill that was paid and has grown', BANK, 450, { txn_current_balance: 0 }, undefined],
  ['a larger advance of an order', BANK, 1000, { txn_type: 24 }, undefined],
])('what an edited bill was paid before stays in its account: %s', (_name, account, paid, more, amount) => {
  expect(partPaidBefore({ ...STORED, ...more }, account, paid)?.amount).toBe(amount);
});
