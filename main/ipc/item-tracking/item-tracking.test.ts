import { itemBatchReport } from '@main/repositories/item-tracking/batch-report';
import { documentOf, lineOf } from '@main/testing/documents';
import { openStockedShopForTests } from '@main/testing/items';
import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, BILAL, OIL, RICE } from '@main/testing/shop';
import type { Payload } from '@shared/ipc/schemas';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import type { BatchReportFilters } from '@shared/reports/rows/stock';
import { Queries } from '@shared/settings/keys';
import { expect, it } from 'vitest';
import { raisedText } from '../result';

const shop = openStockedShopForTests();
const { changeItem, batchesOf, serialsOf } = shop;

const [SALE, PURCHASE, SALE_RETURN, ORDER, CHALLAN] = [1, 2, 21, 24, 30];
const rice = (quantity: number, more: Partial<TxnLinePayload>) => ({ lineItems: [lineOf(RICE, quantity, 1, more)] });
const newestLine = () => shop.column('SELECT max(lineitem_id) FROM kb_lineitems')[0] as number;
const istType = async () => (await ask('ITEMS_GET_BY_ID', RICE))!.itemIstType;

type TrackingPick = Omit<Payload<'ITEM_TRACKING_BATCHES_GET'>, 'itemId'>;

it('lines move the batch with their values, whatever the letter case, and the picker shows it as it was', async () => {
  const offered = async (pick: TrackingPick) =>
    (await ask('ITEM_TRACKING_BATCHES_GET', { itemId: RICE, ...pick })).map((row) => row.currentQuantity);
  await shop.save({ txnType: ORDER, ...rice(3, { batchNumber: 'b1' }) });
  expect(await offered({ txnType: SALE })).toEqual([]);
  await shop.save(rice(10, { batchNumber: 'b1', freeQuantity: 2 }), 'PURCHASE_SAVE');
  await shop.save({ txnType: ORDER, ...rice(1, { batchNumber: 'b1', expiryDate: '2025-01-31' }) });
  await shop.save(rice(4, { batchNumber: 'B1' }));

  expect(await istType()).toBe(1);
  expect(await offered({ txnType: SALE })).toEqual([8, 0]);
  expect(await offered({ txnType: SALE, lineItemId: newestLine() })).toEqual([12, 0]);
  expect(await offered({ txnType: SALE_RETURN, nameId: ASHA })).toEqual([8]);
  expect(await offered({ txnType: SALE_RETURN, nameId: BILAL })).toEqual([]);
});

it('a box sold piece by piece is empty, and a wrong batch or number goes with the edit that mends it', async () => {
  shop.set(Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER);
  const txnId = await shop.save(rice(1, { batchNumber: 'typo' }), 'PURCHASE_SAVE');
  await shop.save({ txnId, ...rice(1, { batchNumber: 'box' }) }, 'PURCHASE_SAVE');
  for (let piece = 0; piece < 12; piece++) await shop.save(rice(1 / 12, { batchNumber: 'box' }));
  expect(batchesOf(RICE)).toEqual({ box: 0 });

  const adjId = await shop.adjust(OIL, { serials: ['8901030895562'] });
  await ask('STOCK_ADJUSTMENT_UPDATE', { adjId, type: 'ADD', qty: 1, serials: ['S1'] });
  expect(serialsOf(OIL)).toEqual({ S1: 1 });
});

