import { deleteBankAccount } from '@main/repositories/cash-bank/bank-accounts';
import { createBankEntry, deleteBankEntry } from '@main/repositories/cash-bank/bank-entries';
import { deleteCashAdjustment, saveCashAdjustment } from '@main/repositories/cash-bank/cash-adjustments';
import { deleteStockAdjustment, saveStockAdjustment } from '@main/repositories/items/stock/adjustments';
import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, BILAL, openShopForTests, RICE } from '@main/testing/shop';
import type { ActivityEntry } from '@shared/ipc/operations/users';
import { PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { beforeAll, expect, test } from 'vitest';
import { registerPartyToPartyIpcHandlers } from '../party-transfers';
import { registerPaymentIpcHandlers } from '../payments';
import { registerUrpIpcHandlers } from '.';

beforeAll(() => {
  registerUrpIpcHandlers();
  registerPaymentIpcHandlers();
  registerPartyToPartyIpcHandlers();
});
const { company, add, save } = openShopForTests();

/** What was done, to which kind of record, and what that was called; the oldest first. */
async function logged(): Promise<string[]> {
  const { data } = (await ask('URP_ACTIVITY_LOG_GET')) as { data: ActivityEntry[] };
  return data
    .toReversed()
    .map(({ operation, activityCode, recordName }) => [operation.slice(7), activityCode, recordName].join(' '));
}

test('every document is named by its number when it is added, changed and deleted', async () => {
  const prefixId = add('kb_prefix', { prefix_firm_id: 1, prefix_txn_type: Type.TXN_TYPE_SALE, prefix_value: 'INV-' });
  await save({ refNumber: 'before anybody signed in' });
  signInAs(company(), PRIMARY_ADMIN_ROLE_ID);

  const sale = await save({ refNumber: '7', txnPrefixId: prefixId });
  await save({ txnId: sale, refNumber: '8', txnPrefixId: prefixId });
  await ask('SALE_DELETE', sale);
  const order = await save({ txnType: Type.TXN_TYPE_SALE_ORDER, refNumber: '3' });
  await ask('ORDERS_ESTIMATES_DELETE', order);
  await ask('PURCHASE_DELETE', await save({ refNumber: 'P1' }, 'PURCHASE_SAVE'));
  const paid = { nameId: ASHA, date: '2024-05-10', amount: 5, refNumber: 'R1' };
  const payment = await ask('PAYMENT_RECEIVE_SAVE', paid);
  await ask('PAYMENT_RECEIVE_SAVE', { ...paid, txnId: payment.txnId, amount: 6 });
  // One without a number goes by its party.
  await save();

  expect(await logged()).toEqual([
    'add 1 INV-7',
    'modify 1 INV-8',
    'delete 1 INV-8',
    'add 4 3',
    'delete 4 3',
    'add 7 P1',
    'delete 7 P1',
    'add 2 R1',
    'modify 2 R1',
    'add 1 Asha',
  ]);
});

test('so are adjustments, and the accounts that an entry changes', async () => {
  signInAs(company(), PRIMARY_ADMIN_ROLE_ID);
  const db = company();
  deleteStockAdjustment(db, saveStockAdjustment(db, { itemId: RICE, type: 'ADD', qty: 1 }));
  const cash = { type: Type.TXN_TYPE_CASH_ADJ_ADD, amount: 5, date: '2024-05-10', description: 'Till' };
  deleteCashAdjustment(db, saveCashAdjustment(db, cash).id);
  const bankId = add('kb_paymentTypes', { paymentType_type: 'BANK', paymentType_name: 'City Bank' });
  deleteBankEntry(db, createBankEntry(db, { type: Type.TXN_TYPE_BANK_ADJ_ADD, amount: 5, bankId, date: '2024-05-10' }));
  deleteBankAccount(db, bankId);
  expect(await logged()).toEqual([
    'add 85 Rice',
    'delete 85 Rice',
    'add 15 Till',
    'delete 15 Till',
    'modify 14 City Bank',
    'modify 14 City Bank',
    'delete 14 City Bank',
  ]);
});

test('what was undone is not logged, and a transfer is by both its parties', async () => {
  signInAs(company(), PRIMARY_ADMIN_ROLE_ID);
  await expect(save({ txnId: 999, newPartyName: 'Chand', nameId: undefined })).rejects.toThrow();
  await ask('PARTY_TO_PARTY_SAVE', { fromNameId: ASHA, toNameId: BILAL, amount: 100, date: '2024-05-10' });
  await ask('PARTY_TO_PARTY_DELETE', 1);
  expect(await logged()).toEqual(['add 13 Asha', 'add 13 Bilal', 'delete 13 Asha', 'delete 13 Bilal']);
});
