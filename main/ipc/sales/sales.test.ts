/*
 * Checks saving, editing, listing and numbering of documents, mostly through the sale channels.
 * Tests send a document as the window would and compare the stored header with the party balances
 * and the stock it should have moved. Where a state cannot easily be reached that way, rows are
 * written straight into the tables. Several tests make a step fail on purpose, with a trigger or a
 * mock, to see that nothing is left half done or that a fallback answers.
 */
import { setDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { PrefixRepository } from '@main/repositories/prefixes/prefixes';
import { documentOf, lineOf } from '@main/testing/documents';
import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, BILAL, OIL, openShopForTests, RICE } from '@main/testing/shop';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { describe, expect, it, vi } from 'vitest';

const { company, add, column, set, save, header, balances, stock } = openShopForTests();

/**
 * Writes the row directly, with its whole amount open. No balance of the party moves with it.
 */
const addPayment = (amount: number) =>
  add('kb_transactions', { txn_type: 3, txn_name_id: ASHA, txn_cash_amount: amount, txn_current_balance: amount });
/**
 * The prefix is for firm 1 and type 1 unless the test says otherwise.
 */
const addPrefix = (prefix_value: string, more = {}) =>
  add('kb_prefix', { prefix_firm_id: 1, prefix_txn_type: 1, prefix_value, ...more });

