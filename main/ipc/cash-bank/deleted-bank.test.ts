import { documentOf, lineOf } from '@main/testing/documents';
import { ask } from '@main/testing/open-company';
import { ASHA, BILAL, openShopForTests, RICE } from '@main/testing/shop';
import { beforeAll, expect, test } from 'vitest';
import { registerExpensesIpcHandlers } from '../expenses';
import { registerPartyToPartyIpcHandlers } from '../party-transfers';
import { registerPaymentIpcHandlers } from '../payments';

beforeAll(() => {
  registerPaymentIpcHandlers();
  registerExpensesIpcHandlers();
  registerPartyToPartyIpcHandlers();
});
const { company, add, column, save } = openShopForTests();

const BANK = 7;
const FUEL = 301;
const paid = (paymentTypeId: number) => ({ date: '2024-05-10', amount: 100, paymentTypeId });
const addBank = () => add('kb_paymentTypes', { paymentType_id: BANK, paymentType_type: 'BANK' });
const loseBank = () => company().run('DELETE FROM kb_paymentTypes WHERE paymentType_id = ?', BANK);

/** Each saves on an account; with an id it edits the one that it saved before. */
const saves: Record<string, (accountId: number, id?: number) => Promise<object>> = {
  sale: (paymentTypeId, txnId) =>
    ask('SALE_SAVE', documentOf(ASHA, [lineOf(RICE, 1, 100)], { cashAmount: 100, paymentTypeId, txnId })),
  payment: (accountId, txnId) => ask('PAYMENT_RECEIVE_SAVE', { ...paid(accountId), nameId: ASHA, txnId }),
  expense: (accountId, txnId) => ask('EXPENSE_SAVE', { ...paid(accountId), categoryId: FUEL, txnId }),
  transfer: (accountId, p2pTxnId) =>
    ask('PARTY_TO_PARTY_SAVE', { ...paid(accountId), fromNameId: ASHA, toNameId: BILAL, p2pTxnId }),
};

test.each(Object.entries(saves))('no %s is booked on a bank that is gone, unless it stands there', async (_, send) => {
  const refusalOf = async (accountId: number, id?: number) =>
    ((await send(accountId, id).catch((error) => error)) as { message?: string }).message;
  add('kb_names', { name_id: FUEL, full_name: 'Van fuel', name_type: 2 });
  expect(await refusalOf(BANK)).toMatch('This bank account no longer exists.');
  expect(column('SELECT txn_id FROM kb_transactions')).toEqual([]);

  addBank();
  expect(await refusalOf(BANK)).toBeUndefined();
  loseBank();
  expect(await refusalOf(BANK, 1)).toBeUndefined();
  expect(await refusalOf(BANK + 1, 1)).toMatch('This bank account no longer exists.');
});

test('an old estimate on a bank that is gone still converts', async () => {
  addBank();
  const estimateId = await save({ txnType: 27, paymentTypeId: BANK });
  loseBank();
  expect(await ask('CONVERT_ESTIMATE_TO_INVOICE', estimateId)).toMatchObject({ success: true });
});
