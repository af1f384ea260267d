import { registerSerialNumberHandlers } from '@main/ipc/item-tracking';
import { registerItemsIpcHandlers } from '@main/ipc/items';
import type { ItemSavePayload, NewItemImage, StockAdjustmentPayload } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, expect } from 'vitest';
import { ask } from './open-company';
import { openShopForTests } from './shop';

/** The shop for tests, with the requests of its items served as well. */
export function openStockedShopForTests() {
  const shop = openShopForTests();
  beforeAll(() => {
    registerItemsIpcHandlers();
    registerSerialNumberHandlers();
  });
  const newest = (table: string) => shop.column(`SELECT max(rowid) FROM ${table}`)[0] as number;
  const pairs = (sql: string, itemId: number) =>
    Object.fromEntries(shop.company().values<[string, number]>(sql, itemId));
  return {
    ...shop,
    /** Saves a pen, but for what is given. Answers its id. */
    async addItem(item: ItemSavePayload = {}, images: NewItemImage[] = []) {
      const answer = await ask('ITEMS_SAVE', { itemName: 'Pen', ...item }, null, null, images);
      expect(answer).toBe(ErrorCode.ERROR_ITEM_SAVE_SUCCESS);
      return newest('kb_items');
    },
    async changeItem(itemId: number, changes: ItemSavePayload) {
      expect(await ask('ITEMS_UPDATE', { itemId, ...changes })).toBe(ErrorCode.ERROR_ITEM_SAVE_SUCCESS);
      return (await ask('ITEMS_GET_BY_ID', itemId))!;
    },
    /** Adds one piece, but for what is given. Answers the adjustment's id. */
    async adjust(itemId: number, more: Partial<StockAdjustmentPayload> = {}) {
      const answer = await ask('STOCK_ADJUSTMENT_SAVE', { itemId, type: 'ADD', qty: 1, ...more });
      expect(answer).toBe(ErrorCode.ERROR_ITEM_ADJ_SAVE_SUCCESS);
      return newest('kb_item_adjustments');
    },
    stockOf: (itemId: number) =>
      shop
        .company()
        .get<{ qty: number; value: number }>(
          'SELECT item_stock_quantity AS qty, item_stock_value AS value FROM kb_items WHERE item_id = ?',
          itemId,
        )!,
    /** The quantity of each batch number. */
    batchesOf: (itemId: number) =>
      pairs('SELECT ist_batch_number, ist_current_quantity FROM kb_item_stock_tracking WHERE ist_item_id = ?', itemId),
    /** The quantity of each serial number. */
    serialsOf: (itemId: number) =>
      pairs('SELECT serial_number, serial_current_quantity FROM kb_serial_details WHERE serial_item_id = ?', itemId),
    /** Every row that belongs to items, but for when it was last saved. */
    itemRows: () =>
      [
        'items',
        'item_adjustments',
        'item_stock_tracking',
        'adjustment_ist_mapping',
        'serial_details',
        'serial_mapping',
        'item_images',
        'item_units_mapping',
        'party_item_rate',
        'settings',
      ].map((table) =>
        shop
          .company()
          .all(`SELECT * FROM kb_${table}`)
          .map(({ item_date_modified: _, ...row }) => row),
      ),
  };
}
