import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { expect, test } from 'vitest';
import {
  firstMeantItem,
  isItemBegun,
  itemByCode,
  itemNamed,
  itemPickerRows,
  meansItem,
  meansItemRather,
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
  expect(savedItemFromList([enamel, twin], twin)).toBe(twin);
});

test('the exact name leads even when a hundred others come before it', () => {
  const many = pickerItems([...Array.from({ length: 150 }, (_, n) => item(10 + n, `A pen ${n}`)), ...ALL]);
  const rows = itemPickerRows(many, 'pen', false);
  expect([rows.length, rows[0]?.itemName]).toEqual([100, 'PEN']);
});

test('codes match exactly and only among active items; a saved item is told by its kind', () => {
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
  ['x', 'inactive'],
  ['123', 'unknown'],
  ['p', 'unknown'],
  ['', 'unknown'],
  ['tab', 'several'],
])('the name "%s" stands for %s', (name, answer) => {
  const found = itemNamed(
    [...ALL, item(8, 'TAB', { itemType: 3 }), item(9, 'Pen', { isActive: 0, itemCode: 'p' })],
    name,
  );
  expect(typeof found === 'string' ? found : found.id).toBe(answer);
});

test('only a text that several items hold, and none is named or coded by, leaves open which is meant', () => {
  const begun = ['pe', 'pen', 'pen d', '123', 'zz', ' '].filter((text) => isItemBegun(OFFERED, text));
  expect(begun).toEqual(['pe']);
});

test.each([
  ['5 inch n', '5 inch nail'],
  ['inch', '1.5 inch nail'],
  ['em', 'Emulsion'],
  ['ment', 'Cement'],
  ['c7', '8 no. chain'],
  ['8 no. w', '+'],
  ['8', '8 no. chain'],
  ['zz', '+'],
])('Enter behind "%s" takes %s', (typed, name) => {
  const sizes = ['1.5 inch nail', '5 inch nail', '18 no. wire', 'Cement', 'Emulsion'].map((name, id) => item(id, name));
  const rows = itemPickerRows(pickerItems([...sizes, item(9, '8 no. chain', { itemCode: 'C7' })]), typed, true);
  expect(names(rows)[firstMeantItem(rows, typed)]).toBe(name);
});

test.each([
  ['blue 8', 'Slipper Blue 8'],
  ['black 3', 'Shoe Black 3'],
  ['sandal red 8', 'Sandal Red 8 Heel'],
  ['black 32', 'Belt Black 32'],
  ['black 89', 'Bag Black'],
  ['red', 'Sandal Red'],
  ['belt', 'Belt Black 32'],
  ['strap', 'V-Strap'],
])('among sizes and bar codes Enter behind "%s" takes %s', (typed, name) => {
  const coded = ['Bag Black', 'Bag Blue', 'Belt Black 32', 'Sandal Red', 'Sandal Red 80'].map((name, id) =>
    item(id, name, { itemCode: `890${id}` }),
  );
  const sized = ['Bootstrap', 'Sandal Red 8 Heel', 'Shoe Black 3', 'Slipper Blue 8', 'V-Strap'];
  const rows = itemPickerRows(pickerItems([...coded, ...sized.map((name, id) => item(9 + id, name))]), typed, true);
  expect(names(rows)[firstMeantItem(rows, typed)]).toBe(name);
});

test('a word begun, or a code, means goods, and a name that only holds the text does not', () => {
  const goods = [...ALL, item(10, 'Les Misérables'), item(11, 'V-Belt 1-1/2 inch')];
  const meant = ['pe', 'dri', 'pen d', '123', 'miserables', 'belt', '1/2', 'rive', '12', 'old', 'pen drivers'].filter(
    (text) => meansItem(goods, text),
  );
  expect(meant).toEqual(['pe', 'dri', 'pen d', '123', 'miserables', 'belt']);
});

test.each([
  ['jeera', 'Unjha Jeera Bhandar', true],
  ['oil', 'Coil Traders', true],
  ['jeera', 'Jeera House', false],
  ['whole', 'Pak Whole Sale', false],
  ['ali', 'Khalil', false],
])('"%s" rather means goods than %s: %s', (text, party, isMeant) => {
  const goods = [item(1, 'Jeera Whole'), item(2, 'Mustard Oil')];
  expect(meansItemRather(goods, text, party)).toBe(isMeant);
});

test('stock is what is available, low from the minimum down, and none for a service', () => {
  expect(itemStockView(item(1, '', { qty: 9, availableQty: 4.5, minStock: 5 }), 0)).toEqual({ text: '5', low: true });
  expect(itemStockView(item(1, '', { qty: 0.5 }))).toEqual({ text: '0.5', low: false });
  expect(itemStockView(item(1, '', { itemType: 3 }))).toBeNull();
});