describe('a new document', () => {
  // The document is worth 100 in each case, and the columns are paid, open and status: 1 with
  // nothing paid, 2 with a part and 3 with all of it. Only the open part reaches Asha's balance.
  it.each([
    [100, 0, 3],
    [0, 100, 1],
    [40, 60, 2],
  ])('of which %d is paid leaves %d open', async (cashAmount, open, status) => {
    const stored = await header(await save({ cashAmount }));
    expect(stored).toMatchObject({ txn_current_balance: open, txn_payment_status: status, txn_status: 1 });
    expect(balances()).toEqual([open, 0]);
  });

  // After the channel and the type that is sent come the type that is stored, Asha's balance and
  // the stock of Rice. The return and purchase channels set their own type even when 1 is sent,
  // while SALE_SAVE accepts 24 and 30. Those two move neither balance nor stock, and are stored
  // with status 2.
  it.each([
    ['SALE_SAVE', undefined, 1, 100, -1],
    ['PURCHASE_SAVE', 1, 2, -100, 1],
    ['SALE_RETURN_SAVE', 1, 21, -100, 1],
    ['PURCHASE_RETURN_SAVE', 1, 23, 100, -1],
    ['SALE_SAVE', 24, 24, 0, 0],
    ['SALE_SAVE', 30, 30, 0, 0],
  ] as const)('by %s, sent as %s, is of type %d and moves balance and stock', async (channel, txnType, ...expected) => {
    const stored = await header(await save({ txnType }, channel));
    expect([stored.txn_type, balances()[0], stock()[0]]).toEqual(expected);
    expect(stored.txn_status).toBe(balances()[0] === 0 ? 2 : 1);
  });

  it('reads back as it was sent, 0 standing for none', async () => {
    const line = lineOf(RICE, 2, 50, {
      ...{ taxId: 0, taxAmount: 9, discountPercent: 10, discountAmount: 11, freeQuantity: 1, additionalCess: 3 },
      ...{ unitId: 2, unitMappingId: 0, description: 'Long grain', count: 4, itcApplicable: 1, mrp: 60, size: 'XL' },
      ...{ batchNumber: 'B1', modelNumber: 'M1', expiryDate: '2025-01-31T10:00', mfgDate: null },
    });
    // This is local midnight of 11 May written in UTC, which can read as the day before. The
    // stored date must still be the 11th. An id of 0 for the firm or the payment type stands for
    // none and ends up as the default, 1.
    const txnId = await save({
      ...{ date: new Date(2024, 4, 11).toISOString(), refNumber: '17', firmId: 0, paymentTypeId: 0, txnTime: 60 },
      ...{ taxInclusive: 1, reverseCharge: 5, ac1Amount: 7, ac2Amount: -7, ac3Amount: 'x', poDate: '2024-05-01' },
      lineItems: [line, lineOf(RICE, 1, 5, { unitId: 3 })],
    });
    const detail = await ask('SALE_GET_BY_ID', txnId);
    // Values that make no sense are stored as 0, not refused: a reverse charge of 5, a negative
    // charge and a charge that is the text x.
    expect(detail.header).toMatchObject({
      ...{ txn_date: '2024-05-11 00:00:00', txn_due_date: '2024-05-11 00:00:00', txn_po_date: '2024-05-01 00:00:00' },
      ...{ txn_ref_number_char: '17', txn_firm_id: 1, txn_payment_type_id: 1, txn_time: 60, prefix_value: null },
      ...{ txn_tax_inclusive: 1, txn_reverse_charge: 0, txn_ac1_amount: 7, txn_ac2_amount: 0, txn_ac3_amount: 0 },
      txn_payment_term_id: column('SELECT payment_term_id FROM kb_payment_terms WHERE is_default = 1')[0],
    });
    expect(detail.lineItems[0]).toMatchObject({
      ...{ quantity: 2, priceperunit: 50, totalAmount: 100, lineitemTaxId: null, lineitemTaxAmount: 9 },
      ...{ lineitemDiscountPercent: 10, lineitemDiscountAmount: 11, lineitemFreeQuantity: 1, lineitemCount: 4 },
      ...{ lineitemAdditionalCess: 3, lineitemUnitId: 2, lineitemUnitMappingId: null, lineitemItcApplicable: 1 },
      ...{ lineitemDescription: 'Long grain', lineitemMrp: 60, lineitemSize: 'XL', lineitemBatchNumber: 'B1' },
      ...{ lineitemSerialNumber: 'M1', lineitemExpiryDate: '2025-01-31 00:00:00', lineitemManufacturingDate: null },
    });
    // The second line uses unit 3, but the item's base unit is 2, the unit of the first line.
    expect(column('SELECT base_unit_id FROM kb_items WHERE item_id = ?', RICE)).toEqual([2]);
    // Two sold and one free leave the batch at -3. The line without a batch adds no row here.
    expect(column('SELECT ist_current_quantity FROM kb_item_stock_tracking')).toEqual([-3]);
  });

  // The typed name is matched without regard to case or surrounding blanks, so it does not make a
  // second Asha. A name that nobody has creates a party, which then owes the amount of the sale.
  it('takes a typed name for the party that has it, or makes one', async () => {
    const typed = (newPartyName: string) =>
      ask('SALE_SAVE', documentOf(undefined, [lineOf(RICE, 1, 100)], { newPartyName }));
    expect((await typed(' ASHA ')).nameId).toBe(ASHA);
    const { nameId } = await typed('Chand');
    expect(column('SELECT full_name || amount FROM kb_names WHERE name_id = ?', nameId)).toEqual(['Chand100.0']);
  });

  it('leaves nothing behind, not even its typed party, when its last step fails', async () => {
    // The party's amount is updated late in the save, so everything else has been written by the
    // time this trigger fails it. It is created before the snapshot, as it would otherwise count
    // as a difference itself.
    company().run("CREATE TRIGGER full AFTER UPDATE OF amount ON kb_names BEGIN SELECT raise(ABORT, 'disk full'); END");
    const before = company().db.serialize();
    const lineItems = [lineOf(RICE, 1, 100, { batchNumber: 'B1', serials: ['S1'] })];
    // Chosen to touch as many tables as possible: a new party, a cheque, a batch and a serial
    // number all have to be rolled back, down to an identical database file.
    const sale = { nameId: undefined, newPartyName: 'Chand', paymentTypeId: 2, cashAmount: 10, taxInclusive: 1 };
    await expect(save({ ...sale, lineItems })).rejects.toThrow('disk full');
    expect(company().db.serialize().equals(before)).toBe(true);
  });
});

