import type { ItemDetailRecord } from '@shared/ipc/operations/items';
import { ITEM_DISCOUNT_AMOUNT } from '@shared/items/discount';
import { IstType, istKey } from '@shared/items/tracking';
import { Queries } from '@shared/settings/keys';
import { expect, test } from 'vitest';
import { defaultUnitFor, defaultUnitRows, type ItemFormSwitches, itemFormSwitches } from '../item-settings';
import { rateForUnits } from '../units/unit-rules';
import { itemSaveRequest } from './item-payload';
import { type ItemFormContext, istTypeSwitchedOff, itemFormErrors, raisedOpening } from './item-rules';
import { type ItemFormValues, newItemValues, type StoredItem, storedItemValues } from './item-values';

const DAY = '2024-04-01';
const SERVICE = 3;
const ALL_ON = { tax: true, discount: true, cess: true, wholesale: true, units: true, stock: true };
const BATCH = { batchNumber: 'A', quantity: 7 };

const contextOf = (on: Partial<ItemFormSwitches>, kinds: string[] = [], stored?: StoredItem): ItemFormContext => {
  const defaults = itemFormSwitches({});
  const tracking = { ...defaults.tracking, anyBatch: kinds.includes('batch'), serialOn: kinds.includes('serial') };
  const allOff = Object.fromEntries(Object.keys(ALL_ON).map((name) => [name, false]));
  return { stored, seesPurchasePrice: true, switches: { ...defaults, ...allOff, ...on, tracking } };
};
const entered = (values: Partial<ItemFormValues>) => ({ ...newItemValues(1, DAY, 'Rice'), ...values });

const STORED: StoredItem = {
  item: {
    ...{ itemId: 9, itemName: 'Syrup', itemType: 1, itemHsnSacCode: '', itemLocation: '', itemDescription: '' },
    ...{ itemIstType: IstType.BATCH, minStockQuantity: 0, openingStockQuantity: 10, openingStockRate: 4 },
  } as ItemDetailRecord,
  opening: { batches: [{ ...istKey(BATCH), istId: 1, itemId: 9, currentQuantity: 7, quantity: 7 }], serials: [] },
  images: [{ id: 12, imageBase64: 'old' }],
  loadedOn: DAY,
};

test('a new service takes nothing of what was typed while it was a product', () => {
  const typed = {
    purchasePrice: '5',
    minStock: '2',
    location: 'Shelf',
    cess: '1',
    openingQuantity: '4',
    batches: [BATCH],
  };
  const { item, batches } = itemSaveRequest(
    entered({ ...typed, itemType: SERVICE, code: '  ' }),
    contextOf(ALL_ON, ['batch']),
  );
  expect(item).toMatchObject({
    itemCode: null,
    purchasePricePerUnit: 0,
    minStockQuantity: 0,
    itemLocation: '',
    itemAdditionalCess: null,
  });
  expect([item.stockQuantity, item.itemIstType, batches]).toEqual([undefined, undefined, null]);
});

test.each<[string[], Partial<ItemFormValues>, number | undefined, number]>([
  [[], { batches: [BATCH] }, undefined, 0],
  [['batch'], {}, IstType.NORMAL, 0],
  [['batch'], { istType: IstType.BATCH }, IstType.BATCH, 0],
  [['batch'], { batches: [BATCH], istType: IstType.BATCH }, IstType.BATCH, 7],
  [['batch'], { batches: [BATCH] }, IstType.NORMAL, 0],
  [['serial'], { serials: ['S1'], istType: IstType.SERIAL }, IstType.SERIAL, 1],
  [['batch', 'serial'], { batches: [BATCH] }, IstType.NORMAL, 0],
  [['batch', 'serial'], { batches: [BATCH], istType: IstType.SERIAL }, IstType.SERIAL, 0],
])('a new product in a company that tracks %j, with %j', (kinds, values, istType, stockQuantity) => {
  const { item } = itemSaveRequest(entered(values), contextOf(ALL_ON, kinds));
  expect([item.itemIstType, item.stockQuantity, item.atPrice, item.date]).toEqual([istType, stockQuantity, -1, DAY]);
});

test.each<[string, Partial<ItemFormValues>, object]>([
  ['a new name', { name: 'Tonic' }, {}],
  ['a cleared price', { openingRate: '' }, { stockQuantity: 10, atPrice: -1, date: DAY }],
  ['less than the batches hold', { openingQuantity: '2' }, { stockQuantity: 7, atPrice: 4, date: DAY }],
  ['other batches', { batches: [{ ...BATCH, quantity: 3 }] }, { itemIstType: 1, batches: 1 }],
  ['tracking turned off', { istType: IstType.NORMAL }, { itemIstType: 0 }],
])('what an edit says of the opening stock after %s', (_name, change, expected) => {
  const request = itemSaveRequest({ ...storedItemValues(STORED), ...change }, contextOf(ALL_ON, ['batch'], STORED));
  const { stockQuantity, atPrice, date, itemIstType } = request.item;
  const lists = { batches: request.batches?.length, serials: request.serials?.length };
  expect({ stockQuantity, atPrice, date, itemIstType, ...lists }).toEqual(expected);
});

