import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { AdjustmentType } from '@shared/items/item-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { changeIstQuantity } from './batches';

/** A batch or a serial number, by the id of its record. */
interface Named {
  itemId: number;
  id: number;
  /** Of a serial number. */
  text?: string;
}

/** The batches in which a purchase has brought goods, or the opening stock or another adjustment. */
const NAMED_BATCHES = {
  purchase: `SELECT item_id AS itemId, lineitem_ist_id AS id FROM kb_lineitems
    WHERE lineitem_txn_id = ? AND lineitem_ist_id IS NOT NULL ORDER BY lineitem_id`,
  adjustment: `SELECT ist_item_id AS itemId, ist_id AS id
    FROM kb_adjustment_ist_mapping JOIN kb_item_stock_tracking ON ist_id = adjustment_ist_mapping_ist_id
    WHERE adjustment_ist_mapping_adjustment_id = ? ORDER BY adjustment_ist_mapping_id`,
};

const SERIALS_OF = `SELECT serial_item_id AS itemId, serial_id AS id, ifnull(serial_number, '') AS text
  FROM kb_serial_mapping JOIN kb_serial_details ON serial_id = serial_mapping_serial_id`;

/** The numbers of the pieces that came so. */
const NAMED_SERIALS = {
  purchase: `${SERIALS_OF} JOIN kb_lineitems ON lineitem_id = serial_mapping_lineitem_id
    WHERE lineitem_txn_id = ? ORDER BY serial_mapping_id`,
  adjustment: `${SERIALS_OF} WHERE serial_mapping_adj_id = ? ORDER BY serial_mapping_id`,
};

const batchCameInOtherwise = (db: DataSource, istId: number): boolean =>
  db.get(
    `SELECT 1 FROM kb_item_stock_tracking WHERE ist_id = @istId AND (ist_opening_quantity > 0
       OR EXISTS (SELECT 1 FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
         WHERE lineitem_ist_id = ist_id AND txn_type = ${Type.TXN_TYPE_PURCHASE})
       OR EXISTS (SELECT 1 FROM kb_adjustment_ist_mapping
           JOIN kb_item_adjustments ON item_adj_id = adjustment_ist_mapping_adjustment_id
         WHERE adjustment_ist_mapping_ist_id = ist_id AND item_adj_type <> ${AdjustmentType.REDUCE}))`,
    { istId },
  ) !== undefined;

/** Whatever names the one batch names the other from now on, with its values. */
function replaceBatch(db: DataSource, ids: { from: number; to: number }): void {
  db.run(
    `UPDATE kb_lineitems SET (lineitem_ist_id, lineitem_mrp, lineitem_batch_number, lineitem_serial_number,
         lineitem_size, lineitem_expiry_date, lineitem_manufacturing_date) =
       (SELECT ist_id, nullif(ist_mrp, 0), ist_batch_number, ist_serial_number, ist_size,
          substr(ist_expiry_date, 1, 10) || ' 00:00:00', substr(ist_manufacturing_date, 1, 10) || ' 00:00:00'
        FROM kb_item_stock_tracking WHERE ist_id = @to)
     WHERE lineitem_ist_id = @from`,
    ids,
  );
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

const serialCameInOtherwise = (db: DataSource, serialId: number): boolean =>
  db.get(
    `SELECT 1 FROM kb_serial_mapping
       LEFT JOIN kb_lineitems ON lineitem_id = serial_mapping_lineitem_id LEFT JOIN kb_transactions ON txn_id = lineitem_txn_id
       LEFT JOIN kb_item_adjustments ON item_adj_id = serial_mapping_adj_id
     WHERE serial_mapping_serial_id = ? AND (txn_type = ${Type.TXN_TYPE_PURCHASE} OR item_adj_type <> ${AdjustmentType.REDUCE})`,
    serialId,
  ) !== undefined;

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

/** How many characters two texts have in common at their ends: a mistyped one differs in its middle, if anywhere. */
function likeness(one = '', other = ''): number {
  const shorter = Math.min(one.length, other.length);
  let start = 0;
  while (start < shorter && one[start] === other[start]) start++;
  let end = 0;
  while (end < shorter - start && one.at(-1 - end) === other.at(-1 - end)) end++;
  return start + end;
}

/** Each with the one that stands in its place: the most alike, and otherwise the next. */
function pairs(gone: readonly Named[], come: readonly Named[]): { from: number; to: number }[] {
  const left = [...come];
  return gone.map(({ id, text }) => {
    const scores = left.map((other) => likeness(text, other.text));
    const [successor] = left.splice(scores.indexOf(Math.max(...scores)), 1);
    return { from: id, to: successor!.id };
  });
}

/** What others stand for now. Where a batch or a piece of the same item came or went besides, nobody can tell. */
function replaced(before: readonly Named[], after: readonly Named[]) {
  const without = (list: readonly Named[], others: readonly Named[]) => {
    const otherIds = new Set(others.map(({ id }) => id));
    return [...new Map(list.map((named) => [named.id, named])).values()].filter(({ id }) => !otherIds.has(id));
  };
  const [gone, come] = [without(before, after), without(after, before)];
  return [...new Set(gone.map(({ itemId }) => itemId))].flatMap((item) => {
    const ofItem = (list: readonly Named[]) => list.filter(({ itemId }) => itemId === item);
    return ofItem(gone).length === ofItem(come).length ? pairs(ofItem(gone), ofItem(come)) : [];
  });
}

/**
 * Runs a write that may correct the batches and the numbers in which goods came. What was sold of a batch or a number
 * that came in with nothing else was sold of these goods, so it follows them to what they are called now.
 */
export function correctingTracking<Result>(
  db: DataSource,
  arrival: keyof typeof NAMED_BATCHES,
  /** None for goods that come in new. */
  id: number | undefined,
  write: () => Result,
): Result {
  if (!id) return write();
  const named = () => [NAMED_BATCHES, NAMED_SERIALS].map((sql) => db.all<Named>(sql[arrival], id));
  const [batches, serials] = named();
  const result = write();
  const [newBatches, newSerials] = named();
  for (const ids of replaced(batches!, newBatches!)) if (!batchCameInOtherwise(db, ids.from)) replaceBatch(db, ids);
  for (const ids of replaced(serials!, newSerials!)) if (!serialCameInOtherwise(db, ids.from)) replaceSerial(db, ids);
  return result;
}
