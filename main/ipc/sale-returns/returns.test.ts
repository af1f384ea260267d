/*
 * Checks returns against the invoices and bills they belong to: how they settle what is open, how
 * many goods and how much money may go back, and which invoice a bare number means. Each test
 * sends documents through the same channels as the window, then reads the tables, balances or
 * stock to see what was stored. Many tests save, correct and delete the same few documents in
 * turn, so each expectation rests on all the steps before it. A document saved with no lines of
 * its own is one Rice at 100 for Asha.
 */
import { lineOf } from '@main/testing/documents';
import { ask } from '@main/testing/open-company';
import { ASHA, BILAL, OIL, openShopForTests, RICE } from '@main/testing/shop';
import { beforeAll, describe, expect, it } from 'vitest';
import { registerPaymentIpcHandlers } from '../payments';
import { registerTxnFormExtrasHandlers } from '../txn-form-extras';

beforeAll(registerPaymentIpcHandlers);
beforeAll(registerTxnFormExtrasHandlers);
const { company, add, column, save, header, balances, stock } = openShopForTests();

const PENALTY = 203;

/**
 * The amount of such a document is quantity times rate, so rice(4) comes to 400 and rice(6, 101)
 * to 606.
 */
const rice = (quantity: number, rate = 100) => ({ lineItems: [lineOf(RICE, quantity, rate)] });
const saveReturn = (more: Parameters<typeof save>[0]) => save(more, 'SALE_RETURN_SAVE');

// The last column is what stays open on the invoice and then on the return. The invoice of 500 has
// 400 paid. On credit, the return settles the open 100 and keeps 400 of its own. A return of
// another party settles nothing, and one paid back in cash has nothing left to settle with.
it.each([
  ['on credit', { nameId: ASHA }, [0, 400]],
  ['of another party', { nameId: BILAL }, [100, 500]],
  ['paid back at once', { cashAmount: 500 }, [100, 0]],
])('a return of 500 against an invoice with 100 open, %s', async (_, more, open) => {
  const returnOfTxnId = await save({ cashAmount: 400, lineItems: [lineOf(RICE, 5, 100)] });
  const reference = { returnOfTxnId, returnRefNumber: 'INV-1', returnRefDate: '2024-05-01' };
  const txnId = await saveReturn({ ...reference, ...more, lineItems: [lineOf(RICE, 5, 100)] });
  expect(column('SELECT txn_current_balance FROM kb_transactions ORDER BY txn_id')).toEqual(open);
  expect(await header(txnId)).toMatchObject({ txn_return_ref_number: 'INV-1', txn_return_date: '2024-05-01 00:00:00' });
});

// A field that is left out keeps its stored value, while an explicit null clears it. The edit
// sends no number, so INV-1 stays, and the date goes.
it('keeps the part of its reference that an edit leaves out', async () => {
  const txnId = await saveReturn({ returnRefNumber: 'INV-1', returnRefDate: '2024-05-01' });
  await saveReturn({ txnId, returnRefDate: null });
  expect(await header(txnId)).toMatchObject({ txn_return_ref_number: 'INV-1', txn_return_date: null });
});

it('is refused against anything but an invoice of its own side', async () => {
  const [sale, bill] = [await save(), await save({}, 'PURCHASE_SAVE')];
  await expect(saveReturn({ returnOfTxnId: bill })).rejects.toThrow('only be made against a sale invoice.');
  await expect(save({ returnOfTxnId: sale }, 'PURCHASE_RETURN_SAVE')).rejects.toThrow('against a purchase bill.');
  await expect(saveReturn({ returnOfTxnId: 999 })).rejects.toThrow('The original invoice no longer exists.');
  // No document 5 has been stored, so this passes only if naming an original together with an edit
  // is refused for the combination itself.
  await expect(saveReturn({ returnOfTxnId: sale, txnId: 5 })).rejects.toThrow('cannot be combined with editing');
});

