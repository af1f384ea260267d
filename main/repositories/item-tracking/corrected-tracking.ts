import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { AdjustmentType } from '@shared/items/item-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { changeIstQuantity } from './batches';

/** A batch or a serial number, by the id of its record. */
interface Named {
  itemId: number;
  id: number;
  /** The number, or all that a batch is known by. */
  text: string;
}

const BATCHES_OF = `SELECT ist_item_id AS itemId, ist_id AS id, concat_ws(' ', ist_batch_number, ist_serial_number,
    ist_size, ist_mrp, substr(ist_expiry_date, 1, 10), substr(ist_manufacturing_date, 1, 10)) AS text
  FROM kb_item_stock_tracking`;

/** The batches in which a purchase has brought goods, or the opening stock or another adjustment. */
const NAMED_BATCHES = {
  purchase: `${BATCHES_OF} JOIN kb_lineitems ON lineitem_ist_id = ist_id
    WHERE lineitem_txn_id = ? ORDER BY lineitem_id`,
  adjustment: `${BATCHES_OF} JOIN kb_adjustment_ist_mapping ON adjustment_ist_mapping_ist_id = ist_id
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

/** Whether so few characters were mistyped, left out or added. */
function differsByAtMost(slips: number, one: string, other: string): boolean {
  if (one === other) return true;
  if (slips === 0) return false;
  let same = 0;
  while (same < one.length && one[same] === other[same]) same++;
  const [here, there] = [one.slice(same), other.slice(same)];
  const [hereAfter, thereAfter] = [here.slice(1), there.slice(1)];
  return (
    differsByAtMost(slips - 1, hereAfter, thereAfter) ||
    differsByAtMost(slips - 1, hereAfter, there) ||
    differsByAtMost(slips - 1, here, thereAfter)
  );
}

/** Each that was mistyped, with what stands for it now. Two characters are a slip of the pen; more are other goods. */
function mistyped(before: readonly Named[], after: readonly Named[]): { from: number; to: number }[] {
  const without = (list: readonly Named[], others: readonly Named[]) => {
    const otherIds = new Set(others.map(({ id }) => id));
    return [...new Map(list.map((named) => [named.id, named])).values()].filter(({ id }) => !otherIds.has(id));
  };
  const come = new Set(without(after, before));
  return without(before, after).flatMap(({ itemId, id, text }) => {
    const within = (slips: number) =>
      [...come].find((other) => other.itemId === itemId && differsByAtMost(slips, text, other.text));
    const successor = within(1) ?? within(2);
    if (!successor) return [];
    come.delete(successor);
    return { from: id, to: successor.id };
  });
}

/**
 * Runs a write that may correct the batches and the numbers in which goods came. What was sold of a batch or a number
 * that was mistyped there, and came in with nothing else, was sold of these goods: it follows them to their right name.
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
  for (const ids of mistyped(batches!, newBatches!)) if (!batchCameInOtherwise(db, ids.from)) replaceBatch(db, ids);
  for (const ids of mistyped(serials!, newSerials!)) if (!serialCameInOtherwise(db, ids.from)) replaceSerial(db, ids);
  return result;
}
