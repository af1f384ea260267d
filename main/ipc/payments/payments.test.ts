/*
 * Follows payments and their links to other documents through the IPC requests, on a shop with
 * Asha and Bilal. Most tests save a few documents, link them and then compare each one's open
 * amount and status, since a link must lower both sides equally and give the same amount back when
 * it goes. Others cover what moves along with a document, such as its firm and number, and what a
 * delete takes with it. Unless told otherwise, a sale is 100 owed by Asha and a payment is 100
 * received from her.
 */
import { setDataSource } from '@main/db/data-source';
import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, BILAL, openShopForTests } from '@main/testing/shop';
import type { PaymentSavePayload } from '@shared/ipc/schemas/payments';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, describe, expect, it } from 'vitest';
import { registerTxnFormExtrasHandlers } from '../txn-form-extras';
import { registerPaymentIpcHandlers } from '.';

beforeAll(registerPaymentIpcHandlers);
beforeAll(registerTxnFormExtrasHandlers);
const { company, add, column, set, save, balances } = openShopForTests();

/**
 * With a `txnId` among the overrides this edits that payment, and what is sent again includes the
 * default party, date and amount.
 */
const receive = async (more: Partial<PaymentSavePayload> = {}) =>
  (await ask('PAYMENT_RECEIVE_SAVE', { nameId: ASHA, date: '2024-05-10', amount: 100, ...more })).txnId;
const read = (txnId: number) => ask('payments:getById', txnId);
/**
 * Takes pairs of document and amount; the same document may occur twice in one request.
 */
const link = (paymentId: number, ...links: [invoiceId: number, amount: number][]) =>
  ask('PAYMENT_LINK_INVOICES', { paymentId, links: links.map(([invoiceId, amount]) => ({ invoiceId, amount })) });
/**
 * Gives the open amount and the status, which is 1 when nothing is settled, 2 when a part is and 3
 * when nothing is left to pay.
 */
const openAndStatus = (txnId: number) =>
  Object.values(
    company().get('SELECT txn_current_balance, txn_payment_status FROM kb_transactions WHERE txn_id = ?', txnId)!,
  );

