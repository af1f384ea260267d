import type { DataSource } from '@main/db/data-source';
import { toNum } from '@shared/format/lenient-numbers';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { OpeningTracking } from '@shared/ipc/operations/item-tracking';
import type { ItemSavePayload } from '@shared/ipc/operations/items';
import { AdjustmentType, BLANK_AT_PRICE } from '@shared/items/item-types';
import {
  adjustmentTracking,
  removeOpeningTracking,
  replaceOpeningTracking,
} from '../item-tracking/adjustment-tracking';
import { isServiceRow } from './item-columns';
import type { SettledItem } from './item-form';
import { stockCounter } from './unit-conversions';

export const OPENING_STOCK_TEXT = 'Opening Stock';

interface OpeningStock {
  adjId: number;
  quantity: number;
  atPrice: number;
  date: string | null;
}

/** The item form shows and changes the first opening stock; any further ones are left alone. */
export const readOpeningStock = (db: DataSource, itemId: number): OpeningStock | undefined =>
  db.get<OpeningStock>(
    `SELECT item_adj_id AS adjId, ifnull(item_adj_quantity, 0) AS quantity,
       ifnull(item_adj_atprice, ${BLANK_AT_PRICE}) AS atPrice, item_adj_date AS date
     FROM kb_item_adjustments WHERE item_adj_item_id = ? AND item_adj_type = ${AdjustmentType.OPENING}
     ORDER BY item_adj_id LIMIT 1`,
    itemId,
  );

export function openingTracking(db: DataSource, itemId: number): OpeningTracking {
  const openingAdjId = readOpeningStock(db, itemId)?.adjId;
  return openingAdjId ? adjustmentTracking(db, openingAdjId) : { batches: [], serials: [] };
}

/** Brings a product's opening stock to what its record says; a record that says nothing of it changes nothing. */
export function writeOpeningStock(db: DataSource, itemId: number, form: ItemSavePayload, item: SettledItem): void {
  const { tracking, openingDate } = item;
  const isQuantitySent = form.stockQuantity != null;
  if (isServiceRow(item.columns) || !(isQuantitySent || tracking || openingDate)) return;

  const stored = readOpeningStock(db, itemId);
  // The close of a book can leave an opening stock below 0, and only a typed or a tracked quantity may lift it.
  const entered = isQuantitySent
    ? stockCounter(db, item.columns.unit_mapping_id)(toNum(form.stockQuantity))
    : toNum(stored?.quantity);
  const quantity = tracking?.quantity ? Math.max(entered, tracking.quantity) : entered;
  if (quantity === 0) {
    if (!stored) return;
    removeOpeningTracking(db, stored.adjId);
    db.run('DELETE FROM kb_item_adjustments WHERE item_adj_id = ?', stored.adjId);
    return;
  }

  const sentPrice = toNum(
    form.atPrice ?? form.openingStockRate ?? undefined,
    toNum(item.columns.item_purchase_unit_price),
  );
  const now = nowDateTime();
  const { adjId } = db.get<{ adjId: number }>(
    `INSERT INTO kb_item_adjustments (item_adj_id, item_adj_item_id, item_adj_type, item_adj_quantity, item_adj_date,
       item_adj_description, item_adj_atprice)
     VALUES (@adjId, @itemId, ${AdjustmentType.OPENING}, @quantity, @date, @description, @atPrice)
     ON CONFLICT (item_adj_id) DO UPDATE SET item_adj_quantity = @quantity, item_adj_date = @date,
       item_adj_atprice = @atPrice, item_adj_date_modified = @now
     RETURNING item_adj_id AS adjId`,
    {
      adjId: stored?.adjId ?? null,
      itemId,
      quantity,
      date: openingDate ?? stored?.date ?? txnDateTime(now),
      description: OPENING_STOCK_TEXT,
      atPrice: stored && !isQuantitySent ? stored.atPrice : sentPrice,
      now,
    },
  )!;
  if (tracking) replaceOpeningTracking(db, itemId, adjId, tracking);
}

/** The opening batches and serials come within the record, or else beside it. */
export const withOpening = (
  item: ItemSavePayload,
  batches: ItemSavePayload['openingBatches'],
  serials: ItemSavePayload['openingSerials'],
): ItemSavePayload => ({
  ...item,
  openingBatches: Array.isArray(item.openingBatches) ? item.openingBatches : batches,
  openingSerials: Array.isArray(item.openingSerials) ? item.openingSerials : serials,
});