it('is not saved without its link', async () => {
  const returnOfTxnId = await save();
  // The trigger fails the insert of the link, which needs the return to be there already. The
  // return must be rolled back with it: only the invoice remains, and Asha still owes its 100.
  company().run("CREATE TRIGGER full AFTER INSERT ON kb_txn_links BEGIN SELECT raise(ABORT, 'disk full'); END");
  await expect(saveReturn({ returnOfTxnId })).rejects.toThrow('disk full');
  expect([column('SELECT txn_id FROM kb_transactions'), balances()]).toEqual([[returnOfTxnId], [100, 0]]);
});

// Every test in this block runs for both sides. The channel names are built from the kind, so SALE
// gives SALE_SAVE, SALE_RETURN_SAVE and SALE_DELETE, and PURCHASE their counterparts.
describe.each([
  ['SALE', 'Only 10 Rice were sold on this invoice, and 11 would have come back.'],
  ['PURCHASE', 'Only 10 Rice were bought on this bill, and 11 would have gone back.'],
] as const)('goods of a %s', (kind, tooMany) => {
  const sendBack = (more: Parameters<typeof save>[0]) => save(more, `${kind}_RETURN_SAVE`);

  // Follows the ten units through each step. With 4 back, 7 more would make 11, but 6 more fit.
  // The invoice then cannot shrink to 9 until the first return is cut from 4 to 3, and deleting
  // that return makes room for 3 new ones.
  it('come back once, in lots and with corrections', async () => {
    const returnOfTxnId = await save(rice(10), `${kind}_SAVE`);
    const first = await sendBack({ returnOfTxnId, ...rice(4) });
    await expect(sendBack({ returnOfTxnId, ...rice(7) })).rejects.toThrow(tooMany);
    await expect(sendBack({ returnOfTxnId, lineItems: [lineOf(OIL, 1, 1)] })).rejects.toThrow(
      /^Oil was not (sold on this invoice|bought on this bill)\.$/,
    );
    await sendBack({ returnOfTxnId, ...rice(6) });
    // The edit does not repeat returnOfTxnId, so the limit has to come from the link that was
    // stored with the return: 5 and 6 would make 11.
    await expect(sendBack({ txnId: first, ...rice(5) })).rejects.toThrow(tooMany);
    await expect(save({ txnId: returnOfTxnId, ...rice(9) }, `${kind}_SAVE`)).rejects.toThrow('Only 9 Rice');
    await sendBack({ txnId: first, ...rice(3) });
    await save({ txnId: returnOfTxnId, ...rice(9) }, `${kind}_SAVE`);
    await ask(`${kind}_RETURN_DELETE`, first);
    await sendBack({ returnOfTxnId, ...rice(3) });
    // Typed by hand, a return is nobody's business but the user's.
    await sendBack(rice(50));
  });

  // The penalty is not on the invoice, so there is no quantity to hold it against and only the
  // invoice's value of 200 limits it. Returns of 30 and 70 leave 100. Another 101 would make 201
  // and is refused, while one Rice at 100 reaches the 200 exactly.
  it('leave room for a penalty that was never on the invoice, up to what it comes to', async () => {
    add('kb_items', { item_id: PENALTY, item_name: 'Late delivery', item_type: 3 });
    const sold = await save({ refNumber: '9', ...rice(2) }, `${kind}_SAVE`);
    const penalty = (amount: number) => ({ lineItems: [lineOf(PENALTY, 1, amount)] });
    // This return only names the invoice by number and the next one is linked by id. Both must
    // draw on the same 200.
    await sendBack({ returnRefNumber: '9', ...penalty(30) });
    await sendBack({ returnOfTxnId: sold, ...penalty(70) });
    expect(await header(sold)).toMatchObject({ txn_current_balance: 100 });
    await expect(sendBack({ returnRefNumber: '9', ...penalty(101) })).rejects.toThrow('comes to 200');
    await sendBack({ returnRefNumber: '9', ...rice(1) });
  });

  // Both kinds of return block the deletion, the one made from the document and the one that only
  // carries its number. The message lists them by their own number, or by their date where they
  // have none, as with the second one here.
  it('keep their document from being deleted while some are returned', async () => {
    const sold = await save({ refNumber: '9', ...rice(2) }, `${kind}_SAVE`);
    const made = await sendBack({ returnOfTxnId: sold, refNumber: '4', ...rice(1) });
    const named = await sendBack({ returnRefNumber: '9', ...rice(1) });
    const note = kind === 'SALE' ? 'Credit Note' : 'Debit Note';
    await expect(ask(`${kind}_DELETE`, sold)).rejects.toThrow(`Delete ${note} 4, ${note} of 10/05/2024 first.`);
    for (const txnId of [made, named]) await ask(`${kind}_RETURN_DELETE`, txnId);
    await ask(`${kind}_DELETE`, sold);
    expect([balances(), stock()]).toEqual([
      [0, 0],
      [0, 0],
    ]);
  });

  // The quantities fit, as 4 and 6 make the ten sold, but the money does not: 400 and 606 come to
  // 1006 against an invoice of 1000.
  it('bring back no more than they cost', async () => {
    const returnOfTxnId = await save(rice(10), `${kind}_SAVE`);
    await sendBack({ returnOfTxnId, ...rice(4) });
    await expect(sendBack({ returnOfTxnId, ...rice(6, 101) })).rejects.toThrow('comes to 1000, and its returns would');
  });

  // Four at 10.35 are 41.40, stored as 41. Two returns of 20.70 together exceed the stored total
  // by 0.40 and must still pass, or the last goods could never go back. A second return at 11
  // would bring the sum to 42.70, which is more than rounding explains.
  it('bring back all of a total that was rounded before the company counted in cents', async () => {
    const returnOfTxnId = await save({ lineItems: [lineOf(RICE, 4, 10.35, { total: 41 })] }, `${kind}_SAVE`);
    await sendBack({ returnOfTxnId, ...rice(2, 10.35) });
    await expect(sendBack({ returnOfTxnId, ...rice(2, 11) })).rejects.toThrow('comes to 41, and its returns would');
    await sendBack({ returnOfTxnId, ...rice(2, 10.35) });
  });

  it.each([
    ['its day', '2024-05-01'],
    ['no day', null],
  ])('a return that only names its invoice, by its number and %s, counts too', async (_, returnRefDate) => {
    const invoice = { date: '2024-05-01', refNumber: 'a7' };
    // Two decoys bear the same number, one a year earlier and one dated after the return. Each has
    // a single Rice, so the refusal that speaks of 10 shows that the right invoice was found, even
    // when no day is given.
    for (const date of ['2023-05-01', '2024-06-01']) await save({ date, refNumber: 'a7' }, `${kind}_SAVE`);
    const returnOfTxnId = await save({ ...invoice, ...rice(10) }, `${kind}_SAVE`);
    // The number is typed in capitals while the invoice has a small letter, so the match must not
    // depend on case.
    const named = { returnRefNumber: 'A7', returnRefDate };
    await expect(sendBack({ ...named, ...rice(11) })).rejects.toThrow(tooMany);
    // Eight typed and, further down, two linked make the full ten. From then on one more is
    // refused, whichever way the return refers to its invoice.
    const typed = await sendBack({ ...named, ...rice(8) });
    expect(await header(returnOfTxnId)).toMatchObject({ txn_current_balance: 200 });
    await expect(sendBack({ txnId: typed, ...rice(11) })).rejects.toThrow(tooMany);
    await expect(sendBack({ returnOfTxnId, ...rice(3) })).rejects.toThrow(tooMany);
    const made = await sendBack({ returnOfTxnId, ...rice(2) });
    await expect(sendBack({ ...named, ...rice(1) })).rejects.toThrow(tooMany);
    // As older builds have stored it.
    company().run('DELETE FROM kb_linked_transactions WHERE txn_destination_id = ?', typed);
    company().run('UPDATE kb_lineitems SET quantity = 9 WHERE lineitem_txn_id = ?', typed);
    company().run('UPDATE kb_transactions SET txn_balance_amount = 900 WHERE txn_id = ?', typed);
    // Now 9 and 2 are stored as returned from an invoice of ten. Saving any of the three documents
    // again with its own quantities must still work, since that does not make the excess any
    // larger.
    await sendBack({ txnId: typed, ...named, ...rice(9) });
    await sendBack({ txnId: made, ...rice(2) });
    await save({ txnId: returnOfTxnId, ...invoice, ...rice(10) }, `${kind}_SAVE`);
  });
});

