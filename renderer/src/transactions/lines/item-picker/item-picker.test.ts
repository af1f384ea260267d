/*
 * Fixes the rules by which typed text finds an item: which rows are listed and in what order,
 * which one is marked, and when a name or code settles the choice by itself. Most cases share one
 * small stock of items whose names and codes overlap around "pen", so changing an item there
 * shifts several expectations.
 */
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { expect, test } from 'vitest';
import {
  isItemBegun,
  itemByCode,
  itemNamed,
  itemPickerRows,
  markedItem,
  pickerItems,
  savedItemFromList,
} from './item-search';
import { itemStockView } from './stock-view';

const item = (id: number, itemName: string, more?: Partial<ItemOption>): ItemOption => ({
  id,
  itemName,
  salePrice: 0,
  ...more,
});

/**
 * Inactive, so it is offered only on the line that already holds it, and there only while nothing
 * is typed.
 */
const OLD_PEN = item(6, 'Old pen', { isActive: 0, itemCode: 'X' });
const ALL = [
  item(1, 'Pen Drive'),
  item(2, 'Blue pen'),
  item(3, 'Quill', { itemCode: 'pen' }),
  item(4, 'PEN', { itemType: 1 }),
  item(5, 'Tab', { itemCode: '123' }),
  OLD_PEN,
];
const OFFERED = pickerItems(ALL);
const names = (rows: ItemOption[]) => rows.map(({ itemName, addRow }) => (addRow ? '+' : itemName));

// The exact name comes first, then the exact code, then the rest by name. 'ab 12' finds Tab
// because one word is in its name and the other in its code 123. The add row is missing for ' pen
// ' since an item has that name.
test.each([
  [' pen ', ['PEN', 'Quill', 'Blue pen', 'Pen Drive']],
  ['ab 12', ['Tab', '+']],
  ['old', ['+']],
  ['', ['Old pen', 'Blue pen', 'PEN', 'Pen Drive', 'Quill', 'Tab', '+']],
])('a line with an inactive item lists for "%s"', (typed, rows) => {
  expect(names(itemPickerRows(OFFERED, typed, true, OLD_PEN))).toEqual(rows);
});

test('signs that are left out of a name hide no item', () => {
  const oil = item(10, 'دهن العود الأصلي');
  expect(names(itemPickerRows([...ALL, oil], 'الاصلي', false))).toEqual([oil.itemName]);
});

test('a blank that was typed twice, or copied from a web page, hides no item', () => {
  const enamel = item(10, 'Enamel  Black\u00a01 Ltr');
  expect(names(itemPickerRows([...ALL, enamel], 'enamel black 1', false))).toEqual([enamel.itemName]);
  expect(itemNamed([...ALL, enamel], 'Enamel Black 1 ltr')).toBe(enamel);
  const twin = item(11, 'Enamel Black 1 Ltr');
  // Both names read alike once blanks are evened out, so the one spelled exactly as saved must
  // win.
  expect(savedItemFromList([enamel, twin], twin)).toBe(twin);
});

test('the exact name leads even when a hundred others come before it', () => {
  const many = pickerItems([...Array.from({ length: 150 }, (_, n) => item(10 + n, `A pen ${n}`)), ...ALL]);
  const rows = itemPickerRows(many, 'pen', false);
  expect([rows.length, rows[0]?.itemName]).toEqual([100, 'PEN']);
});

test('codes match exactly and only among active items; a saved item is told by its kind', () => {
  // 'PEN' fails against the code 'pen' because case counts, and 'X' belongs to an inactive item.
  expect(['123', 'PEN', 'X', ''].map((code) => itemByCode(OFFERED, code)?.id)).toEqual([
    5,
    undefined,
    undefined,
    undefined,
  ]);
  expect(savedItemFromList([...ALL, item(7, 'Pen', { itemType: 3 })], { itemName: 'pen ', itemType: 3 })?.id).toBe(7);
});

test.each([
  [' pen', 4],
  ['pen d', 'unknown'],
  ['OLD PEN', 'inactive'],
  ['123', 'unknown'],
  ['p', 'unknown'],
  ['', 'unknown'],
  ['tab', 'several'],
])('the name "%s" stands for %s', (name, answer) => {
  // The second TAB makes 'tab' ambiguous. The inactive Pen does not do so for ' pen', as the
  // active one takes precedence.
  const found = itemNamed(
    [...ALL, item(8, 'TAB', { itemType: 3 }), item(9, 'Pen', { isActive: 0, itemCode: 'p' })],
    name,
  );
  expect(typeof found === 'string' ? found : found.id).toBe(answer);
});

test('only a text that several items hold, and none is named or coded by, leaves open which is meant', () => {
  const begun = ['pe', 'pen', 'pen d', '123', 'zz', ' '].filter((text) => isItemBegun(OFFERED, text));
  // 'pen' is a full name, '123' a code, and 'pen d' fits Pen Drive alone, so none of them leaves a
  // choice open.
  expect(begun).toEqual(['pe']);
});

test.each([
  ['5 inch n', '5 inch nail'],
  ['inch', '1.5 inch nail'],
  ['em', 'Emulsion'],
  ['blue 8', 'Slipper Blue 8'],
  ['c7', '8 no. chain'],
  ['47', 'Bag Blue'],
  ['8', undefined],
  ['2.5', undefined],
  ['', undefined],
  ['zz', '+'],
])('"%s" marks %s', (typed, name) => {
  const sizes = ['1.5 inch nail', '5 inch nail', 'Slipper Blue 8', 'Cement', 'Emulsion'].map((name, id) =>
    item(id, name),
  );
  const coded = [item(8, 'Bag Blue', { itemCode: '47' }), item(9, '8 no. chain', { itemCode: 'C7' })];
  const rows = itemPickerRows(pickerItems([...sizes, ...coded]), typed, true);
  // The start of a name beats its middle, so 'em' marks Emulsion and not Cement. A bare number
  // marks a row only if it is a code: 47 does, 8 does not.
  expect(names(rows)[markedItem(rows, typed)]).toBe(name);
});

test('stock is what is available, low from the minimum down, and none for a service', () => {
  // The available 4.5 counts, not the 9 in stock; it is below the minimum of 5, hence low,
  // although rounding to no decimals shows '5'.
  expect(itemStockView(item(1, '', { qty: 9, availableQty: 4.5, minStock: 5 }), 0)).toEqual({ text: '5', low: true });
  expect(itemStockView(item(1, '', { qty: 0.5 }))).toEqual({ text: '0.5', low: false });
  expect(itemStockView(item(1, '', { itemType: 3 }))).toBeNull();
});
