import type { DataSource } from '@main/db/data-source';
import { AdjustmentType } from '@shared/items/item-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { changeIstQuantity } from './batches';

interface NamedBatch {
  itemId: number;
  istId: number;
}

/** The batches in which a purchase has brought goods, or the opening stock or another adjustment. */
const NAMED_BATCHES = {
  purchase: `SELECT item_id AS itemId, lineitem_ist_id AS istId FROM kb_lineitems
    WHERE lineitem_txn_id = ? AND lineitem_ist_id IS NOT NULL ORDER BY lineitem_id`,
  adjustment: `SELECT ist_item_id AS itemId, ist_id AS istId
    FROM kb_adjustment_ist_mapping JOIN kb_item_stock_tracking ON ist_id = adjustment_ist_mapping_ist_id
    WHERE adjustment_ist_mapping_adjustment_id = ? ORDER BY adjustment_ist_mapping_id`,
};

const cameInOtherwise = (db: DataSource, istId: number): boolean =>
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

/** The batches that others stand for now. Where a batch of the same item came or went besides, nobody can tell. */
function replacedBatches(before: readonly NamedBatch[], after: readonly NamedBatch[]) {
  const without = (list: readonly NamedBatch[], others: readonly NamedBatch[]) => {
    const otherIds = new Set(others.map(({ istId }) => istId));
    return [...new Map(list.map((batch) => [batch.istId, batch])).values()].filter(({ istId }) => !otherIds.has(istId));
  };
  const [gone, come] = [without(before, after), without(after, before)];
  return [...new Set(gone.map(({ itemId }) => itemId))].flatMap((item) => {
    const ofItem = (list: readonly NamedBatch[]) => list.filter(({ itemId }) => itemId === item);
    const successors = ofItem(come);
    if (ofItem(gone).length !== successors.length) return [];
    return ofItem(gone).map(({ istId }, place) => ({ from: istId, to: successors[place]!.istId }));
  });
}

/**
 * Runs a write that may correct the batches in which goods came. What was sold of a batch that came in with nothing else
 * was sold of these goods, so it follows them into the batch that they are in now.
 */
export function correctingBatches<Result>(
  db: DataSource,
  arrival: keyof typeof NAMED_BATCHES,
  /** None for goods that come in new. */
  id: number | undefined,
  write: () => Result,
): Result {
  if (!id) return write();
  const named = () => db.all<NamedBatch>(NAMED_BATCHES[arrival], id);
  const before = named();
  const result = write();
  for (const replaced of replacedBatches(before, named())) {
    if (!cameInOtherwise(db, replaced.from)) replaceBatch(db, replaced);
  }
  return result;
}