it.each(['purchase', 'opening stock', 'adjustment'])(
  'what is added and corrected on the %s that brought a batch holds for what was sold and came back of it',
  async (arrival) => {
    shop.set(Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER);
    const wrong = { batchNumber: 'b1', expiryDate: '2025-01-01' };
    const right = { batchNumber: 'b1', expiryDate: '2026-11-30', mrp: 55, modelNumber: 'Forte', size: '100 ml' };
    const id: { txnId?: number; adjId?: number } = {};
    const bring = async (batch: object) => {
      const batches = [{ ...batch, quantity: 10 }];
      if (arrival === 'purchase') id.txnId = await shop.save({ txnId: id.txnId, ...rice(10, batch) }, 'PURCHASE_SAVE');
      else if (arrival === 'opening stock') await changeItem(RICE, { openingBatches: batches });
      else if (id.adjId) await ask('STOCK_ADJUSTMENT_UPDATE', { adjId: id.adjId, type: 'ADD', qty: 10, batches });
      else id.adjId = await shop.adjust(RICE, { batches });
    };
    await bring(wrong);
    const sold = await shop.save(rice(4, wrong));
    const back = await shop.save(rice(1, wrong), 'SALE_RETURN_SAVE');
    await bring(right);

    const held = () => itemBatchReport(shop.company(), {}).map((row) => [row.expiryDate, row.currentQuantity]);
    expect(held()).toEqual([['2026-11-30', 7]]);
    for (const txnId of [sold, back]) {
      const [line] = (await ask('SALE_GET_BY_ID', txnId)).lineItems;
      expect(line).toMatchObject({
        lineitemExpiryDate: '2026-11-30 00:00:00',
        lineitemMrp: 55,
        lineitemSize: '100 ml',
      });
    }
    await shop.save({ txnId: sold, ...rice(4, right) });
    expect(held()).toEqual([['2026-11-30', 7]]);
  },
);

it('what was sold follows a batch that gets its number, or turns out to be that of another line', async () => {
  const [b1, b2] = [
    { batchNumber: 'b1', expiryDate: '2026-01-31' },
    { batchNumber: 'b2', expiryDate: '2026-02-28' },
  ];
  const bill = (...batches: object[]) => ({ lineItems: batches.map((batch) => lineOf(RICE, 10, 1, batch)) });
  const txnId = await shop.save(bill({ expiryDate: '2026-01-31' }, { batchNumber: 'b2' }, b2), 'PURCHASE_SAVE');
  await shop.save({
    lineItems: [{ expiryDate: '2026-01-31' }, { batchNumber: 'b2' }].map((of) => lineOf(RICE, 2, 1, of)),
  });
  await shop.save({ txnId, ...bill(b1, b2, b2) }, 'PURCHASE_SAVE');
  expect(batchesOf(RICE)).toEqual({ b1: 8, b2: 18 });
});

it.each(['purchase', 'opening stock', 'adjustment'])(
  'numbers corrected on the %s that brought the pieces are those of the pieces that were sold',
  async (arrival) => {
    const id: { txnId?: number; adjId?: number } = {};
    const bring = async (...serials: string[]) => {
      if (arrival === 'purchase')
        id.txnId = await shop.save({ txnId: id.txnId, ...rice(3, { serials }) }, 'PURCHASE_SAVE');
      else if (arrival === 'opening stock') await changeItem(RICE, { openingSerials: serials });
      else if (id.adjId) await ask('STOCK_ADJUSTMENT_UPDATE', { adjId: id.adjId, type: 'ADD', qty: 3, serials });
      else id.adjId = await shop.adjust(RICE, { serials });
    };
    await bring('SN-1001', 'SN-2002', 'SN-3003');
    const sold = await shop.save(rice(1, { serials: ['SN-1001'] }));
    const back = await shop.save(rice(1, { serials: ['SN-3003'] }));
    await shop.save(rice(1, { serials: ['SN-3003'] }), 'SALE_RETURN_SAVE');
    // The dialog puts the last number that was typed first.
    await bring('SN-303', 'SN-1O01', 'SN-2002');

    expect(serialsOf(RICE)).toEqual({ 'SN-1O01': 0, 'SN-2002': 1, 'SN-303': 1 });
    const numbersOn = async (txnId: number) => Object.values(await ask('ITEM_TRACKING_TXN_SERIALS_GET', txnId));
    expect([await numbersOn(sold), await numbersOn(back)]).toEqual([[['SN-1O01']], [['SN-303']]]);
    await expect(shop.save(rice(1, { serials: ['SN-1O01'] }))).rejects.toThrow('not in stock');
    await shop.save(rice(1, { serials: ['SN-1O01'] }), 'SALE_RETURN_SAVE');
  },
);

