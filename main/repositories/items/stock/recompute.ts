import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { QUANTITY_DUST } from '@shared/items/stock-directions';
import { countedQuantity } from './counted-stock';
import { computeItemStockValue, valueStock } from './valuation';

/** Stores the quantity and the value of an item's stock. To be called after every write that moved it. */
export function recomputeItemStock(db: DataSource, itemId: number): void {
  const quantity = countedQuantity(db, itemId);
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
