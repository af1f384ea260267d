import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { AdjustmentType } from '@shared/items/item-types';
import { STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { changeIstQuantity } from './batches';

/** A batch or a piece, by the id of its record. */
interface Named {
  itemId: number;
  id: number;
  /** A batch may have none. */
  number: string;
  lines: number;
}

const BATCHES_OF = `SELECT ist_item_id AS itemId, ist_id AS id, lower(ifnull(ist_batch_number, '')) AS number,
    count(*) AS lines
  FROM kb_item_stock_tracking`;

/** The batches in which a purchase has brought goods, or the opening stock or another adjustment. */
const NAMED_BATCHES = {
  purchase: `${BATCHES_OF} JOIN kb_lineitems ON lineitem_ist_id = ist_id
    WHERE lineitem_txn_id = ? GROUP BY ist_id ORDER BY min(lineitem_id)`,
  adjustment: `${BATCHES_OF} JOIN kb_adjustment_ist_mapping ON adjustment_ist_mapping_ist_id = ist_id
    WHERE adjustment_ist_mapping_adjustment_id = ? GROUP BY ist_id ORDER BY min(adjustment_ist_mapping_id)`,
};

const SERIALS_OF = `SELECT serial_item_id AS itemId, serial_id AS id, ifnull(serial_number, '') AS number, 1 AS lines
  FROM kb_serial_mapping JOIN kb_serial_details ON serial_id = serial_mapping_serial_id`;

/** The numbers of the pieces that came so. */
const NAMED_SERIALS = {
  purchase: `${SERIALS_OF} JOIN kb_lineitems ON lineitem_id = serial_mapping_lineitem_id
    WHERE lineitem_txn_id = ? ORDER BY serial_mapping_id`,
  adjustment: `${SERIALS_OF} WHERE serial_mapping_adj_id = ? ORDER BY serial_mapping_id`,
};

/** Finds a batch that is still named, though nothing brings it any more. */
const BATCH_LEFT_BEHIND = `SELECT 1 FROM kb_item_stock_tracking WHERE ist_id = ? AND NOT ifnull(ist_opening_quantity, 0) > 0
  AND NOT EXISTS (SELECT 1 FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
    WHERE lineitem_ist_id = ist_id AND txn_type = ${Type.TXN_TYPE_PURCHASE})
  AND NOT EXISTS (SELECT 1 FROM kb_adjustment_ist_mapping
      JOIN kb_item_adjustments ON item_adj_id = adjustment_ist_mapping_adjustment_id
    WHERE adjustment_ist_mapping_ist_id = ist_id AND item_adj_type <> ${AdjustmentType.REDUCE})`;

/** The same of a piece. */
const SERIAL_LEFT_BEHIND = `SELECT 1 FROM kb_serial_details WHERE serial_id = ? AND NOT EXISTS (
  SELECT 1 FROM kb_serial_mapping
    LEFT JOIN kb_lineitems ON lineitem_id = serial_mapping_lineitem_id LEFT JOIN kb_transactions ON txn_id = lineitem_txn_id
    LEFT JOIN kb_item_adjustments ON item_adj_id = serial_mapping_adj_id
  WHERE serial_mapping_serial_id = serial_id
    AND (txn_type = ${Type.TXN_TYPE_PURCHASE} OR item_adj_type <> ${AdjustmentType.REDUCE}))`;

/** Of a batch that something else brings, too, more was sold than that. */
const BATCH_OVERSOLD = 'SELECT 1 FROM kb_item_stock_tracking WHERE ist_id = ? AND ist_current_quantity < 0';

const NAMES_OTHER = `UPDATE kb_lineitems SET (lineitem_ist_id, lineitem_mrp, lineitem_batch_number, lineitem_serial_number,
    lineitem_size, lineitem_expiry_date, lineitem_manufacturing_date) =
  (SELECT ist_id, nullif(ist_mrp, 0), ist_batch_number, ist_serial_number, ist_size,
     substr(ist_expiry_date, 1, 10) || ' 00:00:00', substr(ist_manufacturing_date, 1, 10) || ' 00:00:00'
   FROM kb_item_stock_tracking WHERE ist_id = @to)`;

/** What was sold first names the other batch, until the one holds what it says. */
function moveOversold(db: DataSource, ids: { from: number; to: number }): void {
  const sold = db.all<{ lineId: number; quantity: number }>(
    `SELECT lineitem_id AS lineId, quantity + ifnull(lineitem_free_quantity, 0) AS quantity
     FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
     WHERE lineitem_ist_id = ? AND txn_type IN (${STOCK_OUT_TYPES}) ORDER BY txn_date, lineitem_id`,
    ids.from,
  );
  for (const { lineId, quantity } of sold) {
    if (!db.get(BATCH_OVERSOLD, ids.from)) return;
    db.run(`${NAMES_OTHER} WHERE lineitem_id = @lineId`, { to: ids.to, lineId });
    changeIstQuantity(db, ids.from, AdjustmentType.ADD, quantity);
    changeIstQuantity(db, ids.to, AdjustmentType.REDUCE, quantity);
  }
}

/** Whatever names the one batch names the other from now on, with its values. */
function replaceBatch(db: DataSource, ids: { from: number; to: number }): void {
  if (!db.get(BATCH_LEFT_BEHIND, ids.from)) {
    moveOversold(db, ids);
    return;
  }
  db.run(`${NAMES_OTHER} WHERE lineitem_ist_id = @from`, ids);
  db.run(
    `UPDATE kb_adjustment_ist_mapping SET adjustment_ist_mapping_ist_id = @to
     WHERE adjustment_ist_mapping_ist_id = @from`,
    ids,
  );
  db.run('UPDATE kb_item_adjustments SET item_adj_ist_id = @to WHERE item_adj_ist_id = @from', ids);
  const { quantity } = db.get<{ quantity: number }>(
    'DELETE FROM kb_item_stock_tracking WHERE ist_id = ? RETURNING ifnull(ist_current_quantity, 0) AS quantity',
    ids.from,
  )!;
  changeIstQuantity(db, ids.to, AdjustmentType.ADD, quantity);
}

/** Whatever names the one piece names it by the other number from now on, unless that would be a second piece. */
function replaceSerial(db: DataSource, ids: { from: number; to: number }): void {
  const { quantity } = db.get<{ quantity: number }>(
    'SELECT total(serial_current_quantity) AS quantity FROM kb_serial_details WHERE serial_id IN (@from, @to)',
    ids,
  )!;
  if (quantity !== 0 && quantity !== 1) return;
  db.run('UPDATE kb_serial_mapping SET serial_mapping_serial_id = @to WHERE serial_mapping_serial_id = @from', ids);
  db.run('DELETE FROM kb_serial_details WHERE serial_id = ?', ids.from);
  updateRow(db, 'kb_serial_details', { serial_current_quantity: quantity }, { serial_id: ids.to });
}

/** Whether so few characters were mistyped, left out or added. */
function differsByAtMost(slips: number, one: string, other: string): boolean {
  if (one === other || slips === 0) return one === other;
  if (one[0] === other[0]) return differsByAtMost(slips, one.slice(1), other.slice(1));
  return (
    differsByAtMost(slips - 1, one.slice(1), other.slice(1)) ||
    differsByAtMost(slips - 1, one.slice(1), other) ||
    differsByAtMost(slips - 1, one, other.slice(1))
  );
}

/** Those that stand on more lines of the one list than of the other. */
function without(list: readonly Named[], others: readonly Named[]): Named[] {
  const lines = new Map(others.map((other) => [other.id, other.lines]));
  return list.filter((named) => named.lines > (lines.get(named.id) ?? 0));
}

/**
 * Replaces each that was corrected by what stands for it now. Only the number tells them apart, if both have one: up to two
 * other characters are a slip of the pen, and more are other goods.
 */
function follow(
  db: DataSource,
  { before, after }: { before: readonly Named[]; after: readonly Named[] },
  isShort: (id: number) => unknown,
  replace: typeof replaceBatch,
): void {
  const come = new Set(without(after, before));
  for (const { itemId, id, number } of without(before, after).filter((gone) => isShort(gone.id))) {
    const within = (slips: number) =>
      [...come].find(
        (other) =>
          other.itemId === itemId && (!number || !other.number || differsByAtMost(slips, number, other.number)),
      );
    const successor = within(0) ?? within(1) ?? within(2);
    if (!successor) continue;
    come.delete(successor);
    replace(db, { from: id, to: successor.id });
  }
}

/**
 * Runs a write that may correct the batches and the numbers in which goods came. What was sold of a batch or a number
 * beyond what came in otherwise was sold of these goods: it follows them to what they are called now.
 */
export function correctingTracking<Result>(
  db: DataSource,
  arrival: keyof typeof NAMED_BATCHES,
  /** None for goods that come in new. */
  id: number | undefined,
  write: () => Result,
): Result {
  if (!id) return write();
  const batches = () => db.all<Named>(NAMED_BATCHES[arrival], id);
  const serials = () => db.all<Named>(NAMED_SERIALS[arrival], id);
  const [oldBatches, oldSerials] = [batches(), serials()];
  const result = write();
  const isShort = (id: number) => db.get(BATCH_LEFT_BEHIND, id) ?? db.get(BATCH_OVERSOLD, id);
  follow(db, { before: oldBatches, after: batches() }, isShort, replaceBatch);
  follow(db, { before: oldSerials, after: serials() }, (id) => db.get(SERIAL_LEFT_BEHIND, id), replaceSerial);
  return result;
}