describe('an edit', () => {
  it('moves balances, stock, batches and the cheque from what was to what is', async () => {
    set(Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER);
    const txnId = await save({
      paymentTypeId: 2,
      cashAmount: 10,
      lineItems: [lineOf(RICE, 2, 50, { batchNumber: 'A' })],
    });
    expect(column('SELECT cheque_txn_id FROM kb_cheque_status')).toEqual([txnId]);
    // The edit changes type, party, item and batch at once. Asha's 90 and the 2 Rice have to be
    // taken back before Bilal's 30 and the 3 Oil are booked. No cash is paid by cheque any more,
    // so the cheque goes too.
    await save({ txnId, txnType: 27, nameId: BILAL, lineItems: [lineOf(OIL, 3, 10, { batchNumber: 'B' })] });
    expect([balances(), stock()]).toEqual([
      [0, 30],
      [0, -3],
    ]);
    expect(column('SELECT ist_batch_number FROM kb_item_stock_tracking')).toEqual(['B']);
    expect(column('SELECT cheque_txn_id FROM kb_cheque_status')).toEqual([]);

    // Deleting takes back what the edit booked, not what the document was first saved with, so all
    // four figures return to 0.
    expect(await ask('SALE_DELETE', txnId)).toBe(true);
    expect([...balances(), ...stock()]).toEqual([0, 0, 0, 0]);
  });

  // A field left out is kept, but what counts as empty differs by field. 0 clears the prefix and
  // the payment term, and null turns the display name into an empty text. The firm and the
  // discount have no cleared state here, so null leaves them as they were.
  it('keeps what is left out and clears what is sent empty', async () => {
    const txnPrefixId = addPrefix('INV-');
    const txnId = await save({ txnPrefixId, firmId: 2, discountPercent: 5, displayName: 'A & Co', paymentTermId: 2 });
    await save({ txnId });
    expect(await header(txnId)).toMatchObject({
      ...{ prefix_value: 'INV-', txn_firm_id: 2, txn_discount_percent: 5 },
      ...{ txn_display_name: 'A & Co', txn_payment_term_id: 2 },
    });
    await save({ txnId, txnPrefixId: 0, firmId: null, discountPercent: null, displayName: null, paymentTermId: 0 });
    expect(await header(txnId)).toMatchObject({
      ...{ txn_prefix_id: null, txn_firm_id: 2, txn_discount_percent: 5 },
      ...{ txn_display_name: '', txn_payment_term_id: null },
    });
  });

  // Of 100, the linked payment covers 30, and saving again must not forget it: 70 stay open. When
  // the balance is cut to 20, less than what is linked, the open amount stops at 0 instead of
  // going to -10.
  it('counts what is linked, and keeps a linked document with its party', async () => {
    const txnId = await save({ links: [{ txnId: addPayment(30), amount: 30 }] });
    await save({ txnId });
    expect(await header(txnId)).toMatchObject({ txn_current_balance: 70, txn_payment_status: 2 });
    expect(await ask('SALE_GET_LIST')).toMatchObject([{ balanceAmount: 100, currentBalance: 70 }]);
    await save({ txnId, balanceAmount: 20 });
    expect(await header(txnId)).toMatchObject({ txn_current_balance: 0, txn_payment_status: 3 });
    // The linked payment belongs to Asha, so the document cannot move to Bilal while the link
    // stands.
    await expect(save({ txnId, nameId: BILAL })).rejects.toThrow('cannot be changed');
  });

  // A payment's id is answered as not found, because this channel does not edit documents of that
  // type. The prefix belongs to type 27 and cannot serve a sale. A cheque with status 1 is closed,
  // and the document it came from is then locked.
  it('is refused for a payment, behind a closed cheque, and with the prefix of another type', async () => {
    const paymentId = addPayment(30);
    await expect(save({ txnId: paymentId })).rejects.toThrow(`Transaction ${paymentId} not found`);
    const txnId = await save({ paymentTypeId: 2, cashAmount: 100 });
    await expect(save({ txnId, txnPrefixId: addPrefix('E', { prefix_txn_type: 27 }) })).rejects.toThrow('another');
    company().run('UPDATE kb_cheque_status SET cheque_current_status = 1');
    await expect(save({ txnId })).rejects.toThrow(ErrorCode.ERROR_TRANSACTION_CANT_EDIT_CLOSE_CHQUE);
  });
});

