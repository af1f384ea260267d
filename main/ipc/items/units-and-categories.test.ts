import { setDataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { getItemCategoryStockReport } from '@main/repositories/items/stock/category-stock';
import { getSettingByKey } from '@main/repositories/settings/settings-store';
import { documentOf, lineOf } from '@main/testing/documents';
import { openStockedShopForTests } from '@main/testing/items';
import { ask } from '@main/testing/open-company';
import { ASHA, OIL, RICE } from '@main/testing/shop';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { expect, it } from 'vitest';

const shop = openStockedShopForTests();
const { addItem, changeItem } = shop;

const [BAGS, BOX, PIECES] = [1, 2, 15];
const refused = (error: string) => ({ success: false, error });

it.each<[id: number | undefined, unitName: string, shortName: string, answer: unknown]>([
  [undefined, ' Crate ', 'BAGS', expect.toSatisfy((id) => id > 0)],
  [undefined, ' ', 'x', refused(ErrorCode.ERROR_UNIT_FULL_NAME_EMPTY_FAILED)],
  [undefined, 'x', ' ', refused(ErrorCode.ERROR_UNIT_SHORT_NAME_EMPTY_FAILED)],
  [undefined, 'bags', 'KG', refused(ErrorCode.ERROR_UNIT_WITH_SAME_SHORT_NAME_EXISTS)],
  [undefined, 'bags', 'x', refused(ErrorCode.ERROR_UNIT_WITH_SAME_FULL_NAME_EXISTS)],
  [BAGS, 'BAGS', 'BAG', true],
  [BAGS, 'Bags', 'Bag', refused('Full name cannot be edited for this unit.')],
  [999, 'x', 'x', false],
])('the unit %s named %j, %j answers %j', async (id, unitName, shortName, answer) => {
  expect(await ask(id ? 'UNIT_UPDATE' : 'UNIT_SAVE', { id, unitName, shortName })).toEqual(answer);
});

it('each of two units that old files tell apart by a blank alone keeps its names', async () => {
  const [, id] = ['Big bag', 'Big  bag'].map((name) =>
    insertRow(shop.company(), 'kb_item_units', { unit_name: name, unit_short_name: name }),
  );
  const unitName = 'Big  bag';
  expect(await ask('UNIT_UPDATE', { id, unitName, shortName: 'Bb' })).toBe(true);
  expect(await ask('UNIT_UPDATE', { id, unitName, shortName: 'big bag' })).toEqual(
    refused(ErrorCode.ERROR_UNIT_WITH_SAME_SHORT_NAME_EXISTS),
  );
});

it('a conversion is stored once, and given only to items without a unit', async () => {
  const conversion = { baseUnitId: BOX, secondaryUnitId: PIECES, conversionRate: 2.5 };
  const mappingId = (await ask('UNIT_CONVERSION_SAVE', conversion)) as number;
  expect((await ask('UNIT_MAPPINGS_GET_LIST')).at(-1)).toEqual({ id: mappingId, ...conversion });
  for (const [change, answer] of [
    [{}, refused('Mapping already exists.')],
    [{ baseUnitId: 0 }, refused('Please select base and secondary Unit.')],
    [{ baseUnitId: PIECES }, refused('Base and secondary unit can not be same.')],
    [{ conversionRate: 0 }, refused('Invalid conversion rate.')],
    [{ conversionRate: 1e308 }, refused('Invalid conversion rate.')],
    [{ baseUnitId: 999 }, -1],
  ] as const)
    expect(await ask('UNIT_CONVERSION_SAVE', { ...conversion, ...change })).toEqual(answer);

  const assign = (itemIds: number[], id = mappingId) =>
    ask('ITEMS_ASSIGN_UNITS', { itemIds, baseUnitId: BAGS, mappingId: id });
  expect(await assign([RICE], 999)).toEqual({ ok: false, message: ErrorCode.ERROR_SELECT_BASE_UNIT });
  expect(await assign([RICE, RICE])).toMatchObject({ ok: true, count: 1 });
  expect(await assign([OIL, RICE])).toMatchObject({ ok: false });
  expect((await ask('ITEMS_GET_UNITS')).find(({ id }) => id === PIECES)).toMatchObject({
    itemsCount: 1,
    conversions: '1 Dzn = 12 Pcs, 1 Box = 2.5 Pcs',
    isCustom: false,
  });
});

it('a rate below 1 is the whole part that it stands for, and what a form shows rounded stays', async () => {
  const units = { baseUnitId: PIECES, secondaryUnitId: BOX };
  const soap = await addItem({ itemName: 'Soap', ...units, conversionRate: 0.08333 });
  const { conversionRate, unitMappingId } = await changeItem(soap, { ...units, conversionRate: 0.08333 });
  expect(conversionRate).toBe(1 / 12);
  expect((await ask('ITEMS_GET_UNITS')).find(({ id }) => id === BOX)?.conversions).toBe('1 Pcs = 0.08333 Box');
  expect(await ask('UNIT_CONVERSION_SAVE', { ...units, conversionRate: 0.083333 })).toMatchObject({ success: false });

  const mappingId = (await ask('UNIT_CONVERSION_SAVE', { ...units, conversionRate: 0.0022046 })) as number;
  const thread = await addItem({ itemName: 'Thread', baseUnitId: 0 });
  await ask('ITEMS_ASSIGN_UNITS', { itemIds: [thread], baseUnitId: 0, mappingId });
  expect(mappingId).not.toBe(unitMappingId);
  expect(await changeItem(thread, { ...units, conversionRate: 0.0022 })).toMatchObject({ unitMappingId: mappingId });
  expect(await changeItem(thread, { ...units, conversionRate: 0.5 })).toMatchObject({ conversionRate: 0.5 });
});

it.each([
  ['a bag of 30 kg, with four places', 0.0333, 1 / 30],
  ['a carton of 12, as a calculator shows it', 0.0833333333, 1 / 12],
  ['a piece of 45 g in kg', 0.045, 0.045],
  ['a bag of 12.5 kg', 0.08, 0.08],
  ['a gram in pounds', 0.0022, 0.0022],
])('the rate of %s', async (_what, typed, conversionRate) => {
  const units = { baseUnitId: PIECES, secondaryUnitId: BOX };
  const id = await addItem({ itemName: 'Tea', ...units, conversionRate: typed });
  expect(await changeItem(id, {})).toMatchObject({ conversionRate });
});

it('a unit is deleted only while nothing names it', async () => {
  const primaryKey = Queries.SETTING_ITEM_DEFAULT_UNIT_PRIMARY_UNIT_ID;
  expect(await ask('ITEM_UNITS_USED_IN_LINES')).toBe(false);
  await shop.save({ lineItems: [lineOf(RICE, 1, 1, { unitId: BOX })] });
  expect(await ask('ITEM_UNITS_USED_IN_LINES')).toBe(true);
  shop.set(primaryKey, String(BAGS));
  shop.set(Queries.SETTING_IS_ITEM_DEFAULT_UNIT_ENABLED);
  for (const unitId of [BOX, PIECES, BAGS])
    expect(await ask('UNIT_DELETE', unitId)).toMatchObject({ kind: 'CONFLICT' });
  shop.set(Queries.SETTING_IS_ITEM_DEFAULT_UNIT_ENABLED, '0');
  expect(await ask('UNIT_DELETE', BAGS)).toEqual({ ok: true });
  expect(getSettingByKey(shop.company(), primaryKey)).toBe('0');
  expect(await ask('UNIT_DELETE', BAGS)).toMatchObject({ kind: 'NOT_FOUND' });
});

it('a category is the same whatever its apostrophe and its blanks, which can be corrected', async () => {
  expect(await ask('CATEGORY_SAVE', { name: "Men's wear" })).toMatchObject({ success: true, id: 2 });
  expect(await ask('CATEGORY_SAVE', { name: 'Men’s  wear' })).toEqual(
    refused(ErrorCode.ERROR_ITEMCATEGORY_ALREADYEXISTS),
  );
  expect(await ask('CATEGORY_UPDATE', { id: 2, name: 'Men’s wear' })).toMatchObject({ success: true });
});

it('categories are named, filled, summed and deleted', async () => {
  expect(await ask('CATEGORY_SAVE', { name: ' food ' })).toMatchObject({ success: true, id: 2 });
  expect(await ask('CATEGORY_SAVE', { name: 'FOOD' })).toEqual(refused(ErrorCode.ERROR_ITEMCATEGORY_ALREADYEXISTS));
  expect(await ask('CATEGORY_UPDATE', { id: 2, name: 'fOOD' })).toMatchObject({ success: true });
  expect(await ask('CATEGORY_UPDATE', { id: 1, name: '' })).toEqual(
    refused(ErrorCode.ERROR_GENERALCATEGORY_NOT_EDITABLE),
  );
  expect(await ask('CATEGORY_UPDATE', { id: 9, name: 'x' })).toEqual(
    refused(ErrorCode.ERROR_ITEMCATEGORY_DOESNOTEXIST),
  );

  expect(await ask('ITEMS_MOVE_TO_CATEGORY', { categoryId: 2, itemIds: [OIL, 998, 999] })).toEqual({
    ok: false,
    code: 'Unable to move items',
    message: 'Item not found (id 998, 999). Nothing was moved.',
    missingIds: [998, 999],
  });
  expect(await ask('ITEMS_MOVE_TO_CATEGORY', { categoryId: 2, itemIds: [RICE, RICE] })).toMatchObject({ count: 1 });
  expect(await ask('ITEMS_SET_ACTIVE', { itemIds: [RICE], isActive: false })).toMatchObject({ ok: true, count: 1 });
  expect(await ask('ITEMS_GET_LIST', false)).toMatchObject([{ id: OIL }]);
  expect(await ask('ITEMS_GET_CATEGORIES')).toEqual([
    { id: 2, name: 'fOOD', itemsCount: 0 },
    { id: 1, name: 'General', itemsCount: 1 },
  ]);
  for (const itemId of [RICE, OIL]) await changeItem(itemId, { stockQuantity: 1.004, atPrice: 1 });
  expect(getItemCategoryStockReport(shop.company())).toMatchObject({
    rows: [{ categoryName: 'fOOD' }, { categoryName: 'General', stockQuantity: 1 }],
    totalStockValue: 2.01,
  });

  for (const id of [1, 2, 9]) {
    const { message } = (await ask('CATEGORY_CAN_DELETE', id)) as { message: string };
    expect(await ask('CATEGORY_DELETE', id)).toEqual(refused(message));
  }
  await changeItem(RICE, { itemCategoryId: 1 });
  expect(await ask('CATEGORY_DELETE', 2)).toMatchObject({ success: true });
});

it('a category that cannot be stored for want of a company was not saved', async () => {
  setDataSource(undefined);
  expect(await ask('CATEGORY_SAVE', { name: 'Food' })).toEqual(refused(ErrorCode.ERROR_ITEMCATEGORY_SAVE_FAILED));
});

it('all products become services or none does', async () => {
  const service = await addItem({ itemName: 'Rice', itemType: 3 });
  expect(await ask('ITEMS_CONVERT_TYPE', { to: 3 })).toMatchObject({ ok: false, count: 0 });
  expect(await ask('ITEMS_COUNT_BY_TYPE')).toEqual({ products: 2, services: 1 });
  await changeItem(service, { itemName: 'Milling' });
  expect(await ask('ITEMS_CONVERT_TYPE', { to: 3 })).toMatchObject({ ok: true, count: 2 });
  expect(await ask('ITEMS_COUNT_BY_TYPE')).toEqual({ products: 0, services: 3 });
});

it('services that were sold start as products without stock, and goods keep theirs', async () => {
  const service = await addItem({ itemName: 'Milling', itemType: 3 });
  await changeItem(OIL, { stockQuantity: 5, atPrice: 3 });
  await ask('SALE_SAVE', documentOf(ASHA, [lineOf(service, 8, 50)]));
  const inStock = (itemId: number) =>
    shop.company().get('SELECT item_stock_quantity AS quantity FROM kb_items WHERE item_id = ?', itemId);
  for (const to of [3, 1] as const) expect(await ask('ITEMS_CONVERT_TYPE', { to })).toMatchObject({ ok: true });
  expect([inStock(service), inStock(OIL)]).toEqual([{ quantity: 0 }, { quantity: 5 }]);
  await ask('SALE_SAVE', documentOf(ASHA, [lineOf(service, 1, 50)]));
  expect(inStock(service)).toEqual({ quantity: -1 });

  const single = await addItem({ itemName: 'Grinding', itemType: 3 });
  await ask('SALE_SAVE', documentOf(ASHA, [lineOf(single, 8, 50)]));
  await changeItem(single, { itemType: 1, stockQuantity: 5, atPrice: 40 });
  expect(inStock(single)).toEqual({ quantity: 5 });
  await changeItem(single, { stockQuantity: 0 });
  expect(inStock(single)).toEqual({ quantity: 0 });
});
