/*
 * Runs the rules of the transaction form on plain objects, with nothing rendered. A draft comes
 * from `newDraft`, either blank or through `opened`, which also lets a stored document arrive in
 * it; a step then answers a patch that `after` merges. The later tests hand such drafts, or bare
 * lines, to the rules for saving, stock and payments. The fixtures at the top are shared between
 * tests, so a step that changed its input in place would spoil other cases.
 */
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { EMPTY_UNIT_CATALOG } from '@renderer/foundation/transactions/line-units';
import { ADD_PARTY_ROW, toPartyOption } from '@renderer/parties/party-options';
import type { StoredLine, TxnHeaderRow } from '@shared/ipc/operations/documents';
import { istKey, trackingConfig } from '@shared/items/tracking';
import { overdueDays } from '@shared/transactions/overdue';
import { expect, test } from 'vitest';
import { footerTotals } from '../amounts/footer-state';
import type { TxnLineRow } from '../amounts/line-row';
import { txnTransactionSettings } from '../kinds/field-settings';
import { linesSavePayload } from '../record/line-payload';
import { secondsOfTime, timeOfSeconds } from '../record/times';
import {
  beginDay,
  changeDates,
  changeFooter,
  changeHeader,
  chooseDueDate,
  type DraftStep,
  newDraft,
  pickParty,
  type TxnDraft,
  type TxnStart,
  takeDefaultTerm,
} from './draft';
import { type Arrival, startRefusal, withArrival } from './loaded-draft';
import { lowStockCheck } from './low-stock';
import { invoiceLinkAmount, invoicePaymentRefusal } from './payment-prefill';
import { isPaidInFull, linkedAmount, linkLimit, previewAddress, previousBalanceOf, saveRefusal } from './save-rules';

const ASHA = toPartyOption({ id: 5, name: 'Asha', address: '1 Mall Road' });
const BILAL = toPartyOption({ id: 6, name: 'Bilal' });
const PAYMENT = {
  txnId: 1,
  txnType: 3,
  firmId: 1,
  date: '2024-01-11',
  refNumber: '4',
  total: 60,
  open: 60,
  amount: 60,
};
/**
 * Settings whose key contains BILLTOBILL or PAYMENTTERM answer '1' and others are unset. The
 * visible fields in the saving test are derived from this reader too.
 */
const read = (key: string) => (/BILLTOBILL|PAYMENTTERM/.test(key) ? '1' : undefined);
/**
 * The day is fixed, so that expected dates do not depend on the clock. `more` replaces whole
 * fields: a case that changes one header value has to spread the blank header itself.
 */
const blank = (more: Partial<TxnDraft> = {}) => ({
  ...newDraft(1, { mode: 'blank' }, read, { day: '2024-03-01' }),
  ...more,
});
/**
 * Merges the step's patch into a new object and leaves the given draft as it was, which lets a
 * test branch several ways from one draft.
 */
const after = (draft: TxnDraft, step: DraftStep) => ({ ...draft, ...step(draft) });

/**
 * 500 was received and 100 stayed open, of which 70 is still open now; the other 30 has been
 * settled through links. The tests on balances, links and returns count on these three numbers.
 */
const stored = (more: Partial<TxnHeaderRow> = {}) =>
  ({
    txn_id: 7,
    txn_type: 1,
    txn_name_id: ASHA.id,
    txn_date: '2024-01-10 00:00:00',
    txn_ref_number_char: '12',
    prefix_value: 'INV',
    txn_cash_amount: 500,
    txn_balance_amount: 100,
    txn_current_balance: 70,
    txn_payment_type_id: 3,
    txn_payment_reference: 'UTR1',
    txn_description: 'Urgent',
    txn_po_ref_number: 'PO9',
    txn_reverse_charge: 1,
    ...more,
  }) as TxnHeaderRow;

/**
 * Asks for a cash sale on purpose: `newDraft` heeds that for a blank start only, so a stored
 * document must come out on credit. `more` can replace the lists, the reader or the whole detail.
 */
function opened(txnType: number, mode: TxnStart['mode'], header: TxnHeaderRow, more: Partial<Arrival> = {}) {
  const lists = { parties: [ASHA], items: [], taxCodes: [], unitCatalog: EMPTY_UNIT_CATALOG, read };
  const detail = { header, lineItems: [], extras: null };
  const draft = newDraft(txnType, { mode, txnId: 7 }, read, { cashSale: true });
  return after(draft, (draft) => withArrival(draft, header, { ...lists, detail, ...more }));
}

