import type { DataSource } from '@main/db/data-source';
import { PURCHASE, PURCHASE_RETURN } from './arrivals';

/**
 * Popular goods have tens of thousands of lines, too many to read them all for each bill. So what was counted of an item
 * is kept while the file is open, and SQLite itself forgets it when anything changes that it was counted from, whoever
 * writes that. In a temporary table, a count is undone with a write that fails, and is no part of the file.
 */
const KEPT_COUNTS = `
  CREATE TEMP TABLE kept_counts (
    item_id INTEGER, what TEXT, up_to REAL, result TEXT, data_version INTEGER, PRIMARY KEY (item_id, what));`;

type Count = 'moves' | 'arrivals';

const forgetCount = (what: Count, condition: string): string =>
  `DELETE FROM kept_counts WHERE what = '${what}' AND ${condition};`;

type Row = 'OLD' | 'NEW';

const IS_PURCHASE = `txn_type IN (${PURCHASE}, ${PURCHASE_RETURN})`;

const IS_DISCOUNTED_PURCHASE = `txn_type = ${PURCHASE} AND txn_discount_amount + 0 > 0`;

const goodsOn = (txnId: string, condition = 'true'): string =>
  `(SELECT item_id FROM kb_transactions CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
    WHERE txn_id = ${txnId} AND ${condition})`;

/** Forgets what a row of these tables had its part in, as it was or as it is now. */
const forget: Readonly<Record<string, (row: Row) => string>> = {
  // A line decides what part of the discount the others on its bill have.
  kb_lineitems: (line) =>
    forgetCount('moves', `item_id = ${line}.item_id AND up_to >= ${line}.lineitem_txn_id`) +
    forgetCount(
      'arrivals',
      `item_id = ${line}.item_id
         AND EXISTS (SELECT 1 FROM kb_transactions WHERE txn_id = ${line}.lineitem_txn_id AND ${IS_PURCHASE})`,
    ) +
    forgetCount('arrivals', `item_id IN ${goodsOn(`${line}.lineitem_txn_id`, IS_DISCOUNTED_PURCHASE)}`),
  kb_item_adjustments: (adjustment) => forgetCount('arrivals', `item_id = ${adjustment}.item_adj_item_id`),
  // A return to a supplier takes its goods from the bill that it is linked with.
  kb_linked_transactions: (link) =>
    forgetCount('arrivals', `item_id IN ${goodsOn(`${link}.txn_destination_id`, IS_PURCHASE)}`),
};

/** A document comes and goes without lines. In between, its goods may get another way, place or price. */
const FORGET_CHANGED_DOCUMENT = `
  CREATE TEMP TRIGGER forget_moves AFTER UPDATE OF txn_type ON kb_transactions WHEN OLD.txn_type <> NEW.txn_type
  BEGIN ${forgetCount('moves', `item_id IN ${goodsOn('NEW.txn_id')}`)} END;
  CREATE TEMP TRIGGER forget_arrivals AFTER UPDATE ON kb_transactions WHEN OLD.${IS_PURCHASE} OR NEW.${IS_PURCHASE}
  BEGIN ${forgetCount('arrivals', `item_id IN ${goodsOn('NEW.txn_id')}`)} END;`;

function startKeeping(db: DataSource): void {
  if (db.get("SELECT 1 FROM temp.sqlite_schema WHERE name = 'kept_counts'")) return;
  const triggers = Object.entries(forget).map(
    ([table, sql]) => `
      CREATE TEMP TRIGGER ${table}_new AFTER INSERT ON ${table} BEGIN ${sql('NEW')} END;
      CREATE TEMP TRIGGER ${table}_gone AFTER DELETE ON ${table} BEGIN ${sql('OLD')} END;
      CREATE TEMP TRIGGER ${table}_changed AFTER UPDATE ON ${table} BEGIN ${sql('OLD')} ${sql('NEW')} END;`,
  );
  db.db.exec([KEPT_COUNTS, ...triggers, FORGET_CHANGED_DOCUMENT].join(''));
}

/** Another program may have written into the file; then nothing that was counted before is good any more. */
const DATA_VERSION = '(SELECT data_version FROM pragma_data_version)';

/** What was counted of an item, if it goes at least as far as is asked for. Else it is counted now, and kept. */
export function kept<Result>(db: DataSource, what: Count, itemId: number, upTo: number, count: () => Result): Result {
  startKeeping(db);
  const known = db.get<{ result: string }>(
    `SELECT result FROM kept_counts WHERE item_id = ? AND what = ? AND up_to >= ? AND data_version = ${DATA_VERSION}`,
    itemId,
    what,
    upTo,
  );
  if (known) return JSON.parse(known.result);
  const result = count();
  db.run(
    `INSERT OR REPLACE INTO kept_counts (item_id, what, up_to, result, data_version) SELECT ?, ?, ?, ?, ${DATA_VERSION}`,
    itemId,
    what,
    upTo,
    JSON.stringify(result),
  );
  return result;
}
