import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { AdjustmentType } from '@shared/items/item-types';
import { QUANTITY_DUST, STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { computeItemStockValue, valueStock } from './valuation';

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

/** Stores the quantity and the value of an item's stock. To be called after every write that moved it. */
export function recomputeItemStock(db: DataSource, itemId: number): void {
  const quantity = getExpectedItemStockQuantity(db, itemId);
  writeStock(db, itemId, quantity, computeItemStockValue(db, itemId, quantity));
}

/** Stores these quantities with their values; for many items that is faster than one recompute each. */
export function storeStock(db: DataSource, quantities: ReadonlyMap<number, number>): void {
  for (const [itemId, value] of valueStock(db, quantities, { useTax: true })) {
    writeStock(db, itemId, quantities.get(itemId)!, value);
  }
}

/** Sold-out stock must be exactly 0, though 0.1 + 0.2 - 0.3 is not: else it would still count as in stock. */
function writeStock(db: DataSource, itemId: number, quantity: number, value: number): void {
  if (!Number.isFinite(value)) throw new Error(`Item ${itemId}: stock value is not a number`);
  const isSoldOut = Math.abs(quantity) < QUANTITY_DUST;
  const row = { item_stock_quantity: isSoldOut ? 0 : quantity, item_stock_value: isSoldOut ? 0 : value };
  if (!updateRow(db, 'kb_items', row, { item_id: itemId })) throw new Error(`Item ${itemId} not found`);
}

const STOCK_FIXED = 1010;
const STOCK_NOT_FIXED = 1011;

/** The recompute for callers whose own write stands even when it fails. */
export function fixItemStockQuantity(db: DataSource, itemId: number): typeof STOCK_FIXED | typeof STOCK_NOT_FIXED {
  try {
    recomputeItemStock(db, itemId);
    return STOCK_FIXED;
  } catch (error) {
    console.error(error);
    return STOCK_NOT_FIXED;
  }
}
