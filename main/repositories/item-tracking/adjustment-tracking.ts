import type { DataSource } from '@main/db/data-source';
import type { BatchQuantity } from '@shared/ipc/schemas/common';
import { AdjustmentType } from '@shared/items/item-types';
import type { StockDirection } from '@shared/items/stock-directions';
import { hasBatchData, IstType } from '@shared/items/tracking';
import { changeIstQuantity, upsertIst } from './batches';
import { addSerials, removeSerials } from './serials';

export function addAdjustmentBatches(
  db: DataSource,
  itemId: number,
  adjId: number,
  batches: readonly BatchQuantity[],
  direction: StockDirection,
): void {
  for (const batch of batches.filter(hasBatchData)) {
    db.run(
      `INSERT INTO kb_adjustment_ist_mapping (adjustment_ist_mapping_ist_id, adjustment_ist_mapping_adjustment_id,
         adjustment_ist_mapping_qty) VALUES (?, ?, ?)`,
      upsertIst(db, itemId, batch, batch.quantity, direction),
      adjId,
      batch.quantity,
    );
  }
}

/** Takes the batches off an adjustment. The direction is the one that undoes what the adjustment did. */
export function removeAdjustmentBatches(db: DataSource, adjId: number, direction: StockDirection): void {
  const batches = db.all<{ istId: number; quantity: number }>(
    `SELECT adjustment_ist_mapping_ist_id AS istId, total(adjustment_ist_mapping_qty) AS quantity
     FROM kb_adjustment_ist_mapping WHERE adjustment_ist_mapping_adjustment_id = ? GROUP BY 1`,
    adjId,
  );
  for (const { istId, quantity } of batches) changeIstQuantity(db, istId, direction, quantity);
  db.run('DELETE FROM kb_adjustment_ist_mapping WHERE adjustment_ist_mapping_adjustment_id = ?', adjId);
}

export function addOpeningTracking(
  db: DataSource,
  itemId: number,
  adjId: number,
  istType: number,
  batches: readonly BatchQuantity[],
  serials: readonly string[],
): void {
  if (istType === IstType.BATCH) addAdjustmentBatches(db, itemId, adjId, batches, AdjustmentType.ADD);
  if (istType === IstType.SERIAL)
    addSerials(db, itemId, { kind: 'adjustment', id: adjId }, serials, AdjustmentType.ADD);
}

export function removeOpeningTracking(db: DataSource, adjId: number): void {
  removeAdjustmentBatches(db, adjId, AdjustmentType.REDUCE);
  removeSerials(db, { kind: 'adjustment', id: adjId }, AdjustmentType.REDUCE);
}

/** Removes every batch and serial of an item that is on no line. */
export function deleteItemTracking(db: DataSource, itemId: number): void {
  const adjustments = 'SELECT item_adj_id FROM kb_item_adjustments WHERE item_adj_item_id = ?';
  db.run(`DELETE FROM kb_serial_mapping WHERE serial_mapping_adj_id IN (${adjustments})`, itemId);
  db.run('DELETE FROM kb_serial_details WHERE serial_item_id = ?', itemId);
  db.run(
    `DELETE FROM kb_adjustment_ist_mapping WHERE adjustment_ist_mapping_adjustment_id IN (${adjustments})`,
    itemId,
  );
  db.run('UPDATE kb_item_adjustments SET item_adj_ist_id = NULL WHERE item_adj_item_id = ?', itemId);
  db.run('DELETE FROM kb_item_stock_tracking WHERE ist_item_id = ?', itemId);
}