// The columns are the mode, the type of the form, the type of the stored document, the amount
// received and the header fields. Only the edit keeps the 500 received and the PO number; a return
// starts with payment type 1 and builds its reference from prefix and number, 'INV' and '12'
// giving 'INV12'.
test.each([
  ['edit', 1, 1, '500', { paymentTypeId: 3, description: 'Urgent', poNumber: 'PO9', date: '2024-01-10' }],
  ['duplicate', 1, 1, '', { paymentTypeId: 1, paymentReference: '', description: '', poNumber: '' }],
  ['convert', 1, 24, '', { paymentTypeId: 3, paymentReference: 'UTR1', description: 'Urgent', poNumber: '' }],
  [
    'return',
    23,
    2,
    '',
    { paymentTypeId: 1, returnRefNumber: 'INV12', returnRefDate: '2024-01-10', reverseCharge: true },
  ],
] as const)('what %s takes from a stored document, always on credit', (mode, txnType, txn_type, received, header) => {
  expect(opened(txnType, mode, stored({ txn_type }))).toMatchObject({
    party: ASHA,
    cashSale: false,
    footer: { received },
    header,
  });
});

// What is still owed now is taken off the 500 of returned goods: 500 - 70 = 430. The 70 is the
// current balance; the 100 that was open when the invoice was stored does not count.
test.each([
  ['a paid invoice', { txn_balance_amount: 0, txn_current_balance: 0 }, 500],
  ['one of which a part is owed', {}, 430],
])('a return of %s proposes the money that is left once that is settled', (_, header, cashAmount) => {
  const { footer } = opened(21, 'return', stored(header), { read: () => undefined });
  expect(footerTotals([{ total: 500 }], footer)).toMatchObject({ cashAmount });
});

// An edit and a return keep the pack size the line was stored with, 120 / 10 = 12 boxes, while a
// copy and a conversion take the item's present one, 120 / 12 = 10 boxes.
test.each([
  ['edit', 1, 1, 12],
  ['return', 21, 1, 12],
  ['duplicate', 1, 1, 10],
  ['convert', 1, 24, 10],
] as const)(
  '120 pieces that were stored in boxes of ten: what starts as %s of type %d from type %d counts %j boxes',
  (...start) => {
    const [mode, txnType, txn_type, quantity] = start;
    const [box, piece] = [1, 2];
    const pack = (id: number, conversionRate: number) => ({
      id,
      baseUnitId: box,
      secondaryUnitId: piece,
      conversionRate,
    });
    // Mapping 9 is the one on the stored line, mapping 10 the one the item has now. Both join the
    // same two units, so only the mapping id tells which rate applies.
    const unitCatalog = { units: [], mappings: [pack(9, 10), pack(10, 12)] };
    const pens = { id: 5, itemName: 'Pens', salePrice: 0, baseUnitId: box, secondaryUnitId: piece, unitMappingId: 10 };
    const line = { itemId: 5, quantity: 12, priceperunit: 80, lineitemUnitId: piece, lineitemUnitMappingId: 9 };
    const header = stored({ txn_type });
    const detail = { header, lineItems: [line as StoredLine], extras: null };
    const { rows } = opened(txnType, mode, header, { items: [pens], unitCatalog, detail });
    // The form shows the pieces the line was entered in: 12 boxes times 10 is 120, and 80 a box
    // divided by 10 is 8 a piece.
    expect(rows[0]).toMatchObject({ quantity: 120, rate: 8 });
    // Whatever the number of boxes, the line stays worth 960: 12 boxes at 80, or 10 at 96.
    expect(linesSavePayload(rows, false)).toMatchObject([{ quantity, rate: 960 / quantity }]);
  },
);

/**
 * The small letters and the trailing space are deliberate, as the name must be recognised despite
 * them. The id stays Asha's, since the stored header refers to it.
 */
const WALK_IN = { ...ASHA, name: 'cash sale ' };

