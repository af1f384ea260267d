import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { QUANTITY_DUST, type StockDirection, signedQuantity } from '@shared/items/stock-directions';
import { istKey } from '@shared/items/tracking';
import type { BatchValues } from '@shared/items/tracking-schemas';

/** The item's batch with these values. `ist_serial_number` holds the model number. */
const findIst = (db: DataSource, itemId: number, values: BatchValues) =>
  db.get<{ istId: number }>(
    `SELECT ist_id AS istId FROM kb_item_stock_tracking
     WHERE ist_item_id = @itemId
       AND ifnull(ist_batch_number, '') = @batchNumber COLLATE NOCASE
       AND ifnull(ist_serial_number, '') = @modelNumber COLLATE NOCASE
       AND ifnull(ist_size, '') = @size COLLATE NOCASE
       AND ifnull(ist_mrp, 0) = @mrp
       AND nullif(substr(ist_expiry_date, 1, 10), '') IS @expiryDate
       AND nullif(substr(ist_manufacturing_date, 1, 10), '') IS @mfgDate
     ORDER BY ist_id LIMIT 1`,
    { itemId, ...istKey(values) },
  );

export function createIst(
  db: DataSource,
  itemId: number,
  values: BatchValues,
  quantity: number,
  direction: StockDirection,
): number {
  const key = istKey(values);
  return insertRow(db, 'kb_item_stock_tracking', {
    ist_item_id: itemId,
    ist_batch_number: key.batchNumber,
    ist_serial_number: key.modelNumber,
    ist_mrp: key.mrp,
    ist_expiry_date: key.expiryDate,
    ist_manufacturing_date: key.mfgDate,
    ist_size: key.size,
    ist_current_quantity: signedQuantity(direction, quantity),
    ist_opening_quantity: 0,
  });
}

/** A box sold piece by piece leaves a rounding error behind, which must not keep its batch in stock. */
export function changeIstQuantity(db: DataSource, istId: number, direction: StockDirection, quantity: number): void {
  if (direction === null) return;
  db.run(
    `UPDATE kb_item_stock_tracking
     SET ist_current_quantity = iif(abs(ifnull(ist_current_quantity, 0) + @change) < ${QUANTITY_DUST}, 0,
       ifnull(ist_current_quantity, 0) + @change)
     WHERE ist_id = @istId`,
    { istId, change: signedQuantity(direction, quantity) },
  );
}

/** Moves the item's batch with these values, or begins it. Answers its id. */
export function upsertIst(
  db: DataSource,
  itemId: number,
  values: BatchValues,
  quantity: number,
  direction: StockDirection,
): number {
  const found = findIst(db, itemId, values);
  if (!found) return createIst(db, itemId, values, quantity, direction);
  changeIstQuantity(db, found.istId, direction, quantity);
  return found.istId;
}