describe('lists and reads', () => {
  // The sale of the 11th leads although it was saved first. The other two share a day, so the
  // later one comes before the earlier. A blank number is shown as empty for a sale, while the
  // purchase keeps its number exactly as typed.
  it('show the newest first, sales with their prefix and purchases without', async () => {
    const txnPrefixId = addPrefix('INV-');
    await save({ txnPrefixId, refNumber: '17', date: '2024-05-11', cashAmount: 40, paymentTypeId: 2 });
    const onLostAccount = await save({ txnPrefixId, refNumber: ' ' });
    // Points to a payment type that does not exist. The sale must stay in the list, shown as Cash,
    // instead of dropping out.
    company().run('UPDATE kb_transactions SET txn_payment_type_id = 99 WHERE txn_id = ?', onLostAccount);
    await save({ refNumber: '18', nameId: BILAL });
    await save({ refNumber: ' 9' }, 'PURCHASE_SAVE');
    expect(await ask('SALE_GET_LIST')).toMatchObject([
      { refNumber: 'INV-17', partyName: 'Asha', totalAmount: 100, paymentStatus: 2, paymentType: 'Cheque' },
      { refNumber: '18', partyName: 'Bilal' },
      { refNumber: '', paymentType: 'Cash' },
    ]);
    expect(await ask('PURCHASE_GET_LIST')).toMatchObject([{ refNumber: ' 9' }]);
    const day = { fromDate: '2024-05-11', toDate: '2024-05-11' };
    expect(await ask('SALE_GET_LIST', day)).toMatchObject([{ refNumber: 'INV-17' }]);
  });

  it('show a salesman his own documents alone, whichever request he uses', async () => {
    // Saved before the salesman signs in, so none of these is his.
    const others = [
      await save(),
      await save({ txnType: 24 }),
      await save({ txnType: 27 }),
      await save({}, 'PURCHASE_SAVE'),
    ];
    signInAs(company(), SALESMAN_ROLE_ID);
    const [sale, order] = [await save(), await save({ txnType: 24 })];
    expect(await ask('SALE_GET_LIST')).toMatchObject([{ id: sale }]);
    expect(await ask('ORDERS_GET_LIST')).toMatchObject([{ id: order }]);
    expect(await header(sale)).toMatchObject({ txn_id: sale });
    // A document of someone else and an id that does not exist get the same empty answer. The
    // request is one meant for returns, which shows that the limit does not depend on the channel.
    for (const txnId of [...others, 999])
      expect(await ask('SALE_RETURN_GET_BY_ID', txnId)).toEqual({ header: null, lineItems: [], extras: null });
    await expect(ask('CONVERT_ESTIMATE_TO_INVOICE', others[2]!)).rejects.toThrow('Transaction not found');
  });

  it('name the members of tax groups only', async () => {
    const codes = await ask('TAX_CODES_GET_LIST');
    expect(codes.find(({ name }) => name === 'GST@18%')?.members).toHaveLength(2);
    expect(codes.find(({ name }) => name === 'IGST@18%')).not.toHaveProperty('members');
  });

  // The list raises, but the tax codes and the next number answer with their fallbacks, an empty
  // list and '1', so that a form can still open.
  it('fail without a company, but for the two that never do', async () => {
    setDataSource(undefined);
    await expect(ask('SALE_GET_LIST')).rejects.toThrow('Database not initialized');
    expect([await ask('TAX_CODES_GET_LIST'), await ask('GET_NEXT_REF_NUMBER', 1)]).toEqual([[], '1']);
  });
});

