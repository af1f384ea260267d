/*
 * Records which batches and serials a stock adjustment brought in or took out, and keeps the
 * tracked quantities in step. Each batch is booked twice: on its tracking record, and on a mapping
 * row that remembers the adjustment's share. Removal reads that share back to undo it, so the
 * mapping rows must outlive the reading. Opening stock is handled as an adjustment that adds, and
 * is therefore undone with `REDUCE`. The functions here open no transaction themselves, so a
 * caller that needs all or nothing has to bring one.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import type { BookedBatch, OpeningTracking } from '@shared/ipc/operations/item-tracking';
import { AdjustmentType } from '@shared/items/item-types';
import type { StockDirection } from '@shared/items/stock-directions';
import { hasBatchData } from '@shared/items/tracking';
import type { BatchQuantity } from '@shared/items/tracking-schemas';
import { BATCH_COLUMNS, toBatchRow } from './batch-rows';
import { changeIstQuantity, upsertIst } from './batches';
import { addSerials, removeSerials } from './serials';
import type { TrackingInput } from './tracking-input';

export function addAdjustmentBatches(
  db: DataSource,
  itemId: number,
  adjId: number,
  batches: readonly BatchQuantity[],
  direction: StockDirection,
): void {
  // An entry without batch data is skipped and leaves no trace here, its quantity included.
  for (const batch of batches.filter(hasBatchData)) {
    insertRow(db, 'kb_adjustment_ist_mapping', {
      adjustment_ist_mapping_ist_id: upsertIst(db, itemId, batch, batch.quantity, direction),
      adjustment_ist_mapping_adjustment_id: adjId,
      adjustment_ist_mapping_qty: batch.quantity,
    });
  }
}

/** The batches and serials of an adjustment, in the order they were recorded. */
export function adjustmentTracking(db: DataSource, adjId: number): OpeningTracking {
  // A mapping row without a quantity counts as 0, so undoing it changes nothing.
  const batches = db.all<BookedBatch>(
    `SELECT ${BATCH_COLUMNS}, ifnull(adjustment_ist_mapping_qty, 0) AS quantity
     FROM kb_adjustment_ist_mapping JOIN kb_item_stock_tracking ON ist_id = adjustment_ist_mapping_ist_id
     WHERE adjustment_ist_mapping_adjustment_id = ? ORDER BY adjustment_ist_mapping_id`,
    adjId,
  );
  const serials = db.all<{ serial: string }>(
    `SELECT ifnull(serial_number, '') AS serial
     FROM kb_serial_mapping JOIN kb_serial_details ON serial_id = serial_mapping_serial_id
     WHERE serial_mapping_adj_id = ? ORDER BY serial_mapping_id`,
    adjId,
  );
  return { batches: batches.map(toBatchRow), serials: serials.map(({ serial }) => serial) };
}

function removeAdjustmentBatches(db: DataSource, adjId: number, direction: StockDirection): void {
  // The quantities come from the mapping rows, so this loop has to run before the delete below. A
  // batch booked with 5 gets 5 moved in the given direction.
  for (const { istId, quantity } of adjustmentTracking(db, adjId).batches)
    changeIstQuantity(db, istId, direction, quantity);
  db.run('DELETE FROM kb_adjustment_ist_mapping WHERE adjustment_ist_mapping_adjustment_id = ?', adjId);
}

function removeAdjustmentSerials(db: DataSource, adjId: number, direction: StockDirection): void {
  removeSerials(db, { kind: 'adjustment', id: adjId }, direction);
  // The adjustment is marked as not serialized once its serials are gone.
  updateRow(db, 'kb_item_adjustments', { item_adj_is_serialized: 0 }, { item_adj_id: adjId });
}

/** Takes its batches and serials off an adjustment. The direction is the one that undoes what the adjustment did. */
export function removeAdjustmentTracking(db: DataSource, adjId: number, direction: StockDirection): void {
  removeAdjustmentBatches(db, adjId, direction);
  removeAdjustmentSerials(db, adjId, direction);
}

export const removeOpeningTracking = (db: DataSource, adjId: number): void =>
  removeAdjustmentTracking(db, adjId, AdjustmentType.REDUCE);

/** An item that is tracked in another way, or in none for a while, keeps what its opening stock came in. */
export function replaceOpeningTracking(
  db: DataSource,
  itemId: number,
  adjId: number,
  { batches, serials }: TrackingInput,
): void {
  // A missing list leaves the batches as they are, whereas an empty one removes them all and adds
  // none.
  if (batches) {
    // The old batches go first: removal works by adjustment id and would take freshly added ones
    // along.
    removeAdjustmentBatches(db, adjId, AdjustmentType.REDUCE);
    addAdjustmentBatches(db, itemId, adjId, batches, AdjustmentType.ADD);
  }
  // Serials follow the same rule, independently of the batches.
  if (serials) {
    removeAdjustmentSerials(db, adjId, AdjustmentType.REDUCE);
    addSerials(db, itemId, { kind: 'adjustment', id: adjId }, serials, AdjustmentType.ADD);
  }
}

/** Removes every batch and serial of an item that is on no line. */
export function deleteItemTracking(db: DataSource, itemId: number): void {
  const adjustments = 'SELECT item_adj_id FROM kb_item_adjustments WHERE item_adj_item_id = ?';
  // The mappings go before the serials, since they are found through the serials of the item.
  db.run(
    `DELETE FROM kb_serial_mapping WHERE serial_mapping_serial_id IN (
       SELECT serial_id FROM kb_serial_details WHERE serial_item_id = ?)`,
    itemId,
  );
  db.run('DELETE FROM kb_serial_details WHERE serial_item_id = ?', itemId);
  db.run(
    `DELETE FROM kb_adjustment_ist_mapping WHERE adjustment_ist_mapping_adjustment_id IN (${adjustments})`,
    itemId,
  );
  // The adjustments stay, so their references are cleared before the tracking records they point
  // to are deleted. No quantities are changed back, as the records that hold them go as well.
  db.run('UPDATE kb_item_adjustments SET item_adj_ist_id = NULL WHERE item_adj_item_id = ?', itemId);
  db.run('DELETE FROM kb_item_stock_tracking WHERE ist_item_id = ?', itemId);
}