// What is new counts as paid in full although its source has 100 open. An edit goes by its stored
// amounts: a balance of 0 is full, nothing received is not, and type 24 is not even at a balance
// of 0.
test.each([
  ['duplicate', 1, 1, {}, true],
  ['convert', 1, 27, {}, true],
  ['return', 21, 1, {}, true],
  ['edit', 1, 1, { txn_balance_amount: 0 }, true],
  ['edit', 21, 21, { txn_balance_amount: 0 }, true],
  // Somebody has let him go without paying.
  ['edit', 1, 1, { txn_cash_amount: 0 }, false],
  ['edit', 24, 24, { txn_balance_amount: 0 }, false],
] as const)('a walk-in pays all of what starts as %s of type %d from type %d with %j: %s', (...start) => {
  const [mode, txnType, txn_type, more, isFull] = start;
  const parties = [WALK_IN];
  expect(isPaidInFull(opened(txnType, mode, stored({ txn_type, ...more }), { parties }))).toBe(isFull);
});

test('the customer decides whether all is paid, chosen first or last, unless an amount was typed', () => {
  // This bill was loaded for Asha with nothing received, and turns into a paid one when the
  // walk-in is chosen. A bill that was already stored for a walk-in without payment stays unpaid,
  // as the test above shows.
  const onCredit = opened(1, 'edit', stored({ txn_cash_amount: 0 }));
  const inPart = opened(1, 'edit', stored());
  // The amount is empty but marked as typed, and that mark alone keeps the walk-in from paying
  // all.
  const typed = after(blank(), changeFooter({ received: '', receivedTyped: true }));
  const drafts = [blank(), onCredit, inPart, typed];
  expect(drafts.map((draft) => isPaidInFull({ ...draft, party: WALK_IN }))).toEqual([true, true, false, false]);
  // The same four drafts without the walk-in, with Asha or no party at all: none is paid in full.
  expect(drafts.some(isPaidInFull)).toBe(false);
});

// A null header stands for a document that was not found. An edit whose stored type differs from
// the form's is refused with the same kind of answer, so an id of another type never opens in the
// wrong form.
test.each([
  ['duplicate', 1, stored({ txn_type: 27 }), 'A estimate cannot be duplicated as a sale invoice.'],
  ['convert', 1, stored({ txn_type: 24, txn_status: 4 }), 'This has already been converted to an invoice.'],
  ['convert', 1, null, 'The transaction to copy from was not found.'],
  ['return', 21, stored({ txn_type: 2 }), 'Only a sale invoice can be converted to a sale return.'],
  ['edit', 1, stored({ txn_type: 3 }), 'The transaction was not found.'],
] as const)('%s into type %d is refused', (mode, txnType, header, text) => {
  expect(startRefusal({ start: { mode, txnId: 7 }, txnType }, header)).toBe(text);
});

test('a picked party brings its address, and another party ends the links', () => {
  const linked = { ...after(blank(), pickParty(ASHA, true)), links: [PAYMENT] };
  expect(linked.header).toMatchObject({ billingAddress: '1 Mall Road', displayName: 'Asha' });
  // Picking the same party again keeps the links, because the ids are compared and not the
  // objects.
  expect(after(linked, pickParty(ASHA, true)).links).toHaveLength(1);
  // Bilal's name is taken although `nameShown` is false, because a display name already stood
  // there. He has no address, so Asha's is cleared and not left on his bill.
  expect(after(linked, pickParty(BILAL, false))).toMatchObject({
    links: [],
    header: { billingAddress: '', displayName: 'Bilal' },
  });
});

test('the address of a new customer stays when his name is typed after it, or corrected', () => {
  // Both are rows for a party yet to be added, so they bring neither name nor address to the
  // header.
  const [khan, kahn] = ['Noor Khan', 'Noor Kahn'].map((name) => ({ ...ADD_PARTY_ROW, name }));
  const typed = after(blank(), changeHeader({ billingAddress: '3 Fort Road', shippingAddress: 'Gate 2' }));
  const named = after(typed, pickParty(kahn!, true));
  // A text is cleared only where it equals what the previous party brought. The typed addresses
  // match nothing of the new customer, so they outlast the first name and its correction.
  expect([named.header, after(named, pickParty(khan!, true)).header]).toEqual([typed.header, typed.header]);
  // The first of them was saved in the meantime.
  const saved = { ...typed, party: { ...kahn!, id: 9, isNew: false } };
  expect(after(saved, pickParty(khan!, true)).header).toEqual(typed.header);
  // A stored party overrules typed addresses, even with an empty one: 'Gate 2' goes because Asha
  // has no shipping address.
  expect(after(named, pickParty(ASHA, true)).header).toMatchObject({
    billingAddress: '1 Mall Road',
    shippingAddress: '',
  });
});

