import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { AdjustmentType } from '@shared/items/item-types';
import { QUANTITY_DUST, STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { kept } from './kept-counts';
import { isOnOneOf } from './movements';
import { isPopular } from './popular';
import { computeItemStockValue, valueStock } from './valuation';

/** What the lines of an item have moved, on all documents or on some. */
const movedOf = (itemId: string, documents = ''): string =>
  `(SELECT total((quantity + ifnull(lineitem_free_quantity, 0))
     * CASE WHEN txn_type IN (${STOCK_OUT_TYPES}) THEN -1 WHEN txn_type IN (${STOCK_IN_TYPES}) THEN 1 ELSE 0 END)
   FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id WHERE item_id = ${itemId} ${documents})`;

/** Payments, the types up to this one, have no lines. */
const MOVING_NOTHING = `txn_type > ${TxnTypeConstant.TXN_TYPE_CASHOUT} AND txn_type NOT IN (${STOCK_IN_TYPES}, ${STOCK_OUT_TYPES})`;

/** The same of popular goods. Nearly all their lines are on sales, so these are told by being on no other document. */
const MOVED_OF_POPULAR = `(SELECT total((quantity + ifnull(lineitem_free_quantity, 0))
     * CASE WHEN ${isOnOneOf(`txn_type IN (${STOCK_IN_TYPES})`)} THEN 1 WHEN ${isOnOneOf(MOVING_NOTHING)} THEN 0 ELSE -1 END)
   FROM kb_lineitems WHERE item_id = @itemId AND lineitem_txn_id <= @last)`;

const adjustedOf = (itemId: string): string =>
  `(SELECT total(CASE WHEN item_adj_type IN (${AdjustmentType.OPENING}, ${AdjustmentType.ADD}) THEN item_adj_quantity
       WHEN item_adj_type = ${AdjustmentType.REDUCE} THEN -item_adj_quantity END)
   FROM kb_item_adjustments WHERE item_adj_item_id = ${itemId})`;

/** What an item holds by everything ever recorded for it, in its base unit. The item's id is given as SQL. */
export const expectedQuantityOf = (itemId: string): string => `(${movedOf(itemId)} + ${adjustedOf(itemId)})`;

/** Takes the item's id twice. */
const EXPECTED_ITEM_QUANTITY_SQL = expectedQuantityOf('?');

export const getExpectedItemStockQuantity = (db: DataSource, itemId: number): number =>
  db.get<{ quantity: number | null }>(`SELECT ${EXPECTED_ITEM_QUANTITY_SQL} AS quantity`, itemId, itemId)?.quantity ??
  0;

/** Nearly all that is written or corrected is among so many of the latest documents. */
const RECENT = 1024;

/** The same, but what older documents have moved is counted once and kept. */
function countQuantity(db: DataSource, itemId: number): number {
  const count = (sql: string, last: number) =>
    db.get<{ quantity: number }>(`SELECT ${sql} AS quantity`, { itemId, last })!.quantity;
  const newest = db.get<{ txnId: number | null }>('SELECT max(txn_id) AS txnId FROM kb_transactions')?.txnId ?? 0;
  const lastOfOlder = Math.floor(newest / RECENT - 1) * RECENT;
  const older = kept(db, 'moves', itemId, lastOfOlder, () => {
    const moved = isPopular(db, itemId) ? MOVED_OF_POPULAR : movedOf('@itemId', 'AND lineitem_txn_id <= @last');
    return { last: lastOfOlder, quantity: count(moved, lastOfOlder) };
  });
  const sinceThen = `${movedOf('@itemId', 'AND lineitem_txn_id > @last')} + ${adjustedOf('@itemId')}`;
  return older.quantity + count(sinceThen, older.last);
}

/** Stores the quantity and the value of an item's stock. To be called after every write that moved it. */
export function recomputeItemStock(db: DataSource, itemId: number): void {
  const counted = countQuantity(db, itemId);
  const item = db.get<{ stored: number | null }>(
    'SELECT item_stock_quantity AS stored FROM kb_items WHERE item_id = ?',
    itemId,
  );
  const stored = item?.stored ?? 0;
  // The last place of a sum depends on where it was split. Stock that did not move keeps its figure.
  const quantity = Math.abs(counted - stored) < QUANTITY_DUST ? stored : counted;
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
