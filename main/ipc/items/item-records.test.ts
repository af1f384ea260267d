import { openStockedShopForTests } from '@main/testing/items';
import { ask } from '@main/testing/open-company';
import { ASHA, OIL, RICE } from '@main/testing/shop';
import type { ItemSavePayload } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { afterEach, expect, it, vi } from 'vitest';

const shop = openStockedShopForTests();
const { addItem, changeItem, stockOf, batchesOf, serialsOf, itemRows } = shop;
afterEach(() => vi.restoreAllMocks());

const [BOX, DOZEN, PIECES] = [2, 7, 15];
const SAVED = ErrorCode.ERROR_ITEM_SAVE_SUCCESS;
const failed = (reason: string) => `${ErrorCode.ERROR_ITEM_SAVE_FAILED} (${reason})`;
const batch = (batchNumber: string, quantity: number) => ({ batchNumber, quantity });

const PEN = {
  itemName: 'Pen',
  itemCode: 'P-1',
  itemHsnSacCode: '9608',
  itemLocation: 'Shelf 2',
  itemDescription: 'Blue',
  baseUnitId: BOX,
  secondaryUnitId: PIECES,
  conversionRate: 12,
  salePricePerUnit: 118,
  purchasePricePerUnit: 80,
  minStockQuantity: 2,
  taxRate: 18,
  isTaxIncluded: true,
  itemAdditionalCess: 1.5,
  discountPercent: 100,
  itemDiscountType: 2,
  wholesalePrice: 95.5,
  wholesaleMinQty: 10,
};

it('an item comes back as it was saved, and saving it untouched changes nothing', async () => {
  const opening = {
    stockQuantity: 5,
    date: '2024-04-01',
    openingBatches: [batch('A', 3), batch('B', 4), batch('', 9)],
  };
  const itemId = await addItem({ ...PEN, itemName: ' Pen ', ...opening });
  const detail = (await ask('ITEMS_GET_BY_ID', itemId))!;
  expect(detail).toMatchObject({
    ...PEN,
    itemType: 1,
    itemCategoryId: 1,
    itemTaxTypeSale: 1,
    itemTaxTypePurchase: 2,
    itemIstType: 1,
    openingStockQuantity: 7,
    openingStockRate: 80,
    openingStockDate: '2024-04-01 00:00:00',
  });
  expect((await ask('ITEMS_GET_LIST')).map(({ itemName }) => itemName)).toEqual(['Oil', 'Pen', 'Rice']);
  expect((await ask('ITEMS_GET_LIST'))[1]).toMatchObject({ qty: 7, stockValue: 560, istType: 1, wholesalePrice: 95.5 });
  expect(await ask('ITEM_TRACKING_OPENING_GET', itemId)).toMatchObject({ batches: [batch('A', 3), batch('B', 4)] });

  const before = itemRows();
  await changeItem(itemId, { ...detail, itemIstType: undefined });
  await changeItem(itemId, {});
  expect(itemRows()).toEqual(before);
});

it.each<[item: ItemSavePayload, answer: string]>([
  [{ itemName: ' ' }, ErrorCode.ERROR_ITEM_NAME_EMPTY],
  [{ minStockQuantity: -1 }, ErrorCode.ERROR_TXN_INVALID_AMOUNT],
  [{ stockQuantity: -1 }, ErrorCode.ERROR_TXN_INVALID_AMOUNT],
  [{ discountPercent: -1 }, ErrorCode.ERROR_TXN_INVALID_AMOUNT],
  [{ itemName: 'RICE' }, ErrorCode.ERROR_ITEM_ALREADY_EXISTS],
  [{ itemCode: ' r-1 ' }, ErrorCode.ERROR_ITEM_CODE_ALREADY_EXISTS],
  [{ itemCode: 'x'.repeat(31) }, failed('The item code can be at most 30 characters.')],
  [{ salePricePerUnit: 0 }, failed("Discount can't be applied as sale price is 0")],
  [{ itemDiscountType: 1, discountPercent: 100.01 }, failed("Discount can't be more than 100%")],
  [{ itemTaxTypeSale: 1, discountPercent: 100.01 }, failed('Invalid discount amount')],
  [{ date: '2023-02-29' }, failed('The As Of Date is not a valid date.')],
  [{ wholesaleMinQty: null }, failed('Enter the minimum wholesale quantity for the wholesale price.')],
  [{ wholesalePrice: 0 }, failed('Enter the wholesale price for the minimum wholesale quantity.')],
  [{ conversionRate: 0 }, failed('Invalid conversion rate.')],
  [{ itemCategoryId: 99 }, failed('This record is linked to other data and cannot be saved this way.')],
])('%j is refused, new or changed, and leaves nothing behind', async (item, answer) => {
  await changeItem(RICE, { itemCode: 'R-1' });
  const before = itemRows();
  expect(await ask('ITEMS_SAVE', { ...PEN, stockQuantity: 3, ...item }, null, null, ['AAAA'])).toBe(answer);
  expect(await ask('ITEMS_UPDATE', { itemId: OIL, ...PEN, ...item })).toBe(answer);
  expect(itemRows()).toEqual(before);
});