describe('a payment', () => {
  it('is open with its discount, and an edit keeps what it does not send', async () => {
    const txnPrefixId = add('kb_prefix', { prefix_firm_id: 1, prefix_txn_type: 3, prefix_value: 'R-' });
    const txnId = await receive({
      discountAmount: 5,
      paymentTypeId: 2,
      paymentReference: ' 77 ',
      txnPrefixId,
      refNumber: '1',
      firmId: 2,
    });
    // The discount settles debt like money does, so 100 and 5 leave 105 open.
    expect(await read(txnId)).toMatchObject({ partyName: 'Asha', currentBalance: 105, fullRefNumber: 'R-1' });
    expect(column('SELECT cheque_txn_id FROM kb_cheque_status')).toEqual([txnId]);

    // Discount, reference, prefix and firm are not sent and must survive: 40 with the kept 5 gives
    // 45, and the new number 2 still shows as R-2.
    await receive({ txnId, nameId: BILAL, amount: 40, paymentTypeId: 2, refNumber: '2' });
    expect(await read(txnId)).toMatchObject({ discountAmount: 5, currentBalance: 45, paymentReference: '77' });
    expect(await ask('PAYMENT_RECEIVE_GET_LIST')).toMatchObject([
      { partyName: 'Bilal', date: '2024-05-10', refNumber: 'R-2', amount: 40, paymentMode: 'Cheque', firmId: 2 },
    ]);
    // The whole payment has moved from Asha to Bilal, discount included.
    expect(balances()).toEqual([0, -45]);

    // The payment type is the exception to keeping: left out, it falls back to account 1. The
    // cheque entry goes with it, and the reference just sent is not kept either. A prefix of 0
    // means none.
    await receive({ txnId, paymentReference: '78', txnPrefixId: 0 });
    expect(await read(txnId)).toMatchObject({ paymentTypeId: 1, paymentReference: '', txnPrefixId: null });
    expect(column('SELECT cheque_txn_id FROM kb_cheque_status')).toEqual([]);
  });

  it('takes 0 for the default firm and the usual account', async () => {
    set(Queries.SETTING_DEFAULT_FIRM_ID, '2');
    await receive({ firmId: 0, paymentTypeId: 0 });
    expect(await ask('PAYMENT_RECEIVE_GET_LIST')).toMatchObject([{ firmId: 2, paymentTypeId: 1 }]);
  });

  it('has a party, as a document has, and no category of expenses', async () => {
    add('kb_names', { name_id: 301, full_name: 'Shop rent', name_type: 2 });
    await expect(receive({ nameId: 301 })).rejects.toThrow('Party not found');
    await expect(save({ nameId: 301 })).rejects.toThrow('Party not found');
  });

  it('leaves no typed party behind when it is refused, and edits nothing of another kind', async () => {
    // The number belongs to a sale, so the payment form may not edit it, and the party typed in
    // the same request has to vanish again.
    const txnId = await save();
    await expect(receive({ txnId, nameId: undefined, newPartyName: 'Chand' })).rejects.toThrow(
      `Transaction ${txnId} not found`,
    );
    expect(column('SELECT full_name FROM kb_names WHERE name_type = 1')).toEqual(['Asha', 'Bilal']);
  });

  it('may fall to what is linked but not below it, and stays with its party', async () => {
    const txnId = await receive({ amount: 10 });
    await link(txnId, [await save(), 1.4]);
    // The message carries the floor as a number, here the linked 1.4; one hundredth less is
    // refused, and the exact amount below is accepted and leaves nothing open.
    await expect(receive({ txnId, amount: 1.39 })).rejects.toThrow(/^PAYMENT_LINKED_FLOOR:1\.4$/);
    await expect(receive({ txnId, nameId: BILAL })).rejects.toThrow(
      'The party of a linked transaction cannot be changed.',
    );
    await receive({ txnId, amount: 1.4 });
    expect(openAndStatus(txnId)).toEqual([0, 3]);
  });

  it('is shown to a salesman only when it is his own', async () => {
    // Saved before the salesman signs in, so it is not his.
    const foreign = await receive();
    signInAs(company(), SALESMAN_ROLE_ID);
    const own = await receive();
    expect(await ask('PAYMENT_RECEIVE_GET_LIST')).toMatchObject([{ id: own }]);
    expect([await read(foreign), (await read(own))?.id]).toEqual([null, own]);
    expect([await ask('TXN_LINKS_GET', foreign), await ask('TXN_LINKS_GET', own)]).toMatchObject([
      { ok: false },
      { ok: true },
    ]);
  });

  it('is not to be had without a company', async () => {
    // Without a company the requests fail in three ways: the list rejects, reading one payment
    // gives null, and linking answers with a message.
    setDataSource(undefined);
    await expect(ask('PAYMENT_MAKE_GET_LIST')).rejects.toThrow('Database not initialized');
    expect(await read(1)).toBeNull();
    expect(await link(1, [2, 5])).toMatchObject({
      message: 'Failed to link the payment to invoices. Please try again.',
    });
  });
});

it('names every payment account', async () => {
  add('kb_paymentTypes', { paymentType_name: '', paymentType_bankName: 'Town Bank' });
  add('kb_paymentTypes', { paymentType_accountNumber: '42' });
  add('kb_paymentTypes', { paymentType_type: 'BANK' });
  const names = (await ask('PAYMENT_TYPES_GET_LIST')).map(({ name }) => name);
  // A blank name falls back to the bank's name, then to the account number and at last to a fixed
  // text; the type 'BANK' is not used as a name.
  expect(names).toEqual(['Cash', 'Cheque', 'Town Bank', 'Account #42', 'Payment Type']);
});