it('a number that was sold before its bill came stays sold when the bill is corrected to it', async () => {
  const txnId = await shop.save(rice(1, { serials: ['S'] }), 'PURCHASE_SAVE');
  await shop.save(rice(1, { serials: ['S1'] }));
  await shop.save({ txnId, ...rice(1, { serials: ['S1'] }) }, 'PURCHASE_SAVE');
  expect(serialsOf(RICE)).toEqual({ S1: 0 });
  await shop.save(rice(1, { serials: ['S2'] }));
  // Two were sold, and one was bought: the other still waits for its bill.
  await shop.save({ txnId, ...rice(1, { serials: ['S2'] }) }, 'PURCHASE_SAVE');
  expect(serialsOf(RICE)).toEqual({ S1: -1, S2: 0 });
});

it('what was sold keeps its number and its batch when the bill is corrected to other goods', async () => {
  const [phone, medicine] = [
    { itemId: RICE, from: { serials: ['SN-1001'] }, to: { serials: ['SN-1234'] } },
    { itemId: OIL, from: { batchNumber: 'FG103' }, to: { batchNumber: 'FH217' } },
  ];
  const lines = (values: 'from' | 'to') => ({
    lineItems: [phone, medicine].map(({ itemId, ...named }) => lineOf(itemId, 1, 1, named[values])),
  });
  const bill = await shop.save(lines('from'), 'PURCHASE_SAVE');
  const sold = await shop.save(lines('from'));
  await shop.save({ txnId: bill, ...lines('to') }, 'PURCHASE_SAVE');

  expect(serialsOf(RICE)).toEqual({ 'SN-1001': -1, 'SN-1234': 1 });
  expect(Object.values(await ask('ITEM_TRACKING_TXN_SERIALS_GET', sold))).toEqual([['SN-1001']]);
  const [, line] = (await ask('SALE_GET_BY_ID', sold)).lineItems;
  expect(line).toMatchObject({ lineitemBatchNumber: 'FG103' });
});

it('of a batch that came twice, what was sold beyond the other delivery follows the corrected one', async () => {
  const lines = (quantity: number, more: object = {}) => ({
    lineItems: [lineOf(RICE, quantity, 10, { batchNumber: 'S1', ...more })],
  });
  const txnId = await shop.save(lines(24), 'PURCHASE_SAVE');
  await shop.save(lines(14));
  await shop.save(lines(12), 'PURCHASE_SAVE');
  await shop.save({ txnId, ...lines(24, { expiryDate: '2029-03-31' }) }, 'PURCHASE_SAVE');
  const held = itemBatchReport(shop.company(), {}).map((row) => [row.expiryDate, row.currentQuantity]);
  expect(held).toEqual([
    [null, 12],
    ['2029-03-31', 10],
  ]);
});

it('what was sold stays with a batch that came in with another bill too', async () => {
  const bill = await shop.save(rice(10, { batchNumber: 'b1' }), 'PURCHASE_SAVE');
  await shop.save(rice(10, { batchNumber: 'b1' }), 'PURCHASE_SAVE');
  await shop.save(rice(4, { batchNumber: 'b1' }));
  await shop.save({ txnId: bill, ...rice(10, { batchNumber: 'b2' }) }, 'PURCHASE_SAVE');
  expect(batchesOf(RICE)).toEqual({ b1: 6, b2: 10 });
});

it('an edit changes how an item is tracked only when its way is switched off', async () => {
  shop.set(Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER);
  const txnId = await shop.save(rice(1, { batchNumber: 'b1' }));
  await shop.save({ txnId, ...rice(1, { serials: ['S1'] }) });
  expect(await istType()).toBe(1);
  shop.set(Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER, '0');
  await shop.save({ txnId, ...rice(1, { serials: ['S1'] }) });
  expect(await istType()).toBe(2);
});