test('a bill is not made out to a party that was chosen by mistake', () => {
  const noor = { ...ADD_PARTY_ROW, name: 'Noor' };
  const mistaken = after(blank(), pickParty(ASHA, true));
  const cleared = after(mistaken, pickParty(null, true));
  // Asha's texts must go on each way out: clearing the party, replacing her directly with a new
  // one, or clearing first and naming the new one after.
  for (const { header } of [cleared, after(mistaken, pickParty(noor, true)), after(cleared, pickParty(noor, true))])
    expect(header).toMatchObject({ displayName: '', billingAddress: '' });

  // These texts differ from what Asha brought, so they count as the user's own and stay.
  const typed = after(mistaken, changeHeader({ displayName: 'Noor & Sons', billingAddress: '3 Fort Road' }));
  expect(after(typed, pickParty(noor, true)).header.displayName).toBe('Noor & Sons');
  expect(after(typed, pickParty(null, true)).header).toEqual(typed.header);

  // The billing name of the copied bill differs from the party's name, so comparing with the party
  // alone would leave it behind. `pickParty` also compares with the name in the prefill.
  const copied = opened(1, 'duplicate', stored({ txn_display_name: "Asha's son" }));
  expect(copied.header.displayName).toBe("Asha's son");
  expect(after(copied, pickParty(noor, true)).header.displayName).toBe('');
  const renamed = after(copied, changeHeader({ displayName: "Noor's son" }));
  expect(after(renamed, pickParty(noor, true)).header.displayName).toBe("Noor's son");
});

test('the due date follows the term, and without one the date, until it is chosen or stored', () => {
  const terms = [{ id: 2, name: 'Net 30', days: 30, isDefault: true }];
  const fields = { paymentTerms: true };
  // Moves the date to 1 April. A due date stays only if no term applies and it is marked as
  // chosen; for the edited bill to keep its own, it must arrive with that mark.
  const dueAfter = (draft: TxnDraft) => after(draft, changeDates({ date: '2024-04-01' }, terms, fields)).header.dueDate;
  const withTerm = after(blank(), takeDefaultTerm(terms));
  expect(withTerm.header.dueDate).toBe('2024-03-31');
  const edited = opened(1, 'edit', stored());
  // The default term is for documents made from scratch; on an edited one the step answers an
  // empty patch.
  expect(takeDefaultTerm(terms)(edited)).toEqual({});
  // In order: 1 April plus 30 days, the new date itself, the chosen day, and the stored due date.
  expect([withTerm, blank(), after(blank(), chooseDueDate('2024-03-01')), edited].map(dueAfter)).toEqual([
    '2024-05-01',
    '2024-04-01',
    '2024-03-01',
    edited.header.dueDate,
  ]);
});

test('a new document follows the calendar with its due date, but keeps the days that were chosen', () => {
  const terms = [{ id: 2, name: 'Net 30', days: 30, isDefault: true }];
  const fields = { paymentTerms: true };
  // The step for midnight between 1 and 2 March. It touches only a document that is not an edit
  // and still bears the day that ended.
  const nextDay = beginDay('2024-03-01', '2024-03-02', terms, fields);
  const daysOf = (draft: TxnDraft) => [after(draft, nextDay).header.date, after(draft, nextDay).header.dueDate];
  const due = (dueDate: string) => after(blank(), chooseDueDate(dueDate));
  expect(daysOf(blank())).toEqual(['2024-03-02', '2024-03-02']);
  // With the term the due date is counted anew from today: 2 March plus 30 days is 1 April.
  expect(daysOf(after(blank(), takeDefaultTerm(terms)))).toEqual(['2024-03-02', '2024-04-01']);
  expect(daysOf(due('2024-03-09'))).toEqual(['2024-03-02', '2024-03-09']);
  expect(daysOf(after(blank(), changeDates({ date: '2024-02-05' }, terms, fields)))[0]).toBe('2024-02-05');
  expect(nextDay({ ...blank(), start: { mode: 'edit', txnId: 7 } })).toEqual({});
});

