import type { DataSource } from '@main/db/data-source';

/** Removes the batches and serial numbers of these items that hold nothing and that no line or adjustment names. */
export function deleteUnusedTracking(db: DataSource, itemIds: readonly number[]): void {
  const items = JSON.stringify(itemIds);
  db.run(
    `DELETE FROM kb_item_stock_tracking
     WHERE ist_item_id IN (SELECT value FROM json_each(?)) AND ist_current_quantity = 0
       AND NOT EXISTS (SELECT 1 FROM kb_lineitems WHERE lineitem_ist_id = ist_id)
       AND NOT EXISTS (SELECT 1 FROM kb_adjustment_ist_mapping WHERE adjustment_ist_mapping_ist_id = ist_id)
       AND NOT EXISTS (SELECT 1 FROM kb_item_adjustments WHERE item_adj_ist_id = ist_id)`,
    items,
  );
  db.run(
    `DELETE FROM kb_serial_details
     WHERE serial_item_id IN (SELECT value FROM json_each(?)) AND serial_current_quantity = 0
       AND NOT EXISTS (SELECT 1 FROM kb_serial_mapping WHERE serial_mapping_serial_id = serial_id)`,
    items,
  );
}