it('tracking that is switched off stays off with old documents, and finds everything when it comes back', async () => {
  shop.set(Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER);
  shop.set(Queries.SETTING_ITEM_SERIAL_TRACKING_ENABLED);
  await changeItem(RICE, { stockQuantity: 30, openingBatches: [{ batchNumber: 'B1', quantity: 30 }] });
  await changeItem(OIL, { stockQuantity: 2, openingSerials: ['S1', 'S2'] });
  const lineItems = [lineOf(RICE, 2, 1, { batchNumber: 'B1' }), lineOf(OIL, 1, 1, { serials: ['S1'] })];
  const sale = await shop.save({ lineItems });
  const types = async () => [await istType(), (await ask('ITEMS_GET_BY_ID', OIL))!.itemIstType];
  for (const itemId of [RICE, OIL]) await changeItem(itemId, { itemIstType: 0 });
  await shop.save({ txnId: sale, lineItems });
  await ask('SALE_RETURN_SAVE', { ...documentOf(ASHA, lineItems), returnOfTxnId: sale });
  expect(await types()).toEqual([0, 0]);

  await changeItem(RICE, { itemIstType: 1 });
  await changeItem(OIL, { itemIstType: 2 });
  expect([batchesOf(RICE), serialsOf(OIL)]).toEqual([{ B1: 30 }, { S1: 1, S2: 1 }]);
  expect(await ask('ITEM_TRACKING_OPENING_GET', RICE)).toMatchObject({
    batches: [{ batchNumber: 'B1', quantity: 30 }],
  });
  await changeItem(RICE, { itemIstType: 0 });
  await shop.save(rice(1, { batchNumber: 'B2' }), 'PURCHASE_SAVE');
  expect(await types()).toEqual([1, 2]);
});

it('each kind of line is offered its own serials', async () => {
  const offered = async (pick: TrackingPick) =>
    (await ask('ITEM_TRACKING_SERIALS_GET', { itemId: RICE, ...pick }))
      .map(({ serialNumber, isChecked }) => (isChecked ? `[${serialNumber}]` : serialNumber))
      .join(' ');
  await shop.save(rice(3, { serials: ['A', 'B', 'C'] }), 'PURCHASE_SAVE');
  const bought = newestLine();
  await shop.save({ txnType: CHALLAN, ...rice(2, { serials: ['C', 'B'] }) });
  const delivered = newestLine();
  const txnId = await shop.save(rice(2, { serials: ['A', 'b'] }));
  const sold = newestLine();

  expect(serialsOf(RICE)).toEqual({ A: 0, B: 1, C: 1, b: -1 });
  expect(await ask('ITEM_TRACKING_TXN_SERIALS_GET', txnId)).toEqual({ [sold]: ['A', 'b'] });
  expect(await offered({ txnType: SALE })).toBe('B C');
  expect(await offered({ txnType: SALE, lineItemId: sold })).toBe('[A] B C [b]');
  expect(await offered({ txnType: SALE_RETURN, nameId: ASHA })).toBe('A b');
  expect(await offered({ txnType: SALE_RETURN, nameId: BILAL })).toBe('');
  expect(await offered({ txnType: PURCHASE })).toBe('');
  expect(await offered({ txnType: PURCHASE, lineItemId: bought })).toBe('[A] [B] [C]');
  expect(await offered({ txnType: CHALLAN, lineItemId: delivered, convertToSale: true })).toBe('C B');
  expect(await offered({ txnType: 11 })).toBe('A B C b');
});

it('whatever is in stock can go back to a supplier, his own goods first', async () => {
  const sentBack = { itemId: RICE, txnType: 23, nameId: ASHA };
  const batches = async () => (await ask('ITEM_TRACKING_BATCHES_GET', sentBack)).map((row) => row.batchNumber);
  const serials = async () => (await ask('ITEM_TRACKING_SERIALS_GET', sentBack)).map((row) => row.serialNumber);
  await changeItem(RICE, { openingSerials: ['S1', 'S2'] });
  await changeItem(RICE, { openingBatches: [{ batchNumber: 'E7', expiryDate: '2024-01-31', quantity: 10 }] });
  for (const [nameId, batchNumber, serial] of [
    [BILAL, 'b1', 'S3'],
    [ASHA, 'b2', 'S4'],
    [ASHA, 'b3', 'S5'],
  ] as const)
    await shop.save({ nameId, ...rice(1, { batchNumber, serials: [serial] }) }, 'PURCHASE_SAVE');
  await shop.save(rice(1, { batchNumber: 'b2', serials: ['S4'] }));
  expect([await batches(), await serials()]).toEqual([
    ['b3', 'E7', 'b1'],
    ['S5', 'S1', 'S2', 'S3'],
  ]);

  // What is left of a closed book may have been sold to anybody.
  shop.company().run("UPDATE kb_item_stock_tracking SET ist_opening_quantity = 1 WHERE ist_batch_number = 'E7'");
  const fromCustomer = await ask('ITEM_TRACKING_BATCHES_GET', { itemId: RICE, txnType: SALE_RETURN, nameId: ASHA });
  expect(fromCustomer.map((row) => row.batchNumber)).toEqual(['b2', 'E7']);
});