it('a name that reads the same makes no other item, except in old files', async () => {
  await changeItem(RICE, { itemName: "Men's shoe" });
  expect(await ask('ITEMS_SAVE', { itemName: 'men’s  shoe' }, null, null, [])).toBe(
    ErrorCode.ERROR_ITEM_ALREADY_EXISTS,
  );
  shop.company().run("UPDATE kb_items SET item_name = 'Men’s  shoe' WHERE item_id = ?", OIL);
  expect(await changeItem(OIL, { itemName: 'Men’s  shoe', itemCode: 'M' })).toMatchObject({ itemCode: 'M' });
});

it('a service has no stock, may share the name of a product, and alone may change its kind', async () => {
  const service = { itemName: 'Rice', itemType: 3, stockQuantity: 10 };
  expect(await ask('ITEMS_SAVE', service, [batch('A', 1)], null, [])).toBe(SAVED);
  const listed = (await ask('ITEMS_GET_LIST')).at(-1)!;
  expect(listed).toMatchObject({ itemName: 'Rice', itemType: 3, qty: 0, istType: 0 });
  expect(await ask('ITEMS_UPDATE', { itemId: listed.id, itemType: 1 })).toBe(ErrorCode.ERROR_ITEM_ALREADY_EXISTS);
  expect(await changeItem(listed.id, { itemName: 'Milling', itemType: 1 })).toMatchObject({ itemType: 1 });
  expect(await changeItem(listed.id, { itemType: 3 })).toMatchObject({ itemType: 1 });
});

it('null clears the code, the tax, the cess and the wholesale price, and keeps the rest', async () => {
  const cleared = { itemCode: null, itemTaxId: null, secondaryUnitId: null };
  const kept = { itemName: null, salePricePerUnit: null, itemLocation: null, itemCategoryId: null };
  const nulls = { ...cleared, ...kept, itemAdditionalCess: null, wholesalePrice: null, wholesaleMinQty: null };
  expect(await changeItem(await addItem(PEN), nulls)).toMatchObject({
    ...PEN,
    ...cleared,
    conversionRate: null,
    taxRate: 0,
    itemAdditionalCess: 0,
    wholesalePrice: 0,
    wholesaleMinQty: 0,
  });
});

it('an older code that is too long stays while the item is changed', async () => {
  const itemCode = '9'.repeat(40);
  const itemId = shop.add('kb_items', { item_name: 'Old', item_code: itemCode, item_tax_type: 0 });
  expect(await changeItem(itemId, { itemName: 'Older', itemCode })).toMatchObject({ itemCode });
});

it('the opening stock follows only what is sent of it', async () => {
  const itemId = await addItem({
    purchasePricePerUnit: 4,
    stockQuantity: 2,
    atPrice: -1,
    openingSerials: ['S1', ' S1'],
  });
  expect(await changeItem(itemId, { date: '2024-01-31' })).toMatchObject({
    openingStockQuantity: 2,
    openingStockRate: null,
    openingStockDate: '2024-01-31 00:00:00',
  });
  expect(await ask('ITEMS_UPDATE', { itemId }, [], ['S2', { serialNumber: 'S3' }, 'S4'])).toBe(SAVED);
  expect(serialsOf(itemId)).toEqual({ S2: 1, S3: 1, S4: 1 });
  expect(stockOf(itemId)).toEqual({ qty: 3, value: 12 });
  expect(await changeItem(itemId, { stockQuantity: 3, atPrice: 0 })).toMatchObject({ openingStockRate: 0 });
  expect(await changeItem(itemId, { stockQuantity: 0 })).toMatchObject({ openingStockDate: null });
  expect(serialsOf(itemId)).toEqual({});
  expect(stockOf(itemId)).toEqual({ qty: 0, value: 0 });
});

it('an opening stock below 0 outlives a change that sends no quantity', async () => {
  shop.add('kb_item_adjustments', { item_adj_item_id: RICE, item_adj_type: 10, item_adj_quantity: -5 });
  const tracking = { itemIstType: 0, openingBatches: [], openingSerials: [] };
  await changeItem(RICE, { itemName: 'Basmati', date: '2024-04-01', ...tracking });
  expect(stockOf(RICE).qty).toBe(-5);
});

