import { writeSettings } from '@main/repositories/settings/settings-store';
import { documentOf, lineOf } from '@main/testing/documents';
import { openStockedShopForTests } from '@main/testing/items';
import { ask } from '@main/testing/open-company';
import { ASHA, RICE } from '@main/testing/shop';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { expect, it } from 'vitest';

const shop = openStockedShopForTests();
const { addItem, changeItem, adjust, stockOf, batchesOf, serialsOf } = shop;

it('an adjustment is saved, read, changed and deleted, and the stock follows', async () => {
  await changeItem(RICE, { stockQuantity: 10, atPrice: 2, date: '2024-01-01' });
  const entered = { type: 'ADD' as const, qty: 5, atPrice: 12, reason: 'Count', date: '2024-05-10' };
  const adjId = await adjust(RICE, entered);
  expect(stockOf(RICE)).toEqual({ qty: 15, value: 80 });
  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId, type: 'ADD', qty: 5 });
  expect(await ask('STOCK_ADJUSTMENT_GET', adjId)).toEqual({
    adjId,
    itemId: RICE,
    ...entered,
    batches: [],
    serials: [],
  });
  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId, type: 'REDUCE', qty: 4, atPrice: null });
  expect(await ask('STOCK_ADJUSTMENT_GET', adjId)).toMatchObject({ type: 'REDUCE', atPrice: null });
  expect(stockOf(RICE)).toEqual({ qty: 6, value: 12 });
  expect(await ask('STOCK_ADJUSTMENT_DELETE', adjId)).toBe(ErrorCode.ERROR_ITEM_ADJ_DELETE_SUCCESS);
  expect(stockOf(RICE)).toEqual({ qty: 10, value: 20 });

  const OPENING = 1;
  expect(await ask('STOCK_ADJUSTMENT_GET', OPENING)).toBeNull();
  expect(await ask('STOCK_ADJUSTMENT_DELETE', OPENING)).toBe('The opening stock is changed on the item form.');
  expect(await ask('STOCK_ADJUSTMENT_UPDATE', { adjId, ...entered })).toBe('Adjustment not found.');
  expect(await ask('STOCK_ADJUSTMENT_SAVE', { itemId: 999, ...entered })).toBe('Item not found.');
  const itemId = await addItem({ itemType: 3 });
  expect(await ask('STOCK_ADJUSTMENT_SAVE', { itemId, ...entered })).toBe('A service has no stock to adjust.');
});

it('an item that is sold out in fractions holds exactly nothing', async () => {
  await adjust(RICE, { qty: 0.1, atPrice: 50 });
  await adjust(RICE, { qty: 0.2, atPrice: 50 });
  await adjust(RICE, { type: 'REDUCE', qty: 0.3 });
  expect(stockOf(RICE)).toEqual({ qty: 0, value: 0 });
});

it('pieces that were counted as part of a dozen are whole ones', async () => {
  const units = { baseUnitId: 1, secondaryUnitId: 2, conversionRate: 12 };
  const eggs = await addItem({ ...units, stockQuantity: 0.58333 });
  expect(stockOf(eggs).qty).toBe(7 / 12);
  const adjId = await adjust(eggs, { type: 'REDUCE', qty: 0.33333 });
  expect(stockOf(eggs).qty).toBeCloseTo(3 / 12, 12);
  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId, type: 'REDUCE', qty: 0.58333 });
  expect(stockOf(eggs).qty).toBe(0);
  await adjust(eggs, { qty: 9, batches: [{ batchNumber: 'b1', quantity: 0.41667 }] });
  expect([stockOf(eggs).qty, batchesOf(eggs)]).toEqual([5 / 12, { b1: 5 / 12 }]);
  // This is no count of pieces, so it stays.
  await adjust(eggs, { type: 'REDUCE', qty: 0.4 });
  expect(stockOf(eggs).qty).toBeCloseTo(5 / 12 - 0.4, 12);
  // Nor is what is weighed more finely.
  const gold = await addItem({ itemName: 'Gold', ...units, conversionRate: 1000, stockQuantity: 0.012345 });
  expect(stockOf(gold).qty).toBe(0.012345);
});

it('batches and serials decide the quantity, turn with an adjustment that keeps them, and can be taken off it', async () => {
  const batches = [
    { batchNumber: 'b1', quantity: 5 },
    { batchNumber: 'b2', quantity: 0 },
  ];
  const ofBatch = await adjust(RICE, { qty: 9, batches, serials: ['S9'] });
  const ofSerial = await adjust(RICE, { qty: 9, serials: [' S1', 'S1', ''] });
  const state = () => ({ ...batchesOf(RICE), ...serialsOf(RICE), all: stockOf(RICE).qty });
  expect(state()).toEqual({ b1: 5, S1: 1, all: 6 });
  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId: ofBatch, type: 'REDUCE', qty: 5 });
  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId: ofSerial, type: 'REDUCE', qty: 1 });
  expect(state()).toEqual({ b1: -5, S1: -1, all: -6 });
  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId: ofBatch, type: 'REDUCE', qty: 2, batches: [] });
  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId: ofSerial, type: 'REDUCE', qty: 1, serials: [] });
  expect(state()).toEqual({ all: -3 });
  for (const adjId of [ofBatch, ofSerial]) await ask('STOCK_ADJUSTMENT_DELETE', adjId);
  expect(state()).toEqual({ all: 0 });
});