const FULL = lineOf(RICE, 10, 100);
/**
 * Ten at 100 less 500, so these units cost 50 each and the full-priced ones 100.
 */
const HALF_OFF = lineOf(RICE, 10, 100, { discountPercent: 50, discountAmount: 500, total: 500 });
// The last column is what is left to return on each line of the first bill. The return has to find
// the line with its own price, not simply the first line with that item: when the full-priced line
// comes first, its ten stay and the discounted ten below it are used up.
it.each([
  ['before the others', [[HALF_OFF], [FULL]], [0]],
  ['on one bill with them', [[HALF_OFF, FULL]], [0, 10]],
  ['below them', [[FULL, HALF_OFF]], [10, 0]],
])('what was bought at half the price, %s, goes back and leaves those at what they cost', async (_, bills, left) => {
  const ids: number[] = [];
  for (const lineItems of bills) ids.push(await save({ lineItems }, 'PURCHASE_SAVE'));
  await save({ returnOfTxnId: ids[0], lineItems: [HALF_OFF] }, 'PURCHASE_RETURN_SAVE');
  // Twenty units were bought for 1500 and the half-priced ten went back for 500, which leaves ten
  // at 100. Taking them out at an average of 75 would have left 750.
  expect(column(`SELECT item_stock_value FROM kb_items WHERE item_id = ${RICE}`)).toEqual([1000]);
  const { leftToReturn, lineItems } = await ask('PURCHASE_GET_BY_ID', ids[0]!);
  expect(lineItems.map(({ lineitemId }) => leftToReturn!.lines[lineitemId]!.quantity)).toEqual(left);
});