it('an item in use keeps its base unit and cannot be deleted; an unused one goes with all that hangs on it', async () => {
  await changeItem(RICE, { baseUnitId: BOX, stockQuantity: 3 });
  expect(await changeItem(RICE, { baseUnitId: DOZEN, secondaryUnitId: PIECES, conversionRate: 12 })).toMatchObject({
    unitMappingId: 7,
  });
  await shop.save();
  await shop.adjust(OIL);
  expect(await ask('ITEMS_UPDATE', { itemId: RICE, baseUnitId: BOX })).toBe(ErrorCode.ERROR_ITEM_UNIT_CANT_CHANGE);
  await changeItem(OIL, { baseUnitId: BOX });
  for (const itemId of [RICE, OIL, 999])
    expect(await ask('ITEMS_DELETE', itemId)).toBe(ErrorCode.ERROR_ITEM_DELETE_FAILED);
  expect(await ask('ITEM_CAN_DELETE', OIL)).toEqual({ ok: false, message: ErrorCode.ERROR_ITEM_DELETE_FAILED });
  expect(await ask('ITEM_CAN_DELETE', 999)).toEqual({ ok: false, message: 'Item not found.' });

  const before = itemRows();
  const itemId = await addItem({ ...PEN, secondaryUnitId: null, openingSerials: ['S1'] }, ['AAAA']);
  await changeItem(itemId, { openingBatches: [batch('A', 2)] });
  expect(batchesOf(itemId)).toEqual({ A: 2 });
  shop.add('kb_party_item_rate', { party_item_rate_item_id: itemId, party_item_rate_party_id: ASHA });
  expect(await ask('ITEMS_DELETE', itemId)).toBe(ErrorCode.ERROR_ITEM_DELETE_SUCCESS);
  expect(itemRows()).toEqual(before);
});

it('an item has at most five pictures, however they come', async () => {
  const LIMIT = 'You can add maximum 5 images per item.';
  const itemId = await addItem({}, ['data:image/jpeg;base64,AAAA', { imageBase64: 'BBBB' }, ' ', 'CCCC', 'DDDD']);
  const pictures = async () => (await ask('GET_ITEM_IMAGE_DATA', itemId)).map(({ imageBase64 }) => imageBase64);
  const change = (deleteIds: number[]) =>
    ask('ITEMS_UPDATE', { itemId, itemName: 'Ink' }, null, null, { add: ['EEEE', 'FFFF'], deleteIds });
  const { data: ofRice } = (await ask('ITEM_IMAGE_SAVE', { itemId: RICE, imageBase64: 'GGGG' })) as { data: number };

  expect(await change([ofRice])).toBe(failed(LIMIT));
  expect(await ask('ITEMS_GET_BY_ID', itemId)).toMatchObject({ itemName: 'Pen' });
  expect(await change([2, ofRice])).toBe(SAVED);
  expect(await pictures()).toEqual(
    ['AAAA', 'CCCC', 'DDDD', 'EEEE', 'FFFF'].map((text) => `data:image/png;base64,${text}`),
  );
  expect(await ask('GET_ITEM_IMAGE_DATA', RICE)).toHaveLength(1);
  expect(await ask('ITEM_IMAGE_SAVE', { itemId, imageBase64: 'HHHH' })).toMatchObject({ ok: false, message: LIMIT });
  expect(await ask('ITEM_IMAGE_DELETE', 1)).toEqual({ ok: true, data: true });
  expect(await ask('ITEM_IMAGE_SAVE', { itemId, imageBase64: 'HHHH' })).toMatchObject({ ok: true });
});

it('a code is made from the name, grows while it is taken, and is given only once', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  expect(await ask('ITEMS_GENERATE_CODE', { name: 'Ökonom 2' })).toEqual({ ok: true, code: 'KONO-1000' });
  expect(await ask('ITEMS_GENERATE_CODE', { name: '12 34' })).toEqual({ ok: true, code: 'SKU-1000' });
  shop.add('kb_items', { item_name: 'Other', item_code: ' rice-1000 ' });
  const assigned = { ok: true, itemId: RICE, code: 'RICE-100000' };
  expect(await ask('ITEMS_ASSIGN_CODE', { itemId: RICE })).toEqual({ ...assigned, generated: true });
  expect(await ask('ITEMS_ASSIGN_CODE', { itemId: RICE })).toEqual({ ...assigned, generated: false });
  await addItem({ itemCode: 'RICE-10000000' });
  expect(await ask('ITEMS_GENERATE_CODE', { name: 'Rice' })).toMatchObject({ ok: false });
  expect(await ask('ITEMS_ASSIGN_CODE', { itemId: 999 })).toMatchObject({ ok: false, message: 'Item not found.' });
});
