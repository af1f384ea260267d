import type { ItemHistoryRow, ItemListRow } from '@shared/ipc/operations/items';
import { expect, test } from 'vitest';
import { categoryItems, categoryMoveCandidates } from './categories/category-rules';
import { productHeaderFields } from './detail/header-figures';
import { type ItemTxnContext, itemTxnActions, itemTxnPriceText, itemTxnQtyText } from './detail/item-txn-rules';
import { visibleItemTabs } from './items-tabs';
import { partyRateForm } from './party-rates/party-rate-form';
import { itemsWithoutUnits, readConversionRate } from './units/unit-rules';

const item = (itemName: string, fields: Partial<ItemListRow> = {}) =>
  ({ itemName, itemType: 1, isActive: 1, categoryId: null, baseUnitId: null, ...fields }) as ItemListRow;
const names = (items: ItemListRow[]) => items.map(({ itemName }) => itemName).join(' ');

test.each([
  [3, true, true, 'products services category units'],
  [2, false, false, 'services'],
  [4, true, false, 'category'],
  [4, false, false, 'products'],
])('a business of kind %i with categories %s and units %s has the tabs: %s', (kinds, categories, units, tabs) => {
  expect(visibleItemTabs(kinds, categories, units).join(' ')).toBe(tabs);
});

test('items are offered by name: active ones for a category, all without a unit for a unit', () => {
  const items = [
    item('Zip', { categoryId: 1 }),
    item('Ache', { itemType: 3, categoryId: 2 }),
    item('éclair', { baseUnitId: 4 }),
    item('old', { isActive: 0, baseUnitId: 0 }),
  ];
  expect(names(categoryItems(items, 1))).toBe('éclair Zip');
  expect(names(categoryMoveCandidates(items, 1))).toBe('Ache');
  expect(names(itemsWithoutUnits(items))).toBe('old Zip Ache');
});

test.each([
  ['12', 12],
  [' .5 ', 0.5],
  ['2.5 metres', 2.5],
  ['10m2', 10],
  ['১২', 12],
  ['1,000', null],
  ['1 000', null],
  ['1.000.000', null],
  ['1/2', null],
  ['0', null],
  ['-2', null],
  ['dozen', null],
])('the conversion rate "%s" is %s', (text, rate) => {
  expect(readConversionRate(text)).toBe(rate);
});

test.each([
  ['0', ' ', { salePrice: 0 }],
  ['', ' 7.5 ', { purchasePrice: 7.5 }],
  ['5', '-1', null],
  ['5x', '', null],
  ['', ' ', null],
])('the party rates "%s" and "%s" are %o', (sale, purchase, prices) => {
  expect(partyRateForm(sale, purchase)).toEqual(prices);
});

test.each<[Partial<ItemListRow>, boolean, boolean, string]>([
  [{}, true, true, 'salePrice purchasePrice stockValue available reserved unit minStock'],
  [{ reservedQty: 0, minStock: 0, location: 'B2' }, true, false, 'salePrice unit location'],
  [{}, false, true, 'salePrice purchasePrice unit'],
  [{ itemType: 3 }, true, true, 'salePrice'],
])('an item with %o, stock %s and costs %s shows: %s', (fields, stockOn, showCosts, keys) => {
  const shown = item('Rice', { reservedQty: 4, availableQty: 0, minStock: 2, itemCode: ' ', ...fields });
  const figures = productHeaderFields(shown, { stockOn, showCosts, unitText: 'kg' });
  expect(figures.map(({ key }) => key).join(' ')).toBe(keys);
});

test.each<[number, Partial<ItemTxnContext>, string]>([
  [10, {}, 'editItem'],
  [10, { modify: false }, ''],
  [11, {}, 'editAdj deleteAdj'],
  [12, { stockModify: false }, 'deleteAdj'],
  [12, { salesman: true }, 'editAdj'],
])('an adjustment of type %i with %o offers: %s', (typeNum, differences, keys) => {
  const context = { modify: true, stockModify: true, stockDelete: true, ...differences } as ItemTxnContext;
  const actions = itemTxnActions({ adjId: 3, typeNum } as ItemHistoryRow, context);
  expect(actions.map(({ key }) => key).join(' ')).toBe(keys);
});

test.each([
  [12, 2, 'kg', '12 + 2 kg'],
  [1234.123456, 0, '', '1,234.12346'],
])('%d with %d free in "%s" reads %s', (qty, freeQty, unitShortName, text) => {
  expect(itemTxnQtyText({ qty, freeQty, unitShortName } as ItemHistoryRow)).toBe(text);
});

test.each([
  [0.044, 3, 'Rs. 0.044'],
  [93.2203, undefined, 'Rs. 93.22'],
  [null, undefined, ''],
])('the price %d with %s places reads %s', (pricePerUnit, pricePlaces, text) => {
  expect(itemTxnPriceText({ pricePerUnit, pricePlaces } as ItemHistoryRow)).toBe(text);
});
