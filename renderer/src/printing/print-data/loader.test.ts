/*
 * Checks what the invoice loader hands to printing, with the bridge's database calls replaced by
 * mocks. Every test starts from an empty settings snapshot and the same answers for the lists of
 * names, then sets up a stored document and loads it. The mocks sit on one shared object, so a
 * test changes an answer by putting another function there before it loads. Most loads use a new
 * loader and so remember nothing; the batch test keeps one loader to count its reads.
 */
import { setSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import type { StoredLine, TxnRow } from '@shared/ipc/operations/documents';
import { dayText } from '@shared/printing/print-text';
import { beforeEach, expect, it, vi } from 'vitest';

/**
 * Vitest lifts vi.mock above the imports, so the object its factory uses has to be hoisted as
 * well. It must stay the same object: the lookups hold on to it and find a function on it when
 * they call, which is why a swapped mock takes effect.
 */
const db = vi.hoisted(() => ({}) as Record<string, ReturnType<typeof vi.fn>>);
vi.mock('@renderer/bridge', () => ({ borvik: { db } }));

import { loadPrintBatch } from '../print-center/print-batch';
import { createInvoicePrintLoader } from './loader';

const bank = { bankName: 'City Bank', accountNumber: '4455' };
/**
 * The ids tie these answers to the stored sale: party 7, latest transaction 42 and serials under
 * line id 1. Tax group 3 has member 1, so code 2 is the one that must stay off the print.
 */
const ANSWERS = {
  FIRM_GET_LIST: { data: [{ firmId: 1, firmName: 'Noor Stores', invoicePrintingBank: bank }] },
  FIRM_IMAGES_GET: { ok: true, logo: null, signature: null },
  URP_CAN_ACCESS: { data: { 'PARTY:view': true } },
  PARTIES_GET_LIST: [{ id: 7, name: 'Asha', balance: 5000, shippingAddress: 'Dock 4' }],
  PARTY_LATEST_TXN_ID: 42,
  ITEM_TRACKING_TXN_SERIALS_GET: { 1: ['S-1'] },
  EXPENSE_GET_CATEGORIES: [{ nameId: 20, fullName: 'Rent' }],
  INCOME_GET_CATEGORIES: [{ nameId: 30, fullName: 'Interest' }],
  PAYMENT_TYPES_GET_LIST: [{ id: 1, name: 'Cash' }],
  TXN_LINE_UNITS_GET: { units: [{ id: 2, name: 'Piece', shortName: 'Pc' }], mappings: [{ id: 9, conversionRate: 12 }] },
  TAX_CODES_GET_LIST: [
    { id: 1, name: 'CGST', rate: 9 },
    { id: 2, name: 'Unused', rate: 5 },
    { id: 3, name: 'GST', rate: 18, members: [1] },
  ],
};

beforeEach(() => {
  setSettingsSnapshot({});
  // SALE_GET_BY_ID is not among these answers. A test has to set it before loading, or the
  // function left by an earlier test would still answer.
  for (const [name, answer] of Object.entries(ANSWERS)) db[name] = vi.fn().mockResolvedValue(answer);
});

const SALE = {
  txn_id: 42,
  txn_type: 1,
  txn_name_id: 7,
  txn_date: '2024-05-10 00:00:00',
  txn_balance_amount: 1000,
  txn_current_balance: 1000,
};

/**
 * Any id but 42 gets a null header, which the loader turns into an error. The header may still
 * carry another txn_id than the one asked for, and that makes a document that is not the party's
 * latest.
 */
function store(header: Partial<TxnRow>, lines: Partial<StoredLine>[] = []) {
  const lineItems = lines.map((line) => ({ lineitemId: 1, itemId: 1, quantity: 2, priceperunit: 100, ...line }));
  db.SALE_GET_BY_ID = vi.fn(async (id: number) => ({
    header: id === 42 ? { ...SALE, ...header } : null,
    lineItems,
    chargeNames: { 2: 'Packing' },
    items: [{ itemId: 1, itemName: 'Rice', itemCode: 'R1' }],
  }));
}

async function load(header: Partial<TxnRow>, lines?: Partial<StoredLine>[], asDeliveryChallan = false) {
  store(header, lines);
  // The id goes in as text, and the strict comparison with 42 in the mock holds only because the
  // loader converts it to a number.
  return (await createInvoicePrintLoader()('42', { asDeliveryChallan })).data;
}

// The line defaults to 2 at 100, so a total that was not stored becomes 200. In the second unit, 2
// at 240 with a rate of 12 become 24 at 20, and both ways the total is 480.
it.each<[string, Partial<StoredLine>, object]>([
  ['a missing total', { totalAmount: null }, { totalAmount: 200, serials: ['S-1'] }],
  ['a total of 0', { totalAmount: 0 }, { totalAmount: 200 }],
  ['a full discount', { totalAmount: 0, lineitemDiscountAmount: 200 }, { totalAmount: 0 }],
  ['no quantity', { quantity: 0, totalAmount: 0 }, { quantity: 1, totalAmount: 0 }],
  ['free goods alone', { quantity: 0, lineitemFreeQuantity: 5 }, { quantity: 0, freeQuantity: 5 }],
  [
    'a second unit',
    { priceperunit: 240, lineitemUnitId: 2, lineitemUnitMappingId: 9 },
    { quantity: 24, pricePerUnit: 20, unit: 'Pc', totalAmount: 480 },
  ],
  ['an item that is gone', { itemId: 99 }, { itemName: 'Product / Item' }],
])('prints a line with %s', async (_name, line, printed) => {
  expect((await load({}, [line])).lineItems).toMatchObject([printed]);
});

it('keeps the local day, the used tax codes and the charges that were made', async () => {
  // Charge 1 is 0 and drops out, while charge 3 has no stored name and keeps its own number in the
  // fallback. Tax id 3 brings in its member 1 as well.
  const data = await load({ txn_ac1_amount: 0, txn_ac2_amount: 50, txn_ac3_amount: 5 }, [{ lineitemTaxId: 3 }]);
  expect(dayText(data.transaction.txnDateIso, 'd/m/y')).toBe('10/05/2024');
  expect(data.taxCodes!.map(({ name }) => name)).toEqual(['CGST', 'GST']);
  expect(data.lineItems[0]!.taxPercent).toBe(18);
  expect(data.transaction.additionalCharges).toEqual([
    { name: 'Packing', amount: 50 },
    { name: 'Additional charge 3', amount: 5 },
  ]);
});

// The party stands at 5000. A sale of 1000 is taken off again, a purchase or expense of 1000 is
// added back, and the payment adds 300 + 20. The last three rows have no answer: 400 differs from
// 1000, 41 is not the latest id, and party 8 is not in the list.
it.each<[string, Partial<TxnRow>, number | undefined]>([
  ['a sale', {}, 4000],
  ['a purchase', { txn_type: 2 }, 6000],
  ['an expense', { txn_type: 7 }, 6000],
  ['a payment with a discount', { txn_type: 3, txn_cash_amount: 300, txn_discount_amount: 20 }, 5320],
  ['a sale that was paid later', { txn_current_balance: 400 }, undefined],
  ['an older sale', { txn_id: 41 }, undefined],
  ['an unknown party', { txn_name_id: 8 }, undefined],
])('works out the previous balance for %s', async (_name, header, previous) => {
  expect((await load(header)).transaction.previousBalance).toBe(previous);
});

it('prints a sale as a challan without bank, payment mode or, when they are off, amounts', async () => {
  setSettingsSnapshot({
    'BORVIK.CUSTOMNAMEFORDELIVERYCHALLAN': 'Gate pass',
    print_payment_mode: '1',
    print_party_shipping_address: '1',
    print_amounts_in_delivery_challan: '0',
  });
  // The setting that hides amounts is already off here, yet the plain sale keeps them, because it
  // counts only for what is printed as a challan.
  expect(await load({ txn_sub_type: 2 })).toMatchObject({
    documentTitle: 'TAX INVOICE',
    options: { hideAmounts: false },
    firm: { bankDetails: ['Bank Name: City Bank', 'Bank Account No.: 4455'] },
    transaction: { paymentMode: 'Credit' },
  });
  const challan = await load({ txn_sub_type: 2 }, [], true);
  expect(challan).toMatchObject({
    documentTitle: 'GATE PASS',
    options: { hideAmounts: true },
    firm: { bankDetails: [] },
    shipping: { header: 'Shipping To', address: 'Dock 4' },
  });
  expect([challan.labels, challan.firm.paymentQrText, challan.transaction.paymentMode]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  // A stored challan keeps its fixed title and takes the custom name into its labels, the reverse
  // of a sale printed as one.
  expect(await load({ txn_type: 30 })).toMatchObject({
    documentTitle: 'DELIVERY CHALLAN',
    labels: { details: 'Gate pass Details' },
  });
  setSettingsSnapshot({ party_shipping_address_enabled: '0', print_party_shipping_address: '1' });
  expect(await load({ txn_type: 30 })).not.toHaveProperty('shipping');
});

it('gives a document of an amount alone its one line', async () => {
  const payment = await load({ txn_type: 3, txn_cash_amount: 300, txn_balance_amount: 0 });
  expect(payment.lineItems).toEqual([
    { itemName: 'Payment Receipt', quantity: 1, pricePerUnit: 300, totalAmount: 300, summary: true },
  ]);
  // Payments carry no split into cash and balance, so the key must be missing altogether and not
  // merely be 0.
  expect(payment.transaction).not.toHaveProperty('cashAmount');
  expect([payment, await load({})].map((data) => data.transaction.txnRefNumberChar)).toEqual(['', '42']);
  // Without a category id, the income category is found through txn_name_id 30. No party has that
  // id, hence hasParty is false.
  expect(await load({ txn_type: 29, txn_name_id: 30 })).toMatchObject({
    party: { fullName: 'Interest', hasParty: false, tax: null },
    lineItems: [{ itemName: 'Interest' }],
  });
  expect((await load({ txn_type: 7, txn_category_id: 20 })).party).toMatchObject({
    fullName: 'Rent (Asha)',
    hasParty: true,
  });
  expect((await load({ txn_type: 2 })).lineItems).toEqual([]);
});

it.each([
  ['fail', () => Promise.reject(new Error('gone'))],
  ['are refused', async () => ({ error: 'PERMISSION_DENIED', message: 'No.' })],
])('prints with fallback names when all lookups %s', async (_name, answer) => {
  // The document itself still loads, since load sets SALE_GET_BY_ID afterwards. The item name
  // comes with the document and so survives the loss of the lists.
  for (const name of Object.keys(ANSWERS)) db[name] = vi.fn(answer);
  expect(await load({}, [{ lineitemTaxId: 3 }])).toMatchObject({
    firm: { firmName: '' },
    party: { fullName: 'Cash Sale Customer' },
    lineItems: [{ itemName: 'Rice' }],
    taxCodes: [],
  });
});

it('names the party also to those who may not see the list of parties', async () => {
  db.URP_CAN_ACCESS = vi.fn(async () => ({ data: { 'PARTY:view': false } }));
  db.SALE_GET_BY_ID = vi.fn(async () => ({ header: SALE, lineItems: [], partyName: 'Asha' }));
  const { data } = await createInvoicePrintLoader()(42);
  expect(data.party).toMatchObject({ fullName: 'Asha', hasParty: false });
  expect(db.PARTIES_GET_LIST).not.toHaveBeenCalled();
});

it('reads each list once for a batch, and refuses the batch when a document is missing', async () => {
  store({}, [{}]);
  const row = (id: number, refNo = '') => ({ id, type: 'Sale', refNo });
  const loader = createInvoicePrintLoader();
  expect(await loadPrintBatch([row(42), row(42)], loader)).toMatchObject({ ok: true, invoices: { length: 2 } });
  // Two documents share one read of parties and units. The tax codes are not read at all because
  // no line has a tax id.
  expect(
    [db.PARTIES_GET_LIST, db.TXN_LINE_UNITS_GET, db.TAX_CODES_GET_LIST].map((read) => read!.mock.calls.length),
  ).toEqual([1, 1, 0]);
  // Ids 1 to 6 have no header, so one good document does not save the batch. Five are named, by
  // reference number or else by id, and the sixth becomes the dots.
  expect(await loadPrintBatch([row(42), row(1, 'A-1'), ...[2, 3, 4, 5, 6].map((id) => row(id))], loader)).toEqual({
    ok: false,
    message:
      'Nothing was printed: 6 document(s) could not be loaded (Sale A-1, Sale #2, Sale #3, Sale #4, Sale #5, ...).',
  });
});