describe('links', () => {
  it('are made from a payment all together or not at all', async () => {
    // The sale has 30 paid in cash and 70 open, and the payment has 105 to give.
    const [sale, payment] = [await save({ cashAmount: 30 }), await receive({ discountAmount: 5 })];
    expect(await ask('PAYMENT_GET_UNLINKED_INVOICES', { nameId: ASHA, txnType: 1 })).toMatchObject([
      { id: sale, totalAmount: 100, balanceAmount: 70 },
    ]);
    // Amounts for the same invoice are added up before they are compared: 105.1 and 0.1 exceed the
    // 105 of the payment, and twice 40 exceeds the 70 of the sale. Where a valid link comes first
    // and a bad one second, neither may remain, or the full 70 could not be linked afterwards.
    for (const [answer, message] of [
      [await link(999, [sale, 1]), 'This payment no longer exists.'],
      [await link(payment, [sale, 1], [999, 1]), 'Invoice 999 no longer exists.'],
      [await link(payment, [sale, 105.1], [sale, 0.1]), 'Only 105 is left on this payment; cannot link 105.2.'],
      [await link(payment, [sale, 40], [sale, 40]), `Invoice ${sale} only has 70 outstanding.`],
      [await link(await receive({ nameId: BILAL }), [sale, 1]), 'That transaction cannot be linked to this one.'],
      [await link(payment, [sale, 1], [payment, 1]), 'That transaction cannot be linked to this one.'],
    ] as const)
      expect(answer).toMatchObject({ ok: false, message });

    // Both requests want the whole 70 and are sent without waiting. Only the first may succeed,
    // which leaves 105 - 70 = 35 on the payment.
    const twice = await Promise.all([link(payment, [sale, 40], [sale, 30]), link(payment, [sale, 70])]);
    expect(twice.map(({ ok }) => ok)).toEqual([true, false]);
    expect([openAndStatus(sale), openAndStatus(payment)]).toEqual([
      [0, 3],
      [35, 2],
    ]);
    expect(await ask('TXN_LINKS_GET', payment)).toMatchObject({
      data: {
        ...{ partyName: 'Asha', date: '2024-05-10', totalAmount: 105, cashAtTxn: 0, totalLinked: 70 },
        links: [{ amount: 40, otherTxnId: sale, otherTxnType: 1, otherTotal: 100, closed: false }, { amount: 30 }],
      },
    });
  });

  it('are made with a document only to what its own party has open the other way', async () => {
    const [own, foreign, sale] = [await receive({ amount: 150 }), await receive({ nameId: BILAL }), await save()];
    // Refused are another party's payment, a document of the same direction, more than the payment
    // has, and more than the new sale itself has open.
    for (const [txnId, amount, message] of [
      [foreign, 1, 'That transaction cannot be linked to this one.'],
      [sale, 1, 'That transaction cannot be linked to this one.'],
      [own, 150.01, 'Only 150 is open on the transaction being linked.'],
      [own, 100.01, 'Only 100 is open on this transaction.'],
    ] as const)
      await expect(save({ links: [{ txnId, amount }] })).rejects.toThrow(message);
    // Link amounts are rounded to four decimals: 0.00004 becomes 0 and makes no link, and 12.34567
    // becomes 12.3457.
    await save({ links: [0.00004, 12.34567].map((amount) => ({ txnId: own, amount })) });
    expect(column('SELECT txn_links_amount FROM kb_txn_links')).toEqual([12.3457]);
  });

  it('free what a bill no longer needs, the newest first, and leave open what it grows by', async () => {
    const [txnId, first, second] = [await save(), await receive({ amount: 50 }), await receive({ amount: 50 })];
    await link(first, [txnId, 50]);
    await link(second, [txnId, 50]);
    // Saves the bill with a new balance and gives the state of the bill and both payments, in that
    // order.
    const opened = async (balanceAmount: number) => {
      await save({ txnId, balanceAmount });
      return [txnId, first, second].map(openAndStatus);
    };
    const [paid, unused] = [
      [0, 3],
      [50, 1],
    ];
    // Of 100 linked only 70 is needed, so the newer payment gets 30 back and the older one stays
    // fully used.
    expect(await opened(70)).toEqual([paid, paid, [30, 2]]);
    // Growing does not take the freed 30 again: 70 stays linked and 20 is open.
    expect(await opened(90)).toEqual([[20, 2], paid, [30, 2]]);
    // Now 30 too much is linked. The newer link has only 20 left and goes entirely, and the older
    // one gives the other 10.
    expect(await opened(40)).toEqual([paid, [10, 2], unused]);
    // A bill that turns into a credit of 20 needs no payment, so every link goes.
    expect(await opened(-20)).toEqual([[-20, 3], unused, unused]);
    expect(await ask('TXN_LINKS_GET', txnId)).toMatchObject({ data: { links: [], totalLinked: 0 } });
    expect(await opened(60)).toEqual([[60, 1], unused, unused]);
  });

  it('take a payment to the firm of what it settles, unless that is in several, and a return goes with its invoice', async () => {
    const opening = add('kb_transactions', {
      ...{ txn_type: 5, txn_name_id: ASHA, txn_firm_id: 2, txn_date_created: '2024-05-01' },
      ...{ txn_balance_amount: 50, txn_current_balance: 50 },
    });
    const [bill, other] = [await save(), await save()];
    const [alone, shared, elsewhere] = [await receive(), await receive(), await receive({ firmId: 2 })];
    await link(alone, [opening, 30], [bill, 30]);
    await link(shared, [bill, 20], [other, 20]);
    const credit = await save({ returnOfTxnId: bill }, 'SALE_RETURN_SAVE');
    const refund = (await ask('PAYMENT_MAKE_SAVE', { nameId: ASHA, date: '2024-05-10', amount: 50 })).txnId;
    await link(refund, [credit, 50]);
    // The firm of each follower of a bill, in a fixed order, for the comparisons below.
    const firms = () =>
      [alone, credit, refund, shared, elsewhere].map(
        (txnId) => column('SELECT txn_firm_id FROM kb_transactions WHERE txn_id = ?', txnId)[0],
      );
    // Saving the bill unchanged moves nothing, and the payment in firm 2 stays there because it
    // has no link yet.
    await save({ txnId: bill });
    expect(firms()).toEqual([1, 1, 1, 1, 2]);
    // The link brings this payment into firm 1, where its invoice is.
    await link(elsewhere, [other, 30]);
    expect(firms()).toEqual([1, 1, 1, 1, 1]);
    // The return and its refund follow the bill. The shared payment stays, because its two bills
    // are now in different firms.
    await save({ txnId: bill, firmId: 2 });
    expect(firms()).toEqual([2, 2, 2, 1, 1]);
    // With both bills in firm 2 the shared payment can follow; the next move separates them again,
    // and it stays in 2.
    await save({ txnId: other, firmId: 2 });
    expect(firms()).toEqual([2, 2, 2, 2, 2]);
    await save({ txnId: other, firmId: 1 });
    expect(firms()).toEqual([2, 2, 2, 2, 1]);
    await save({ firmId: 2, links: [{ txnId: await receive(), amount: 100 }] });
    expect(await ask('PAYMENT_RECEIVE_GET_LIST')).toMatchObject([{ firmId: 2 }, {}, {}, {}]);
  });

  it('give what follows a bill into another firm the next number there, if its own is taken', async () => {
    // These three occupy numbers in firm 2: return 4 and payment 1 will clash with what follows
    // the bill there.
    const elsewhere = await save({ firmId: 2, refNumber: '1' });
    await save({ firmId: 2, refNumber: '4', returnOfTxnId: elsewhere }, 'SALE_RETURN_SAVE');
    await receive({ firmId: 2, refNumber: '1' });
    const bill = await save({ refNumber: '5' });
    const credit = await save({ refNumber: '4', returnOfTxnId: bill, balanceAmount: 10 }, 'SALE_RETURN_SAVE');
    const [first, free] = [await receive({ refNumber: '1' }), await receive({ refNumber: 'B/7' })];
    await link(first, [bill, 20]);
    await link(free, [bill, 20]);
    const numbers = () =>
      [credit, first, free].map(
        (txnId) => column('SELECT txn_ref_number_char FROM kb_transactions WHERE txn_id = ?', txnId)[0],
      );
    expect(numbers()).toEqual(['4', '1', 'B/7']);
    await save({ txnId: bill, refNumber: '5', firmId: 2 });
    // Return 4 becomes 5 and payment 1 becomes 2, while B/7 is free and stays. The return may have
    // 5 beside the bill's own 5, so the two kinds are numbered apart.
    expect(numbers()).toEqual(['5', '2', 'B/7']);
    await save({ txnId: bill, refNumber: '5', firmId: 1 });
    // Going back does not restore the old numbers, since 5 and 2 are free in firm 1.
    expect(numbers()).toEqual(['5', '2', 'B/7']);
  });

  it('are not needed for a payment to go to the firm of the last bill of its party', async () => {
    const firmOf = () => ask('PAYMENT_FIRM_GET', ASHA);
    expect(await firmOf()).toBeNull();
    await save({ firmId: 2, date: '2024-05-09' });
    await save({ firmId: 1, date: '2024-05-08' });
    await save({ firmId: 1, nameId: BILAL });
    await receive({ firmId: 1 });
    // The date decides and not the order of saving: the bill of 9 May beats the one of 8 May saved
    // after it. Bilal's bill and Asha's payment do not count.
    expect(await firmOf()).toBe(2);
  });

  it('use the credit on an overpaid bill for the next one and for a refund, until it is corrected', async () => {
    // Cash of 120 on a bill of 100 leaves a balance of -20, a credit that other documents can use.
    const txnId = await save({ cashAmount: 120, balanceAmount: -20 });
    const offered = async (txnType: number) =>
      (await ask('TXN_LINK_CANDIDATES', { txnType, nameId: ASHA })).map((one) => [one.txnId, one.open]);
    // Transaction type 1 is offered the 20, types 2 and 3 are not.
    expect([await offered(1), await offered(2), await offered(3)]).toEqual([[[txnId, 20]], [], []]);
    await expect(save({ links: [{ txnId, amount: 20.01 }] })).rejects.toThrow('Only 20 is open');
    const next = await save({ links: [{ txnId, amount: 15 }] });
    // After 15 was used, 5 of the credit is left for a return, and a payment is offered the 85
    // still owed on the next bill.
    expect([await offered(4), await offered(3)]).toEqual([[[txnId, 5]], [[next, 85]]]);
    const refund = (await ask('PAYMENT_MAKE_SAVE', { nameId: ASHA, date: '2024-05-11', amount: 5 })).txnId;
    await link(refund, [txnId, 5]);
    expect([txnId, next, refund].map(openAndStatus)).toEqual([
      [0, 3],
      [85, 2],
      [0, 3],
    ]);
    // The credit has given 15 to the next bill and 5 to the refund. The adjusted amount shows only
    // the first, the total in the history shows both, and both are negative because credit was
    // given away.
    expect(await ask('SALE_GET_BY_ID', txnId)).toMatchObject({ adjustedAmount: -15 });
    expect(await ask('TXN_LINKS_GET', txnId)).toMatchObject({ data: { cashAtTxn: 120, totalLinked: -20 } });
    // Only 10 of credit remains for 20 in links. The refund is newer and loses its 5 first, then
    // the bill loses 5 of its 15 and has 90 open.
    await save({ txnId, cashAmount: 120, balanceAmount: -10 });
    expect([txnId, next, refund].map(openAndStatus)).toEqual([
      [0, 3],
      [90, 2],
      [5, 1],
    ]);
    // The bill now owes money itself, so it has no credit to give and the other one is open in
    // full.
    await save({ txnId, cashAmount: 120, balanceAmount: 30 });
    expect([txnId, next].map(openAndStatus)).toEqual([
      [30, 2],
      [100, 1],
    ]);
  });

  it('give back no more than a document has room for that an earlier build lowered', async () => {
    const [txnId, payment] = [await save(), await receive()];
    await link(payment, [txnId, 30], [txnId, 15]);
    // Recreates a document whose balance was lowered to 20 while links of 45 stayed on it.
    company().run(
      'UPDATE kb_transactions SET txn_balance_amount = 20, txn_current_balance = 0 WHERE txn_id = ?',
      txnId,
    );
    // The removed link was 30, but the document has room only for 20 less the 15 still linked, so
    // 5 opens. The payment gets its full 30 back on top of 55.
    expect(await ask('TXN_LINKS_UNLINK', { txnId, linkId: 1 })).toEqual({ ok: true, data: { removed: 1 } });
    expect([openAndStatus(txnId), openAndStatus(payment)]).toEqual([
      [5, 2],
      [85, 2],
    ]);
    expect(await ask('TXN_LINKS_UNLINK', { txnId, linkId: 1 })).toMatchObject({ kind: 'NOT_FOUND' });
    await ask('PAYMENT_RECEIVE_DELETE', payment);
    // With the last link gone the whole balance of 20 is open.
    expect(openAndStatus(txnId)).toEqual([20, 1]);
  });

  it('to what the close of a book removed keep its stand-in only while something names it', async () => {
    // A row that stands for a document no longer in the books, keeping its type, date and number
    // for the history of the payments.
    const standIn = add('kb_closed_link_txn_table', {
      closed_link_txn_type: 1,
      closed_link_txn_date: '2023-01-02 00:00:00',
      closed_link_txn_ref_number: 'OLD-1',
    });
    const payments = [await receive(), await receive()] as const;
    for (const txn_links_txn_2_id of payments)
      add('kb_txn_links', { txn_links_txn_2_id, txn_links_amount: 60, txn_links_closed_txn_ref_id: standIn });
    // The links were inserted by SQL, so the open amounts are brought in line by hand: 100 less
    // 60.
    company().run('UPDATE kb_transactions SET txn_current_balance = 40');
    expect(await ask('TXN_LINKS_GET', payments[0])).toMatchObject({
      data: {
        links: [
          {
            closed: true,
            otherTxnId: null,
            otherTotal: null,
            otherTxnType: 1,
            otherRefNumber: 'OLD-1',
            otherDate: '2023-01-02',
          },
        ],
      },
    });
    await ask('PAYMENT_RECEIVE_DELETE', payments[0]);
    expect(column('SELECT closed_link_txn_id FROM kb_closed_link_txn_table')).toEqual([standIn]);
    await ask('TXN_LINKS_UNLINK', { txnId: payments[1] });
    expect(column('SELECT closed_link_txn_id FROM kb_closed_link_txn_table')).toEqual([]);
    expect(openAndStatus(payments[1])).toEqual([100, 1]);
  });
});

