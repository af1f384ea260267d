import type { DataSource } from '@main/db/data-source';
import { STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { PURCHASE, PURCHASE_RETURN } from './arrivals';
import { getExpectedItemStockQuantity } from './expected-quantity';
import { latestLines, type StockLine } from './fifo';
import { loadStockLines } from './stock-lines';

/**
 * What has been counted of an item since the file was opened: its quantity, and its latest arrivals, which cover a given
 * quantity. Popular goods have tens of thousands of lines, too many to read them all for each bill. So SQLite itself keeps
 * the count up with whatever writes a line, and forgets what it cannot follow: NULL is counted anew from the first line.
 * As a temporary table it is undone with a write that fails, and is no part of the file.
 */
const COUNTED_STOCK = `CREATE TEMP TABLE counted_stock (
  item_id INTEGER PRIMARY KEY, quantity REAL, arrivals TEXT, covered REAL, data_version INTEGER);`;

type Row = 'OLD' | 'NEW';

const CHANGES = [
  ['INSERT', ['NEW']],
  ['DELETE', ['OLD']],
  ['UPDATE', ['OLD', 'NEW']],
] as const;

const PURCHASE_TYPES = [PURCHASE, PURCHASE_RETURN];

/** A line moves its item's stock when it comes, and back when it goes. Without its document nobody knows which way. */
const followLine = (line: Row): string =>
  `UPDATE counted_stock SET (quantity, arrivals) = (
     SELECT quantity ${line === 'NEW' ? '+' : '-'} ifnull(${line}.quantity + ifnull(${line}.lineitem_free_quantity, 0), 0)
         * CASE WHEN txn_type IN (${STOCK_OUT_TYPES}) THEN -1 WHEN txn_type IN (${STOCK_IN_TYPES}) THEN 1 ELSE 0 END,
       iif(txn_type IN (${PURCHASE_TYPES}), NULL, arrivals)
     FROM kb_transactions WHERE txn_id = ${line}.lineitem_txn_id)
   WHERE item_id = ${line}.item_id;`;

const forgetAdjusted = (adjustment: Row): string =>
  `DELETE FROM counted_stock WHERE item_id = ${adjustment}.item_adj_item_id;`;

const itemsOn = (txnId: string): string => `(SELECT item_id FROM kb_lineitems WHERE lineitem_txn_id = ${txnId})`;

/** The goods of a bill have another place or price when its date, supplier or discount changes. */
const forgetBill = (bill: Row): string =>
  `UPDATE counted_stock SET arrivals = NULL
   WHERE ${bill}.txn_type IN (${PURCHASE_TYPES}) AND item_id IN ${itemsOn(`${bill}.txn_id`)};`;

/** A return to a supplier takes its goods from the bill that it belongs to. */
const forgetReturn = (link: Row): string =>
  `UPDATE counted_stock SET arrivals = NULL
   WHERE (SELECT txn_type FROM kb_transactions WHERE txn_id = ${link}.txn_destination_id) = ${PURCHASE_RETURN}
     AND item_id IN ${itemsOn(`${link}.txn_destination_id`)};`;

const followed: readonly (readonly [table: string, follow: (row: Row) => string])[] = [
  ['kb_lineitems', followLine],
  ['kb_item_adjustments', forgetAdjusted],
  ['kb_transactions', forgetBill],
  ['kb_linked_transactions', forgetReturn],
];

/** A document whose lines are there already takes them along to its new type. */
const FOLLOW_TYPE = `CREATE TEMP TRIGGER counted_stock_type AFTER UPDATE OF txn_type ON kb_transactions
  WHEN OLD.txn_type <> NEW.txn_type BEGIN DELETE FROM counted_stock WHERE item_id IN ${itemsOn('NEW.txn_id')}; END;`;

function startCounting(db: DataSource): void {
  if (db.get("SELECT 1 FROM temp.sqlite_schema WHERE name = 'counted_stock'")) return;
  const triggers = followed.flatMap(([table, follow]) =>
    CHANGES.map(
      ([change, rows]) =>
        `CREATE TEMP TRIGGER ${table}_${change} AFTER ${change} ON ${table} BEGIN ${rows.map(follow).join(' ')} END;`,
    ),
  );
  db.db.exec([COUNTED_STOCK, ...triggers, FOLLOW_TYPE].join('\n'));
}

/** Another program may have written into the file; then nothing that was counted before is good any more. */
const KNOWN = 'counted_stock WHERE item_id = ? AND data_version = (SELECT data_version FROM pragma_data_version)';

/** What an item holds, in its base unit. */
export function countedQuantity(db: DataSource, itemId: number): number {
  startCounting(db);
  const known = db.get<{ quantity: number | null }>(`SELECT quantity FROM ${KNOWN}`, itemId)?.quantity;
  if (typeof known === 'number') return known;
  const quantity = getExpectedItemStockQuantity(db, itemId);
  db.run(
    `INSERT OR REPLACE INTO counted_stock (item_id, quantity, data_version)
     SELECT ?, ?, data_version FROM pragma_data_version`,
    itemId,
    quantity,
  );
  return quantity;
}

/** The latest arrivals of an item, newest first, that cover the quantity. */
export function latestArrivals(db: DataSource, itemId: number, quantity: number): readonly StockLine[] {
  startCounting(db);
  const known = db.get<{ arrivals: string | null }>(`SELECT arrivals FROM ${KNOWN} AND covered >= ?`, itemId, quantity);
  if (known?.arrivals) return JSON.parse(known.arrivals);
  // Some of what was sold may come back before the next purchase.
  const covered = 2 * quantity;
  const lines = loadStockLines(db, new Map([[itemId, covered]]), { useTax: true }).get(itemId) ?? [];
  const latest = latestLines(lines, covered);
  db.run(
    'UPDATE counted_stock SET arrivals = ?, covered = ? WHERE item_id = ?',
    JSON.stringify(latest),
    covered,
    itemId,
  );
  return latest;
}