// Both invoices start with 100 open, and the return settles whichever one its number names at the
// time. Renaming it from 7 to 8 must free the first invoice as well as settle the second.
it('a return whose invoice number is corrected settles that invoice, and no longer the other', async () => {
  const [first, second] = [await save({ refNumber: '7' }), await save({ refNumber: '8' })];
  const open = async () => [await header(first), await header(second)].map((row) => row.txn_current_balance);
  const txnId = await saveReturn({ returnRefNumber: '7' });
  expect(await open()).toEqual([0, 100]);
  await saveReturn({ txnId, returnRefNumber: '7', returnRefDate: null });
  expect(await open()).toEqual([0, 100]);
  await saveReturn({ txnId, returnRefNumber: '8' });
  expect(await open()).toEqual([100, 0]);
  await saveReturn({ returnOfTxnId: first, returnRefNumber: '7' });
  // The first invoice's only Rice has meanwhile gone back on another return, so this one can no
  // longer be renamed to it.
  await expect(saveReturn({ txnId, returnRefNumber: '7' })).rejects.toThrow('Only 1 Rice');
  // An empty number settles nothing, so the second invoice is open again while the first stays
  // settled by the other return. Asha's balance is still 0, because two invoices and two returns
  // of 100 cancel out whether they are linked or not.
  await saveReturn({ txnId, returnRefNumber: '' });
  expect(await open()).toEqual([0, 100]);
  expect(balances()).toEqual([0, 0]);
});

// Renumbering the invoice from 7 to 9 must carry along every return that means it, or the typed
// one would point at nothing. A/7 merely ends in the same digit and stays as it is. The open 100
// is 300 less the two returns that count.
it('a return names its invoice by the number that this gets later, made from it or only naming it', async () => {
  const invoice = await save({ refNumber: '7', ...rice(3) });
  const made = await saveReturn({ returnOfTxnId: invoice, returnRefNumber: '7' });
  const typed = await saveReturn({ returnRefNumber: '7' });
  const other = await saveReturn({ returnRefNumber: 'A/7' });
  await save({ txnId: invoice, refNumber: '9', ...rice(3) });
  const named = await Promise.all([made, typed, other].map(header));
  expect(named.map((row) => row.txn_return_ref_number)).toEqual(['9', '9', 'A/7']);
  expect(await header(invoice)).toMatchObject({ txn_current_balance: 100 });
});