describe('the delete', () => {
  it('takes along what hangs on the transaction, but no picture that another one shows', async () => {
    const txnId = await save({ image: 'data:image/png;base64,AAAA' });
    const other = await save();
    // Both sales now show the same picture, so deleting the first must leave it for the second.
    company().run('UPDATE kb_transactions SET txn_image_id = (SELECT max(image_id) FROM kb_images)');
    add('kb_udf_values', { udf_ref_id: txnId, udf_value_field_type: 3 });
    // This value has the same reference number but another field type, and must survive.
    add('kb_udf_values', { udf_ref_id: txnId, udf_value_field_type: 2 });
    // The search entry is stored once under the number and once under its text, and the delete
    // must find both.
    for (const fts_txn_id of [txnId, String(txnId)]) add('kb_fts_vtable', { fts_txn_id });

    expect(await ask('SALE_DELETE', txnId)).toBe(true);
    expect(column('SELECT udf_value_field_type FROM kb_udf_values')).toEqual([2]);
    expect(column('SELECT fts_txn_id FROM kb_fts_vtable')).toEqual([]);
    expect(column('SELECT image_id FROM kb_images')).toHaveLength(1);
    // The delete must also work in a company that has no search table.
    company().db.exec('DROP TABLE kb_fts_vtable');
    // Deleting a sale that is already gone also answers true.
    expect([await ask('SALE_DELETE', other), await ask('SALE_DELETE', other)]).toEqual([true, true]);
    expect(column('SELECT image_id FROM kb_images')).toEqual([]);
  });

  it("takes what paid a walk-in customer's bill along, and no more of a payment", async () => {
    // Only bills of this party take their payments along. Asha's would merely be unlinked.
    const walkIn = { nameId: add('kb_names', { full_name: CASH_SALE_PARTY, name_type: 1 }) };
    const [bill, other] = [await save(walkIn), await save(walkIn)];
    const [small, large] = [await receive({ ...walkIn, amount: 30 }), await receive({ ...walkIn, amount: 200 })];
    await link(small, [bill, 30]);
    // The bill of 100 is paid with 30 and 70, the other with 100, which leaves 30 of the large
    // payment open.
    await link(large, [bill, 70], [other, 100]);
    expect(await ask('SALE_DELETE', bill)).toBe(true);
    // The small payment paid nothing else and goes. The large one shrinks by the 70 it gave to the
    // bill, from 200 to 130, and its open 30 stays.
    expect(await ask('PAYMENT_RECEIVE_GET_LIST')).toMatchObject([{ id: large, amount: 130 }]);
    expect([other, large].map(openAndStatus)).toEqual([
      [0, 3],
      [30, 2],
    ]);
    // The other bill of 100 less the remaining 130.
    expect(column(`SELECT amount FROM kb_names WHERE name_id = ${walkIn.nameId}`)).toEqual([-30]);
  });

  it('changes nothing when the cheque is closed or its last step fails', async () => {
    const [sale, payment] = [await save(), await receive({ paymentTypeId: 2 })];
    await link(payment, [sale, 60]);
    // Marks the cheque of the payment as closed, which alone must stop the delete.
    company().run('UPDATE kb_cheque_status SET cheque_current_status = 1');
    await expect(ask('PAYMENT_RECEIVE_DELETE', payment)).rejects.toThrow(
      ErrorCode.ERROR_TRANSACTION_CANT_DELETE_CLOSE_CHQUE,
    );
    // Makes every update of a party fail, so that the delete breaks off after part of its work.
    company().db.exec("CREATE TRIGGER fails BEFORE UPDATE ON kb_names BEGIN SELECT RAISE(ABORT, 'broken'); END");
    expect(await ask('SALE_DELETE', sale)).toBe(false);
    // Both still show the link of 60, so the steps done before the failure were taken back.
    expect([openAndStatus(sale), openAndStatus(payment)]).toEqual([
      [40, 2],
      [40, 2],
    ]);
  });
});
