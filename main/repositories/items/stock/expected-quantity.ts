import type { DataSource } from '@main/db/data-source';
import { AdjustmentType } from '@shared/items/item-types';
import { STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';

/** What an item holds by everything ever recorded for it, in its base unit. The item's id is given as SQL. */
export const expectedQuantityOf = (itemId: string): string => `(
  (SELECT total((quantity + ifnull(lineitem_free_quantity, 0))
     * CASE WHEN txn_type IN (${STOCK_OUT_TYPES}) THEN -1 WHEN txn_type IN (${STOCK_IN_TYPES}) THEN 1 ELSE 0 END)
   FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id WHERE item_id = ${itemId})
  + (SELECT total(CASE WHEN item_adj_type IN (${AdjustmentType.OPENING}, ${AdjustmentType.ADD}) THEN item_adj_quantity
       WHEN item_adj_type = ${AdjustmentType.REDUCE} THEN -item_adj_quantity END)
     FROM kb_item_adjustments WHERE item_adj_item_id = ${itemId}))`;

/** Takes the item's id twice. */
const EXPECTED_ITEM_QUANTITY_SQL = expectedQuantityOf('?');

export const getExpectedItemStockQuantity = (db: DataSource, itemId: number): number =>
  db.get<{ quantity: number | null }>(`SELECT ${EXPECTED_ITEM_QUANTITY_SQL} AS quantity`, itemId, itemId)?.quantity ??
  0;