test('an edited document counts neither its balance nor its links twice', () => {
  const edit = opened(1, 'edit', stored());
  // The party's balance of 130 already holds the 100 of this bill, so 30 was owed before it.
  // Bilal's balance does not hold it, and nothing is taken off.
  expect([previousBalanceOf(edit, 130), previousBalanceOf({ ...edit, party: BILAL }, 130)]).toEqual([30, 130]);
  // Of a balance of 100, the 30 settled by stored links is no longer free, which leaves 70.
  expect(linkLimit(edit, 100)).toBe(70);
  const linked = { ...edit, links: [PAYMENT] };
  // The 30 from before plus the 60 of the new link.
  expect(linkedAmount(linked, 100)).toBe(90);
  // Here -50 is stored and -10 is left, so -40 is linked. When the balance is edited, the linked
  // part can go no further than the new balance, and is 0 once that is zero or has the other sign.
  const overpaid = opened(1, 'edit', stored({ txn_balance_amount: -50, txn_current_balance: -10 }));
  expect([-50, -30, 0, 20].map((balance) => linkedAmount(overpaid, balance))).toEqual([-40, -30, 0, 0]);
});

const tracking = trackingConfig({ 'BORVIK.ITEMBATCHNUMBERENABLED': '1' });
const line = (itemId: number, quantity: number, more?: Partial<TxnLineRow>) =>
  ({ itemId, quantity, ...more }) as TxnLineRow;

// Each case changes a draft that could be saved, and the empty one at the end proves that it
// could. Serials must number the quantity plus the free quantity, 1 + 1 for two of them, though
// not for type 24. Against a balance of 100, links over by 0.001 pass and links over by 0.01 do
// not.
test.each<[Partial<TxnDraft>, string | null]>([
  [{ start: { mode: 'edit', txnId: 7 } }, 'opening.loadFailed'],
  [{ party: null }, 'save.noParty'],
  [{ party: null, cashSale: true }, null],
  [{ rows: [line(0, 1)] }, 'save.noItems'],
  [{ rows: [line(1, 1), line(0, 1, { typedItem: 'Umbrella' })] }, 'save.unnamedLine'],
  [{ rows: [line(1, 1, { typedItem: 'Umbrella' })] }, 'save.unnamedLine'],
  [{ rows: [line(1, 1), line(2, 1, { unpriced: true })] }, 'save.noPrice'],
  [{ entryOpen: true }, 'save.entryOpen'],
  [{ rows: [line(1, 1, { freeQuantity: 1, serials: ['a', 'b'] })] }, null],
  [{ rows: [line(1, 1, { serials: ['a', 'b'] })] }, 'save.wrongSerials'],
  [{ rows: [line(1, 1, { serials: ['a', 'b'] })], txnType: 24 }, null],
  [{ rows: [line(1, 0)] }, 'save.noQuantity'],
  [{ rows: [line(1, 0, { freeQuantity: 1 })] }, null],
  [{ rows: [line(1, 1, { discountPercent: 101 })] }, 'save.lineDiscountTooHigh'],
  [{ rows: [line(1, 1, { unitMappingId: 4 })] }, 'save.noUnits'],
  [{ start: { mode: 'duplicate', txnId: 7 }, loading: true }, 'save.stillLoading'],
  [{ header: { ...blank().header, dueDate: '2024-02-29' } }, 'save.dueTooEarly'],
  [{ links: [{ ...PAYMENT, amount: 100.001 }] }, null],
  [{ links: [{ ...PAYMENT, amount: 100.01 }] }, 'save.overLinked'],
  [{}, null],
])('saving %j', (more, refusal) => {
  const fields = txnTransactionSettings(1, false, {}, read).fieldsVisibility;
  const draft = blank({ party: ASHA, rows: [line(1, 1)], ...more });
  expect(saveRefusal(draft, { maySave: true, fields, unitsFailed: false, balanceAmount: 100 })).toBe(refusal);
});

