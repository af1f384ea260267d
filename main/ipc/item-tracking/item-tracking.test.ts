import { itemBatchReport } from '@main/repositories/item-tracking/batch-report';
import { lineOf } from '@main/testing/documents';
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

it('a box sold piece by piece is empty, and a mistyped batch goes with the edit that mends it', async () => {
  shop.set(Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER);
  const txnId = await shop.save(rice(1, { batchNumber: 'typo' }), 'PURCHASE_SAVE');
  await shop.save({ txnId, ...rice(1, { batchNumber: 'box' }) }, 'PURCHASE_SAVE');
  for (let piece = 0; piece < 12; piece++) await shop.save(rice(1 / 12, { batchNumber: 'box' }));
  expect(batchesOf(RICE)).toEqual({ box: 0 });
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