it('a scan finds an item by its code, batches by their model and serials by their number', async () => {
  shop.set(Queries.SETTING_ENABLE_ITEM_MODEL_NUMBER);
  shop.set(Queries.SETTING_ITEM_SERIAL_TRACKING_ENABLED);
  const scan = (code: string, txnType = SALE) => ask('ITEM_TRACKING_SCAN_GET', { code, txnType });
  await changeItem(OIL, { openingBatches: [{ modelNumber: 'm1', quantity: 1 }] });
  await changeItem(RICE, { itemCode: 'M1', openingBatches: [{ modelNumber: 'M1', quantity: 2 }] });
  expect(await scan(' M1 ')).toMatchObject({
    item: { itemId: RICE, istType: 1 },
    batches: [{ itemName: 'Rice' }, { itemName: 'Oil' }],
  });
  const itemId = await shop.addItem({ openingSerials: ['SN-1'] });
  await shop.adjust(itemId, { type: 'REDUCE', serials: ['SN-1'] });
  expect(await scan('sn-1')).toEqual({ item: null, batches: [], serials: [] });
  expect(await scan('sn-1', SALE_RETURN)).toMatchObject({ serials: [{ serialNumber: 'SN-1', itemName: 'Pen' }] });
});

it('a serial names the sale that took it or the purchase that brought it, to those who may see them', async () => {
  const listed = async () =>
    (await ask('SERIAL_NUMBERS_GET_BY_ITEM', RICE)).map((serial) => serial.saleRefNo ?? serial.purchaseRefNo);
  await shop.save({ refNumber: '7', ...rice(4, { serials: ['kept', 'sold', 'returned', 'lost'] }) }, 'PURCHASE_SAVE');
  await shop.save({ refNumber: '8', ...rice(3, { serials: ['sold', 'returned', 'lost'] }) });
  await shop.save(rice(2, { serials: ['returned', 'lost'] }), 'SALE_RETURN_SAVE');
  await shop.adjust(RICE, { type: 'REDUCE', serials: ['lost'] });
  expect(await listed()).toEqual(['7', '8', '7', undefined]);
  signInAs(shop.company(), SALESMAN_ROLE_ID);
  expect((await listed()).filter(Boolean)).toEqual([]);
});

const PURCHASE_RETURN = 'PURCHASE_RETURN_SAVE';
type Step = [move: Parameters<typeof shop.save>[1] | 'ADD' | 'REDUCE', refusal?: string];

it.each<[name: string, steps: Step[], inStock: number]>([
  ['bought twice', [['PURCHASE_SAVE'], ['PURCHASE_SAVE', 'in stock already']], 1],
  ['sold twice', [['PURCHASE_SAVE'], ['SALE_SAVE'], ['SALE_SAVE', 'S1 is not in stock']], 0],
  ['brought back twice', [['SALE_SAVE'], ['SALE_RETURN_SAVE'], ['SALE_RETURN_SAVE', 'in stock already']], 1],
  ['sold before its bill is entered', [['SALE_SAVE'], ['SALE_SAVE', 'not in stock'], ['PURCHASE_SAVE']], 0],
  [
    'sold and brought back before its bill is entered',
    [['SALE_SAVE'], ['SALE_RETURN_SAVE'], ['PURCHASE_SAVE'], ['PURCHASE_SAVE', 'in stock already']],
    1,
  ],
  [
    'sold once more before its bill is entered',
    [['SALE_SAVE'], ['SALE_RETURN_SAVE'], ['SALE_SAVE'], ['PURCHASE_SAVE'], ['SALE_SAVE', 'not in stock']],
    0,
  ],
  ['gone back', [['PURCHASE_SAVE'], [PURCHASE_RETURN], [PURCHASE_RETURN, 'not in stock'], ['PURCHASE_SAVE']], 1],
  ['lost and found', [['ADD'], ['ADD', 'in stock already'], ['REDUCE'], ['SALE_SAVE', 'not in stock'], ['ADD']], 1],
])('a piece that is %s is where it is', async (_name, steps, inStock) => {
  const serials = ['S1'];
  for (const [move, refusal] of steps) {
    const step =
      move === 'ADD' || move === 'REDUCE'
        ? ask('STOCK_ADJUSTMENT_SAVE', { itemId: RICE, type: move, qty: 1, serials })
        : shop.save(rice(1, { serials }), move);
    expect(await step.then(String, raisedText)).toMatch(refusal ?? /^\d+$|success/);
  }
  expect(serialsOf(RICE)).toEqual({ S1: inStock });
});