describe('the next number', () => {
  const number = (txn_ref_number_char: string, more = {}) =>
    add('kb_transactions', { txn_type: 1, txn_firm_id: 1, txn_ref_number_char, ...more });

  // Bare numbers win over those with letters, so 41 leads to 42 despite INV-0099, and 2024/7
  // counts as 2024. Without bare numbers the text in front and the width are kept, as INV-0099
  // becomes INV-0100. The last case has too many digits for a JavaScript number to hold exactly,
  // so it must not be counted up as one.
  it.each([
    [[], '1'],
    [['41', '9', 'INV-0099'], '42'],
    [['2024/7', '15'], '2025'],
    [['INV-9', 'INV-0099', ''], 'INV-0100'],
    [['A9'], 'A10'],
    [['00'], '01'],
    [['ABC'], 'ABC-1'],
    [['X99999999999999999999'], 'X100000000000000000000'],
  ])('after %j is %s', async (numbers, next) => {
    for (const each of numbers) number(each);
    expect(await ask('GET_NEXT_REF_NUMBER', 1)).toBe(next);
  });

  // A prefix that cannot be read is logged and treated as none, so the number continues the series
  // without prefix, from 20 to 21.
  it('is proposed without the default prefix when that cannot be read', async () => {
    const logged = vi.spyOn(logger, 'error').mockImplementationOnce(() => {});
    vi.spyOn(PrefixRepository, 'getDefaultPrefixId').mockImplementationOnce(() => {
      throw new Error('damaged');
    });
    number('20');
    expect(await ask('GET_NEXT_REF_NUMBER', 1)).toBe('21');
    expect(logged).toHaveBeenCalledWith(expect.stringMatching(/^Error reading the default prefix: .*damaged/));
  });

  // A prefix of null means the default one, whose series stands at 5, while 0 means no prefix and
  // continues from 20. Firm 2 has no numbers of its own, and the 7 stored without a firm counts
  // for it. Type 2 has no prefixes, so its 30 counts even though 0 is asked for.
  it('continues the series of its firm and, where the type has them, its prefix', async () => {
    const txn_prefix_id = addPrefix('A', { prefix_is_default: 1 });
    number('5', { txn_prefix_id });
    number('20');
    number('7', { txn_firm_id: null });
    number('30', { txn_type: 2, txn_prefix_id });
    const next = (...series: [number, number?, (number | null)?]) => ask('GET_NEXT_REF_NUMBER', ...series);
    expect(await Promise.all([next(1, 0, null), next(1, 1, 0), next(1, 2), next(2, 1, 0)])).toEqual([
      '6',
      '21',
      '8',
      '31',
    ]);
  });

  // The columns are the document's own number, its other fields, the firm it comes into and the
  // number it should show. In firm 2, 7 and 9 are taken without a prefix, so 7 becomes 10. Behind
  // the prefix A only 7 is taken, so it becomes 8. A supplier's number is not the shop's to change
  // and stays, even when taken.
  it.each([
    ['a number that is free there', 'RY/41', {}, 2, 'RY/41'],
    ['a number that is taken there', '7', {}, 2, '10'],
    ['a number that its own firm has twice', '7', {}, 1, '7'],
    ['a number of a prefix that reads the same there', '7', { txn_prefix_id: 1 }, 2, '8'],
    ["a supplier's number", '7', { txn_type: 2 }, 2, '7'],
  ])('of a stored document that comes into a firm: %s', async (_, own, more, firmId, shown) => {
    const there = addPrefix('A', { prefix_id: 2, prefix_firm_id: 2 });
    // Both firms have a prefix that reads A, under different ids. The document's prefix must
    // therefore be compared by its text to find the series it joins in firm 2.
    addPrefix('A', { prefix_id: 1 });
    number('7');
    for (const each of ['7', '9']) number(each, { txn_firm_id: 2 });
    number('7', { txn_firm_id: 2, txn_prefix_id: there });
    number('7', { txn_firm_id: 2, txn_type: 2 });
    const txnId = number(own, more);
    expect(await ask('GET_NEXT_REF_NUMBER', 1, firmId, 0, txnId)).toBe(shown);
  });
});

it.each([null, 'data:image/png;base64,QUJD'])(
  'a picture that two documents share stays with the other one',
  async (image) => {
    const [one, other] = [await save({ image: 'data:image/jpeg;base64,AAAA' }), await save()];
    // Makes both documents point to the same stored picture, so replacing or removing it for one
    // must not touch the row the other still uses.
    company().run('UPDATE kb_transactions SET txn_image_id = (SELECT max(image_id) FROM kb_images)');
    await save({ txnId: one, image });
    const pictureOf = async (txnId: number) => (await ask('SALE_GET_BY_ID', txnId)).extras?.image;
    // With null the picture is gone. The new one comes back with the same data but labelled as
    // jpeg, although it was sent as png.
    expect(await pictureOf(one)).toBe(image && 'data:image/jpeg;base64,QUJD');
    expect(await pictureOf(other)).toBe('data:image/jpeg;base64,AAAA');
  },
);

// Only the second charge has an amount on the document, so only its name is sent along, under its
// id 2.
it("gives a salesman the shop's names for the charges on his document, and no others", async () => {
  company().db.exec("UPDATE kb_extra_charges SET extra_charges_name = 'Freight' WHERE extra_charges_id = 2");
  signInAs(company(), SALESMAN_ROLE_ID);
  const { chargeNames } = await ask('SALE_GET_BY_ID', await save({ ac2Amount: 7 }));
  expect(chargeNames).toEqual({ 2: 'Freight' });
});
