import { lineOf } from '@main/testing/documents';
import { openStockedShopForTests } from '@main/testing/items';
import { ask, signInAs } from '@main/testing/open-company';
import { RICE } from '@main/testing/shop';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { expect, it } from 'vitest';

const shop = openStockedShopForTests();
const { addItem, changeItem, adjust, stockOf } = shop;

const COST = 4321;

it('a salesman sees no purchase price and no sale but his own, of products and of services', async () => {
  await changeItem(RICE, { purchasePricePerUnit: COST, stockQuantity: 1 });
  const service = await addItem({ itemType: 3, purchasePricePerUnit: COST });
  const adjId = await adjust(RICE, { atPrice: COST });
  const both = (rate: number) => ({ lineItems: [lineOf(RICE, 1, rate), lineOf(service, 1, rate)] });
  await shop.save(both(COST), 'PURCHASE_SAVE');
  await shop.save(both(10));
  signInAs(shop.company(), SALESMAN_ROLE_ID);
  const txnId = await shop.save(both(20));

  expect(await ask('GET_ITEM_TRANSACTIONS', RICE)).toMatchObject([{ txnId }]);
  expect(await ask('GET_SERVICE_TRANSACTIONS', { itemId: service })).toMatchObject([{ txnId }]);
  const shown = [
    await ask('ITEMS_GET_LIST'),
    await ask('ITEMS_GET_BY_ID', RICE),
    await ask('STOCK_ADJUSTMENT_GET', adjId),
  ];
  expect(JSON.stringify(shown)).not.toContain(COST);

  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId, type: 'ADD', qty: 1, atPrice: null });
  expect(shop.column('SELECT item_adj_atprice FROM kb_item_adjustments')).toEqual([COST, COST]);
});

it('he cannot overwrite what he is not shown, nor change what has a right of its own', async () => {
  await changeItem(RICE, { purchasePricePerUnit: COST, stockQuantity: 2, atPrice: -1 });
  const userId = signInAs(shop.company(), SALESMAN_ROLE_ID);
  const hidden = { purchasePricePerUnit: 1, stockQuantity: 9, atPrice: 1, itemIstType: 0 };
  await changeItem(RICE, { ...hidden, itemName: 'Basmati', itemCategoryId: 1 });
  expect(stockOf(RICE)).toEqual({ qty: 2, value: 2 * COST });
  const itemId = await addItem({ ...hidden, openingSerials: ['S1'] });
  expect(stockOf(itemId).qty).toBe(0);

  for (const refused of [
    ask('ITEMS_UPDATE', { itemId, itemCategoryId: 2 }),
    ask('ITEMS_UPDATE', { itemId, itemIstType: 1 }),
    ask('ITEMS_UPDATE', { itemId }, null, ['S1']),
    ask('ITEMS_UPDATE', { itemId }, null, null, { add: [], deleteIds: [1] }),
  ])
    expect(await refused).toBe(ErrorCode.ERROR_URP_ACCESS_EDIT_ERROR);
  expect(
    shop
      .company()
      .values('SELECT activity_actor, activity_operation, activity_resource, activity_resource_id FROM urp_activity'),
  ).toEqual([
    [userId, 'action_modify', 80, RICE],
    [userId, 'action_add', 80, itemId],
  ]);
});