// The lines of an item are added up, free quantity included: 3 + 2 + 1 is 6 of the 5 Rice
// available. 60 in a unit of which 12 make one take 5, which just fits. The pairs in the second
// column are item id and quantity to add back, and help that item only.
test.each([
  [[line(1, 5), line(4, 9)], [], undefined],
  [[line(1, 3), line(1, 2, { freeQuantity: 1 })], [], { message: 'notEnough', items: ['Rice'] }],
  [[line(1, 60, { unitMappingId: 1, unitRate: 12 })], [], undefined],
  [[line(2, 3)], [], { message: 'belowMin', items: ['Oil'] }],
  [[line(2, 3), line(1, 6)], [], { message: 'mixed', items: ['Oil', 'Rice'] }],
  [[line(3, 4, { freeQuantity: 1 })], [[3, 5]], undefined],
  [[line(3, 4)], [[1, 5]], { message: 'notEnough', items: ['Tea'] }],
] as const)('the stock warning for %j, with %j taken before', (rows, saved, warning) => {
  // Rice is judged by the 5 available and not by its 9 in stock; Oil and Tea have no such figure
  // and go by `qty`. Delivery has no stock figure at all and gives no warning.
  const items = [
    { id: 1, itemName: 'Rice', qty: 9, availableQty: 5 },
    { id: 2, itemName: 'Oil', qty: 5, minStock: 10 },
    { id: 3, itemName: 'Tea', qty: 0 },
    { id: 4, itemName: 'Delivery', itemType: 3 },
  ] as ItemOption[];
  expect(lowStockCheck({ rows, items, addedBack: new Map<number, number>(saved), tracking })).toEqual(warning);
});

test('the stock warning names the batch that holds less than all its lines take', () => {
  const items = [
    { id: 1, itemName: 'Syrup', qty: 9 },
    { id: 2, itemName: 'Ordered', qty: 9, availableQty: -3 },
  ] as ItemOption[];
  // The batch is held as 'b1' while the lines say 'B1', and they must still meet.
  const held = [{ ...istKey({ batchNumber: 'b1' }), istId: 1, itemId: 1, currentQuantity: 4 }];
  const batches = new Map([1, 2].map((itemId) => [itemId, held]));
  const warning = (...rows: TxnLineRow[]) => lowStockCheck({ rows, items, batches, tracking });
  const batch = { batchNumber: 'B1' };
  // 4 of the batch and 5 without one: the batch is just used up, and so are the 9 of the item.
  expect(warning(line(1, 4, { batch }), line(1, 5))).toBeUndefined();
  // The second line takes 12 / 12 = 1, so the batch is asked for 5 and holds 4, although the item
  // as a whole has enough.
  expect(warning(line(1, 4, { batch }), line(1, 12, { batch, unitMappingId: 1, unitRate: 12 }))).toEqual({
    message: 'notEnough',
    items: ['Syrup · Batch No.: B1'],
  });
  // With -3 available the item is short either way. At 4 the batch suffices and the item alone is
  // named; at 5 the batch is short as well and is named in its place.
  expect([4, 5].map((quantity) => warning(line(2, quantity, { batch }))?.items)).toEqual([
    ['Ordered'],
    ['Ordered · Batch No.: B1'],
  ]);
});

test('times, days late, previews and payments for an invoice', () => {
  // Seconds in the text are dropped, what is no time gives 0, and a time beyond the day ends at
  // its last second.
  expect(['9:05', '23:59:59', 'noon', '99:99'].map((time) => secondsOfTime(time))).toEqual([32_700, 86_340, 0, 86_399]);
  // 45017 is 12:30:17. The same minute keeps its 17 seconds, so an unchanged time is not altered
  // by saving; another minute starts at 0.
  expect(['12:30', '12:31'].map((time) => secondsOfTime(time, 45_017))).toEqual([45_017, 45_060]);
  expect(timeOfSeconds(45_000)).toBe('12:30');
  // Month 2 is March. The late hour adds no day, and with nothing open a document is not overdue.
  expect([1, 0].map((open) => overdueDays(open, '2024-03-01', new Date(2024, 2, 11, 23)))).toEqual([10, 0]);
  expect([previewAddress(1, 7, 'print', 2), previewAddress(27, 7, 'list', 0)]).toEqual([
    '/sale/invoices/7/preview?print=1&copy=2',
    '/transactions/7/preview',
  ]);
  // The smaller of the two amounts, rounded to cents.
  expect([invoiceLinkAmount(50, 30.456), invoiceLinkAmount(0, 5)]).toEqual([30.46, 0]);
  expect(invoicePaymentRefusal(stored({ txn_current_balance: 0 }), true)).toBe('This invoice is already fully paid.');
});