it('the history tells each movement in the unit it was entered in; open orders only reserve', async () => {
  const inPieces = { unitId: 15, unitMappingId: 7, freeQuantity: 1 };
  await changeItem(RICE, { stockQuantity: 10, atPrice: -1, date: '2024-05-10' });
  const sale = await shop.save({ refNumber: '7', lineItems: [lineOf(RICE, 2, 120, inPieces)] });
  const order = { txnType: 24, date: '2024-05-11', lineItems: [lineOf(RICE, 3, 1, { freeQuantity: 1 })] };
  const open = await shop.save(order);
  await shop.save({ ...order, txnType: 27, date: '2024-05-09' });
  shop.company().run('UPDATE kb_transactions SET txn_status = 4 WHERE txn_id = ?', await shop.save(order));

  const history = await ask('GET_ITEM_TRANSACTIONS', RICE);
  expect(history).toMatchObject([
    { txnId: open, type: 'Sale Order' },
    {
      txnId: sale,
      name: 'Asha',
      invoiceNo: '7',
      qty: 24,
      freeQty: 12,
      lineQty: 2,
      unitShortName: 'Pcs',
      pricePerUnit: 10,
      paymentStatus: 'Unpaid',
    },
    { id: 'adj-1', type: 'Opening Stock', date: '2024-05-10', qty: 10, pricePerUnit: null, amount: 0 },
    { type: 'Estimate', paymentStatus: '' },
  ]);
  expect(await ask('GET_ITEM_TRANSACTIONS', { id: RICE, start: 1, noOfRecords: 2 })).toEqual(history.slice(1, 3));
  expect((await ask('ITEMS_GET_LIST'))[1]).toMatchObject({ qty: 7, reservedQty: 4, availableQty: 3 });
  writeSettings(shop.company(), [{ key: 'BORVIK.ORDERFORMENABLED', value: '0' }]);
  expect((await ask('ITEMS_GET_LIST'))[1]).toMatchObject({ qty: 7, reservedQty: 0, availableQty: 7 });

  await shop.save({}, 'PURCHASE_SAVE');
  expect(await ask('ITEMS_PURCHASES_EXIST')).toBe(false);
  await adjust(RICE);
  expect(await ask('ITEMS_PURCHASES_EXIST')).toBe(true);
});

it.each(['plain', 'batch', 'serial'] as const)(
  'after any series of changes a %s item holds what was moved',
  async (kind) => {
    let seed = 7;
    const random = (below: number) => {
      seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
      return Math.floor((seed / 2 ** 32) * below);
    };
    const oneOf = <Choice>(choices: readonly Choice[]): Choice => choices[random(choices.length)]!;
    let lastSerial = 0;
    function goods() {
      const qty = 1 + random(4);
      const first = lastSerial;
      lastSerial += qty;
      const batchNumber = oneOf(['a', 'A', 'b', 'c']);
      return {
        qty,
        batches: kind === 'batch' ? [{ batchNumber, quantity: qty }] : undefined,
        serials: kind === 'serial' ? Array.from({ length: qty + 1 }, (_, at) => `S${first + (at % qty)}`) : undefined,
      };
    }
    shop.set('BORVIK.ITEMBATCHNUMBERENABLED');

    /** What each record moved, by its id. */
    const adjustments = new Map<number, number>();
    const sales = new Map<number, number>();
    const purchases = new Map<number, number>();
    let opening = 0;
    const anyOf = (records: Map<number, number>) => oneOf([...records.keys()]) as number | undefined;

    async function trade(records: Map<number, number>, type: 'SALE' | 'PURCHASE') {
      const txnId = oneOf([undefined, anyOf(records)]);
      if (txnId && random(2)) {
        await ask(`${type}_DELETE`, txnId);
        return records.delete(txnId);
      }
      const { qty, batches, serials } = goods();
      const line = lineOf(RICE, qty, 1 + random(9), { batchNumber: batches?.[0]?.batchNumber, serials });
      const saved = await ask(`${type}_SAVE`, documentOf(ASHA, [line], { txnId }));
      return records.set(saved.txnId, type === 'SALE' ? -qty : qty);
    }
    const steps = [
      () => changeItem(RICE, { itemName: `Rice ${random(99)}`, date: oneOf([null, '2024-04-01']) }),
      async () => {
        const { qty, batches, serials } = goods();
        opening = oneOf([qty, 0]);
        await changeItem(RICE, {
          stockQuantity: opening,
          ...(opening && { openingBatches: batches, openingSerials: serials }),
        });
      },
      async () => {
        const moved = goods();
        const sign = oneOf([1, -1]);
        adjustments.set(await adjust(RICE, { ...moved, type: sign > 0 ? 'ADD' : 'REDUCE' }), sign * moved.qty);
      },
      async () => {
        const adjId = anyOf(adjustments);
        if (!adjId) return;
        const moved = oneOf([goods(), { qty: Math.abs(adjustments.get(adjId)!) }]);
        const sign = oneOf([1, -1]);
        await ask('STOCK_ADJUSTMENT_UPDATE', { adjId, ...moved, type: sign > 0 ? 'ADD' : 'REDUCE' });
        adjustments.set(adjId, sign * moved.qty);
      },
      async () => {
        const adjId = anyOf(adjustments);
        if (adjId && random(2) && adjustments.delete(adjId)) await ask('STOCK_ADJUSTMENT_DELETE', adjId);
      },
      () => trade(sales, 'SALE'),
      () => trade(purchases, 'PURCHASE'),
    ];

    const sum = (numbers: number[]) => numbers.reduce((total, each) => total + each, 0);
    for (let step = 0; step < 400; step++) {
      await oneOf(steps)();
      const moved = opening + sum([...adjustments.values(), ...sales.values(), ...purchases.values()]);
      expect(stockOf(RICE).qty).toBe(moved);
      expect(sum(Object.values({ ...batchesOf(RICE), ...serialsOf(RICE) }))).toBe(kind === 'plain' ? 0 : moved);
    }
  },
);
