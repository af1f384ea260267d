/*
 * Plays a second user against records that somebody else entered, with the permission guard
 * installed in front of the real payment and form handlers. The signed-in user is shared state:
 * whoever is signed in when a record is entered counts as its owner, so the tests enter one set of
 * records, switch with signInAs and enter another. Lists must then leave out or blank what belongs
 * to others, and requests that name others' ids must be refused.
 */
import { documentOf, lineOf } from '@main/testing/documents';
import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, openShopForTests, RICE } from '@main/testing/shop';
import { PRIMARY_ADMIN_ROLE_ID, SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { beforeAll, expect, it } from 'vitest';
import { registerPaymentIpcHandlers } from '../payments';
import { registerTxnFormExtrasHandlers } from '../txn-form-extras';
import { installIpcPermissionGuard } from './guard';

beforeAll(() => {
  installIpcPermissionGuard();
  registerPaymentIpcHandlers();
  registerTxnFormExtrasHandlers();
});
const { company, add, save } = openShopForTests();

const payment = { nameId: ASHA, date: '2024-05-10', amount: 100 };
/**
 * The call must come after the signInAs of the user who is to own the three records.
 */
const enterRecords = async () => ({
  sale: await save(),
  estimate: await save({ txnType: Type.TXN_TYPE_ESTIMATE }),
  payment: (await ask('PAYMENT_RECEIVE_SAVE', payment)).txnId,
});

it('offers a salesman his own records and the bills that a customer of his may pay, and an administrator all', async () => {
  const others = await enterRecords();
  const purchase = await save({}, 'PURCHASE_SAVE');
  const opening = add('kb_transactions', {
    txn_type: Type.TXN_TYPE_POPENBALANCE,
    txn_name_id: ASHA,
    txn_current_balance: 5,
  });
  // The answers are reduced to sets of ids, so the order of the rows plays no part.
  const offered = async () => ({
    prices: new Set((await ask('TXN_LAST_SALE_PRICES', { itemId: RICE, nameId: ASHA })).map(({ txnId }) => txnId)),
    toLink: new Set((await ask('TXN_LINK_CANDIDATES', { txnType: 1, nameId: ASHA })).map(({ txnId }) => txnId)),
    toPay: new Set((await ask('PAYMENT_GET_UNLINKED_INVOICES', { txnType: 1, nameId: ASHA })).map(({ id }) => id)),
  });

  signInAs(company(), SALESMAN_ROLE_ID);
  const own = await enterRecords();
  const sales = new Set([others.sale, own.sale]);
  expect(await offered()).toEqual({
    prices: new Set([own.sale]),
    toLink: new Set([own.payment]),
    toPay: sales,
  });
  // The other user's bill can be paid, so its open balance of 100 is shown, but its total is
  // blanked to null.
  expect(await ask('PAYMENT_GET_UNLINKED_INVOICES', { txnType: 1, nameId: ASHA })).toMatchObject([
    { id: others.sale, totalAmount: null, balanceAmount: 100 },
    { id: own.sale, totalAmount: 100, balanceAmount: 100 },
  ]);

  signInAs(company(), PRIMARY_ADMIN_ROLE_ID);
  expect(await offered()).toEqual({
    prices: sales,
    toLink: new Set([others.payment, purchase, opening, own.payment]),
    toPay: sales,
  });
});

it("keeps a salesman who may edit from reaching others' records by their ids", async () => {
  const others = await enterRecords();
  signInAs(company(), SALESMAN_ROLE_ID);
  // With the modify right granted on the whole role, a refusal below cannot come from a missing
  // right to edit.
  company().run('UPDATE urp_permissions SET permission_modify = 1 WHERE permission_role_id = ?', SALESMAN_ROLE_ID);
  const own = await enterRecords();
  const sale = (more: object) => ask('SALE_SAVE', documentOf(ASHA, [lineOf(RICE, 1, 100)], more));

  // Between them the requests carry an id in txnId, convertFromTxnId, links and paymentId. The
  // invoice in PAYMENT_LINK_INVOICES is the salesman's own both times, so the payment alone
  // decides that case.
  for (const request of [
    (ids) => sale({ txnId: ids.sale }),
    (ids) => sale({ convertFromTxnId: ids.estimate }),
    (ids) => sale({ links: [{ txnId: ids.payment, amount: 1 }] }),
    (ids) => ask('PAYMENT_RECEIVE_SAVE', { ...payment, txnId: ids.payment }),
    (ids) => ask('PAYMENT_LINK_INVOICES', { paymentId: ids.payment, links: [{ invoiceId: own.sale, amount: 1 }] }),
    (ids) => ask('TXN_LINKS_UNLINK', { txnId: ids.sale }),
  ] satisfies ((ids: typeof own) => unknown)[]) {
    expect(await request(others)).toMatchObject({ code: 'PERMISSION_DENIED' });
    // The same request with own ids must pass, which proves that the refusal above was not due to
    // a malformed payload.
    expect(await request(own)).not.toHaveProperty('code');
  }
});

it.each([
  ['an opening balance', Type.TXN_TYPE_ROPENBALANCE],
  ['a transfer between parties', Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID],
])('shows the payment history of %s to an administrator, who may unlink it, and not to a salesman', async (_, type) => {
  const owed = { txn_type: type, txn_name_id: ASHA, txn_balance_amount: 100, txn_current_balance: 100 };
  const txnId = add('kb_transactions', owed);
  const { txnId: paymentId } = await ask('PAYMENT_RECEIVE_SAVE', payment);
  add('kb_txn_links', { txn_links_txn_1_id: paymentId, txn_links_txn_2_id: txnId, txn_links_amount: 40 });

  signInAs(company(), SALESMAN_ROLE_ID);
  expect(await ask('TXN_LINKS_GET', txnId)).toMatchObject({ code: 'PERMISSION_DENIED' });
  // This refusal must come before the administrator's turn: the link of 40 has to be still there
  // for him to read and then remove.
  expect(await ask('TXN_LINKS_UNLINK', { txnId })).toMatchObject({ code: 'PERMISSION_DENIED' });

  signInAs(company(), PRIMARY_ADMIN_ROLE_ID);
  expect(await ask('TXN_LINKS_GET', txnId)).toMatchObject({ data: { links: [{ otherTxnId: paymentId, amount: 40 }] } });
  expect(await ask('TXN_LINKS_UNLINK', { txnId })).toMatchObject({ data: { removed: 1 } });
});