it('a piece that was sold on stays with its second customer when the first return is entered anew', async () => {
  const piece = rice(1, { serials: ['S1'] });
  await shop.save(piece, 'PURCHASE_SAVE');
  await shop.save(piece);
  const back = await shop.save(piece, 'SALE_RETURN_SAVE');
  await shop.save({ nameId: BILAL, ...piece });
  await ask('SALE_DELETE', back);
  await shop.save(piece, 'SALE_RETURN_SAVE');
  expect(serialsOf(RICE)).toEqual({ S1: 0 });
  await shop.save({ nameId: BILAL, ...piece }, 'SALE_RETURN_SAVE');
  expect(serialsOf(RICE)).toEqual({ S1: 1 });
});

it('a piece that came back and was sold on, or sent back and bought again, is not returned once more', async () => {
  const left = async (txnId: number) => Object.values(await ask('ITEM_TRACKING_TXN_SERIALS_GET', txnId, true));
  const bought = await shop.save(rice(3, { serials: ['A', 'B', 'C'] }), 'PURCHASE_SAVE');
  const sold = await shop.save(rice(2, { serials: ['A', 'B'] }));
  await shop.save({ returnOfTxnId: sold, ...rice(1, { serials: ['A'] }) }, 'SALE_RETURN_SAVE');
  await shop.save({ nameId: BILAL, ...rice(1, { serials: ['A'] }) });
  expect(await left(sold)).toEqual([['B']]);

  await shop.save({ returnOfTxnId: bought, ...rice(1, { serials: ['C'] }) }, 'PURCHASE_RETURN_SAVE');
  await shop.save(rice(1, { serials: ['C'] }), 'PURCHASE_SAVE');
  expect(await left(bought)).toEqual([]);
});

it('goods come and go with one number for each piece, and orders may name fewer', async () => {
  const numbered = (quantity: number, serials: string[], freeQuantity = 0) => rice(quantity, { serials, freeQuantity });
  const three = ['S1', 'S2', 'S3'];
  await shop.save(numbered(2, three, 1), 'PURCHASE_SAVE');
  const txnId = await shop.save(numbered(3, three));
  const wrong = 'one serial number for each piece: 3 chosen, 1 needed';
  await expect(shop.save(numbered(1, three), 'SALE_RETURN_SAVE')).rejects.toThrow(wrong);
  await expect(shop.save({ txnId, ...numbered(1, three) })).rejects.toThrow(wrong);
  await expect(shop.save({ txnType: CHALLAN, ...numbered(1, three) })).rejects.toThrow(wrong);
  await shop.save({ txnType: ORDER, ...numbered(3, ['S9']) });
  await shop.save({ txnId, ...numbered(1, ['S2']) });
  expect(serialsOf(RICE)).toEqual({ S1: 1, S2: 0, S3: 1, S9: 0 });
});