it('a number means the own firm’s invoice, the last with the goods, and another firm’s only where the own has none', async () => {
  const oil = { lineItems: [lineOf(OIL, 1, 100)] };
  // In order: number 5 with Oil and number 5 with Rice in the own firm, number 5 in firm 2, and
  // number 6, which exists only in firm 2. The amounts read by open follow this order.
  const invoices = [
    await save({ refNumber: '5', ...oil }),
    await save({ refNumber: '5' }),
    await save({ refNumber: '5', firmId: 2 }),
    await save({ refNumber: '6', firmId: 2 }),
  ];
  const open = async () =>
    (await Promise.all(invoices.map(header))).map(({ txn_current_balance }) => txn_current_balance);
  // Asks which firm's invoice a typed number would mean. Firm 1 gets its own 5 but firm 2's 6,
  // having none itself, and a number that nobody has gives null.
  const firmOf = (firmId: number, number: string) =>
    ask('TXN_RETURNED_FIRM_GET', { txnType: 21, nameId: ASHA, firmId, number, day: null, date: '2024-06-01' });
  expect([await firmOf(1, '5'), await firmOf(2, '5'), await firmOf(1, '6'), await firmOf(1, '7')]).toEqual([
    1,
    2,
    2,
    null,
  ]);

  // The goods decide between the two invoices numbered 5: the one with Oil is settled although the
  // one with Rice was saved later.
  await saveReturn({ returnRefNumber: '5', ...oil });
  expect(await open()).toEqual([0, 100, 100, 100]);
  await saveReturn({ returnRefNumber: '5', firmId: 2 });
  expect(await open()).toEqual([0, 100, 0, 100]);
  await saveReturn({ returnRefNumber: '6' });
  expect(await open()).toEqual([0, 100, 0, 0]);
});

// With only INV-1 stored, both 1 and inv-1 mean that invoice, so the second return finds its
// single Rice already gone. Once a plain 1 exists, the bare number means that one and INV-1 has to
// be written out.
it('a number without its prefix means an invoice with that very number, or else one behind a prefix', async () => {
  const txnPrefixId = add('kb_prefix', { prefix_firm_id: 1, prefix_txn_type: 1, prefix_value: 'INV-' });
  const prefixed = await save({ refNumber: '1', txnPrefixId });
  const named = await saveReturn({ returnRefNumber: '1' });
  await expect(saveReturn({ returnRefNumber: 'inv-1' })).rejects.toThrow('Only 1 Rice');
  // As older builds have stored it.
  company().run('DELETE FROM kb_linked_transactions');
  // The return that names the invoice still counts without its stored link, because it is found by
  // its number again.
  await expect(saveReturn({ returnOfTxnId: prefixed })).rejects.toThrow('Only 1 Rice');
  await ask('SALE_RETURN_DELETE', named);

  const plain = await save({ refNumber: '1', date: '2024-05-09' });
  await saveReturn({ returnRefNumber: '1' });
  await saveReturn({ returnRefNumber: 'INV-1' });
  expect([await header(plain), await header(prefixed)]).toMatchObject([
    { txn_current_balance: 0 },
    { txn_current_balance: 0 },
  ]);
});

