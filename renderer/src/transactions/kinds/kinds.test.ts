/*
 * Pins down how the transaction type, the stored settings and the values already saved decide
 * together what a form shows. Settings come from a plain object through a small reader, so each
 * case names just the ones it switches on. The expected objects are mostly partial: toMatchObject
 * checks the fields listed and ignores the rest.
 */
import { expect, test } from 'vitest';
import type { TxnLineRow } from '../amounts/line-row';
import {
  additionalChargesShown,
  convertTaxInclusive,
  previewAfterSave,
  type TxnSavedFields,
  txnTransactionSettings,
} from './field-settings';
import { txnFormKind } from './form-kinds';
import { txnLineItemSettings, withSavedLineColumns } from './line-columns';

/**
 * Strips the prefix so that cases can use short keys; a setting the case leaves out reads as
 * undefined.
 */
const reader = (settings: Record<string, string>) => (key: string) => settings[key.replace('BORVIK.', '')];

test.each([
  [undefined, '/sale/invoices/new', '/sale/invoices/7/edit', 'SALE_SAVE'],
  [7, '/sale/invoices/new', '/sale/invoices/7/edit', 'SALE_SAVE'],
  [2, '/purchase/bills/new', '/purchase/bills/7', 'PURCHASE_SAVE'],
  [28, '/orders/new?type=purchase', '/orders/7?type=purchase', 'SALE_SAVE'],
  [23, '/purchase/returns/new', '/purchase/returns/7/edit', 'PURCHASE_RETURN_SAVE'],
])('the form of type %s', (txnType, ...expected) => {
  // Types undefined and 7 have no entry of their own and must land on the sale form.
  const { newRoute, editRoute, saveChannel } = txnFormKind(txnType);
  expect([newRoute, editRoute(7), saveChannel]).toEqual(expected);
});

// A saved value shows its field with no setting on: the amount 5 brings back the discount and the
// text '0' the PO details, while the number 0 leaves the tax hidden. The setting '2' turns PO
// details on but not the discount.
test.each<[number, Record<string, string>, TxnSavedFields, object]>([
  [1, { PODATEENABLED: '2', DISCOUNTENABLED: '2' }, {}, { PODetails: true, discount: false, dueDate: false }],
  [
    1,
    {},
    { discountAmount: 5, taxAmount: 0, PONo: '0', dueDate: '2024-01-01' },
    { discount: true, tax: false, PODetails: true, dueDate: true },
  ],
  [
    28,
    { DISPLAYNAMEENABLED: '1', BILLTOBILLENABLED: '1' },
    {},
    { displayName: false, billingAddress: false, linkPayment: false, dueDate: true },
  ],
  [
    27,
    { BILLTOBILLENABLED: '1' },
    {},
    { paymentType: false, received: false, linkPayment: false, billingAddress: false },
  ],
  [
    21,
    { BILLTOBILLENABLED: '1', TXNREFNOENABLED: '1' },
    {},
    { linkPayment: true, returnNo: true, billingAddress: true },
  ],
  [29, { TXNREFNOENABLED: '1', TAXENABLED: '1' }, {}, { invoiceNo: false, tax: false, paymentType: true }],
])('the fields of type %d with %j and the saved %j', (txnType, settings, saved, expected) => {
  expect(txnTransactionSettings(txnType, true, saved, reader(settings)).fieldsVisibility).toMatchObject(expected);
});

test('a value in any line keeps its column; an expense has tax columns only with GST', () => {
  const read = reader({ ITEMWISETAXENABLED: '1' });
  // The 2 in the second row is enough for freeQty, whereas a cess of 0 or none at all does not
  // count.
  const rows = [{ freeQuantity: 0, cess: 0 }, { freeQuantity: 2 }] as TxnLineRow[];
  expect(withSavedLineColumns(txnLineItemSettings(1, read), rows)).toMatchObject({
    freeQty: true,
    cess: false,
    tax: true,
  });
  expect([false, true].map((gst) => txnLineItemSettings(7, read, gst).tax)).toEqual([false, true]);
});

test('saved charges show although they are switched off, but not without items', () => {
  const saved = [false, true, false];
  // The second charge shows because it is saved, the first through AC1ENABLED; the next line has
  // the same settings without saved charges and shows none.
  expect(additionalChargesShown(reader({ ITEMENABLED: '1', AC1ENABLED: '1' }), saved)).toEqual([true, true, false]);
  expect(additionalChargesShown(reader({ ITEMENABLED: '1', AC1ENABLED: '1' }))).not.toContain(true);
  expect(additionalChargesShown(reader({ ACENABLED: '1' }), saved)).not.toContain(true);
});

test('which types follow the outward tax default, and which are previewed after a save', () => {
  const types = [1, 2, 3, 4, 7, 21, 23, 24, 27, 28, 30];
  const read = reader({ INCLUSIVETAXONOUTWARDTXN: '1' });
  // filter keeps the order of types, so the expected lists must stay ascending.
  expect(types.filter((type) => convertTaxInclusive(type, read))).toEqual([1, 21, 24, 27, 30]);
  expect(types.filter((type) => previewAfterSave(type, false, false, read))).toEqual([1, 3, 21, 24, 27, 28, 30]);
  expect(previewAfterSave(1, true, false, read)).toBe(false);
});