test('tracking that is hidden or could not be read is never lost', () => {
  expect(istTypeSwitchedOff(contextOf({}, ['serial'], STORED))).toBe(IstType.BATCH);
  const unread = { ...STORED, opening: null };
  const values = { ...storedItemValues(unread), istType: IstType.NORMAL };
  expect(itemSaveRequest(values, contextOf({}, ['batch'], unread)).batches).toBeNull();
});

test('an edit names the pictures that came and went', () => {
  const values = { ...storedItemValues(STORED), images: [{ imageBase64: 'new' }] };
  expect(itemSaveRequest(values, contextOf({}, [], STORED)).images).toEqual({ add: ['new'], deleteIds: [12] });
});

test.each([
  ['that they have made', '7', [7], [3], '3'],
  ['that they have made', '7', [7], [], '0'],
  ['that was typed', '10', [7], [3], '10'],
  ['that was typed', '2', [], [3, 4], '7'],
  ['below 0', '-5', [], [], '-5'],
])(
  'an opening quantity %s of %s, with batches of %j and then of %j',
  (_name, openingQuantity, before, after, expected) => {
    const holding = (quantities: number[]) =>
      entered({ openingQuantity, batches: quantities.map((quantity) => ({ batchNumber: 'A', quantity })) });
    expect(raisedOpening(holding(after), 'batch', holding(before))).toBe(expected);
  },
);

test.each<[Partial<ItemFormValues>, object]>([
  [
    { name: ' ', discount: '10', hsn: '1006' },
    { name: 'Item or Service Name is required.', discount: "Discount can't be applied as sale price is 0" },
  ],
  [
    { wholesalePrice: '10', asOfDate: '', hsn: '1006' },
    {
      wholesaleMinQty: 'Enter the minimum wholesale quantity for the wholesale price.',
      asOfDate: 'Enter the As Of Date.',
    },
  ],
  [
    { wholesaleMinQty: '10', hsn: '1006' },
    { wholesalePrice: 'Enter the wholesale price for the minimum wholesale quantity.' },
  ],
  [
    { asOfDate: '', itemType: SERVICE },
    { hsn: 'HSN / SAC code is required (Settings > Taxes > HSN / SAC Code Mandatory).' },
  ],
  [{ hsn: '1006' }, {}],
  [
    { hsn: '1006', secondaryUnitId: 2, conversionRate: '' },
    { baseUnitId: 'Choose the base unit too.', conversionRate: 'Enter the conversion rate.' },
  ],
])('the faults of %j', (values, errors) => {
  expect(itemFormErrors(entered(values), contextOf({ ...ALL_ON, hsnMandatory: true }), 0)).toEqual(errors);
});

test.each([
  ['100', '84.74', 18, undefined],
  ['100', '84.75', 18, 'Invalid discount amount'],
  // Dividing the tax out loses a little, and a discount of the whole price is none too many.
  ['7.35', '7', 5, undefined],
])('a price of %s with its tax and a discount of %s', (salePrice, discount, taxRate, text) => {
  const values = entered({ salePrice, discount, saleTaxType: 1, discountType: ITEM_DISCOUNT_AMOUNT });
  expect(itemFormErrors(values, contextOf(ALL_ON), taxRate).discount).toBe(text);
});

test.each([
  ['typed before the base unit', '40', [0, 9], [4, 9], '40'],
  ['typed before the base unit, though another is known', '10', [0, 9], [7, 9], '10'],
  ['typed for another base unit', '40', [4, 9], [5, 9], '40'],
  ['typed for two other units, and one is known', '40', [4, 9], [7, 9], '12'],
  ['known of two other units', '12', [7, 9], [4, 9], '1'],
  ['typed, without a second unit', '40', [4, 9], [4, 0], '1'],
])('a conversion rate %s', (_case, conversionRate, [baseUnitId, secondaryUnitId], [base, secondary], shown) => {
  const known = [{ id: 1, baseUnitId: 7, secondaryUnitId: 9, conversionRate: 12 }];
  const units = { baseUnitId: baseUnitId!, secondaryUnitId: secondaryUnitId!, conversionRate };
  expect(rateForUnits(known, units, { baseUnitId: base!, secondaryUnitId: secondary! })).toBe(shown);
});

test('the default unit is read back as it was stored, or as its base unit once the conversion is gone', () => {
  const boxes = { id: 3, baseUnitId: 4, secondaryUnitId: 5, conversionRate: 12 };
  const on = { [Queries.SETTING_IS_ITEM_UNIT_ENABLED]: '1', [Queries.SETTING_IS_ITEM_DEFAULT_UNIT_ENABLED]: '1' };
  const rows = defaultUnitRows(null, boxes)!;
  expect(defaultUnitFor({ ...on, ...rows }, [boxes])).toEqual(boxes);
  expect(defaultUnitFor({ ...on, ...rows }, [])).toEqual({ baseUnitId: 4 });
  expect([defaultUnitFor(rows, [boxes]), defaultUnitFor(on, [boxes]), defaultUnitRows(null, null)]).toEqual([
    null,
    null,
    null,
  ]);
});