it('what an older program has stored wrongly stays as it is until it is mended', async () => {
  const bill = await shop.save(rice(2, { serials: ['S1', 'S2'] }), 'PURCHASE_SAVE');
  const [first, second] = [
    await shop.save(rice(1, { serials: ['S1'] })),
    await shop.save(rice(1, { serials: ['S2'] })),
  ];
  // The second invoice took S1 as well.
  shop.company().run("UPDATE kb_serial_details SET serial_current_quantity = -1 WHERE serial_number = 'S1'");
  shop.add('kb_serial_mapping', { serial_mapping_serial_id: 1, serial_mapping_lineitem_id: newestLine() });

  const odd = { S1: -1, S2: 0 };
  await shop.save({ txnId: bill, ...rice(2, { serials: ['S1', 'S2'] }) }, 'PURCHASE_SAVE');
  await shop.save({ txnId: first, ...rice(1, { serials: ['S1'] }) });
  await shop.save({ txnId: second, ...rice(1, { serials: ['S2', 'S1'] }) });
  expect(serialsOf(RICE)).toEqual(odd);
  await expect(shop.save(rice(1, { serials: ['S1'] }))).rejects.toThrow('S1 is not in stock');
  await shop.save({ txnId: second, ...rice(1, { serials: ['S2'] }) });
  expect(serialsOf(RICE)).toEqual({ S1: 0, S2: 0 });

  // The first invoice took the second record of S1.
  const record = shop.add('kb_serial_details', { serial_item_id: RICE, serial_number: 'S1' });
  shop.company().run(
    `UPDATE kb_serial_mapping SET serial_mapping_serial_id = ?
     WHERE serial_mapping_lineitem_id IN (SELECT lineitem_id FROM kb_lineitems WHERE lineitem_txn_id = ?)`,
    record,
    first,
  );
  await shop.save({ txnId: first, ...rice(1, { serials: ['S1'] }) });
  await expect(shop.save(rice(1, { serials: ['S1'] }))).rejects.toThrow('S1 is not in stock');
});

it('a serial is added, renamed and deleted, unless something recorded it', async () => {
  await changeItem(RICE, { openingSerials: ['A1'] });
  const save = (serialNumber: string, serialId?: number) =>
    ask('SERIAL_NUMBER_SAVE', { itemId: RICE, serialNumber, serialId });
  expect(await save(' ').catch(raisedText)).toBe('Error: Serial number is required');
  const { serialId } = await save('a1');
  await expect(save(' A1', serialId)).rejects.toThrow('Serial number A1 already exists for this item');
  const renamed = { serialId, serialItemId: RICE, serialNumber: 'A2', serialCurrentQuantity: 1 };
  expect(await save('A2', serialId)).toEqual(renamed);
  expect(await ask('SERIAL_NUMBERS_GET_BY_ITEM', RICE)).toMatchObject([{ serialNumber: 'A1' }, renamed]);
  await expect(ask('SERIAL_NUMBER_DELETE', 1)).rejects.toThrow('cannot be deleted');
  expect([await ask('SERIAL_NUMBER_DELETE', serialId), await ask('SERIAL_NUMBER_DELETE', serialId)]).toEqual([
    true,
    false,
  ]);
});

it.each<[filters: BatchReportFilters, batches: string]>([
  [{}, 'leap none march'],
  [{ showInactiveItems: true }, 'oil leap none march'],
  [{ showInactiveItems: true, itemId: OIL }, 'oil'],
  [{ showOnlyStockItem: true }, 'leap none'],
  [{ batchNumber: ' AR ', itemName: 'ric' }, 'march'],
  [{ expFrom: '2024-01', expTo: '2024-02' }, 'leap'],
  [{ expFrom: '2024-03-01', mfgTo: 'soon' }, 'march'],
])('the batch report filtered by %j lists %s', (filters, batches) => {
  for (const [ist_item_id, ist_batch_number, ist_current_quantity, ist_expiry_date] of [
    [RICE, 'march', 0, '2024-03-01'],
    [RICE, 'none', 1, null],
    [RICE, 'leap', 2, '2024-02-29 00:00:00'],
    [RICE, '', 3, null],
    [OIL, 'oil', 1, null],
  ])
    shop.add('kb_item_stock_tracking', { ist_item_id, ist_batch_number, ist_current_quantity, ist_expiry_date });
  shop.company().run('UPDATE kb_items SET item_is_active = 0 WHERE item_id = ?', OIL);
  expect(itemBatchReport(shop.company(), filters).map((row) => row.batchNumber)).toEqual(batches.split(' '));
});