it('the next return starts from what is left of each line', async () => {
  // The lines come to 400, 240 and 50, and with the charge of 30 to 720, of which 500 is paid.
  // That is why 220 is given as the balance further down.
  const invoice = {
    cashAmount: 500,
    lineItems: [lineOf(RICE, 4, 100), lineOf(RICE, 3, 80, { freeQuantity: 2 }), lineOf(OIL, 1, 50)],
  };
  const returnOfTxnId = await save({ ...invoice, ac1Amount: 30, balanceAmount: 220 });
  // Nothing has been returned yet, so the answer carries no leftToReturn at all instead of one
  // with full quantities.
  expect((await ask('SALE_GET_BY_ID', returnOfTxnId)).leftToReturn).toBeUndefined();
  await saveReturn({
    returnOfTxnId,
    cashAmount: 100,
    ac1Amount: 10,
    lineItems: [lineOf(RICE, 2, 80), lineOf(OIL, 1, 50)],
  });
  // The first return took 2 from the line at 80, whose price it matches, leaving 4 and 1. No line
  // has the price 70, so these five are spread over both and use them up. The 2 free units were
  // never sent back and remain.
  await saveReturn({ returnOfTxnId, lineItems: [lineOf(RICE, 5, 70)] });
  const { leftToReturn, lineItems } = await ask('SALE_GET_BY_ID', returnOfTxnId);
  expect(lineItems.map(({ lineitemId }) => leftToReturn!.lines[lineitemId])).toEqual([
    { quantity: 0, freeQuantity: 0 },
    { quantity: 0, freeQuantity: 2 },
    { quantity: 0, freeQuantity: 0 },
  ]);
  // The total is 720 less returns of 210 and 350. Paid is 500 less the 100 given back, and the
  // first charge 30 less 10.
  expect(leftToReturn).toMatchObject({ total: 160, paid: 400, charges: [20, 0, 0] });
});

const open = () => column('SELECT txn_current_balance FROM kb_transactions ORDER BY txn_id');
const linked = () => column('SELECT txn_links_amount FROM kb_txn_links');

// What is called payment here is a purchase of 800, linked in full to a sale of 1000. Cutting the
// sale to 100 cuts the link to 100 and frees 700. Raising it again does not restore the link, so
// 900 of the sale stay open.
it('a document that is corrected to less frees what was linked to it, and one to more leaves the growth open', async () => {
  const payment = await save(rice(8), 'PURCHASE_SAVE');
  const txnId = await save({ ...rice(10), links: [{ txnId: payment, amount: 800 }] });
  await save({ txnId, ...rice(1) });
  expect(open()).toEqual([700, 0]);
  await save({ txnId, ...rice(10) });
  expect(open()).toEqual([700, 900]);
});

// Each result lists the invoice's open amount, the return's, and the amount linked between them.
// Unlike a link the user chose, this one also grows again: it is always the smaller of what the
// invoice has unpaid and what the return is worth. With 600 unpaid, a return of 800 links 600 and
// keeps 200.
it('a return and its invoice that are corrected settle each other as if they had been right at once', async () => {
  const invoice = await save({ cashAmount: 400, ...rice(10) });
  const txnId = await saveReturn({ returnOfTxnId: invoice, ...rice(2) });
  const after = async (correction: Promise<number>) => {
    await correction;
    return [...open(), ...linked()];
  };
  expect(await after(saveReturn({ txnId, ...rice(5) }))).toEqual([100, 0, 500]);
  expect(await after(saveReturn({ txnId, ...rice(5, 80) }))).toEqual([200, 0, 400]);
  expect(await after(saveReturn({ txnId, ...rice(8) }))).toEqual([0, 200, 600]);
  expect(await after(save({ txnId: invoice, cashAmount: 900, ...rice(10) }))).toEqual([0, 700, 100]);
  expect(await after(save({ txnId: invoice, ...rice(10) }))).toEqual([200, 0, 800]);
  expect(await after(saveReturn({ txnId, ...rice(1) }))).toEqual([900, 0, 100]);
});

// The purchase has already settled the invoice, so the return stays open at first. Deleting the
// purchase frees the invoice, and the return takes its place without being saved again.
it('a return settles what a deleted document had settled, and nothing once the user has unlinked it', async () => {
  const invoice = await save();
  const slip = await save({ links: [{ txnId: invoice, amount: 100 }] }, 'PURCHASE_SAVE');
  const txnId = await saveReturn({ returnOfTxnId: invoice });
  expect(open()).toEqual([0, 0, 100]);
  await ask('PURCHASE_DELETE', slip);
  expect(open()).toEqual([0, 0]);
  // Unlinking is the user's decision and has to last: saving either document afterwards must not
  // join them again, so both stay open with 100.
  await ask('TXN_LINKS_UNLINK', { txnId });
  await saveReturn({ txnId });
  await save({ txnId: invoice });
  expect(open()).toEqual([100, 100]);
});
