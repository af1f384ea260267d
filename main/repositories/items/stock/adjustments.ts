import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { ymd } from '@shared/format/days';
import { calendarDateTime, nowDateTime } from '@shared/format/stored-days';
import type { StockAdjustment, StockAdjustmentPayload } from '@shared/ipc/operations/items';
import type { Payload } from '@shared/ipc/schemas';
import { AdjustmentType, atPriceOrBlank, BLANK_AT_PRICE } from '@shared/items/item-types';
import { revertTypeOf } from '@shared/items/stock-directions';
import { cleanSerials, istKey } from '@shared/items/tracking';
import {
  addAdjustmentBatches,
  adjustmentTracking,
  removeAdjustmentTracking,
} from '../../item-tracking/adjustment-tracking';
import { correctingTracking } from '../../item-tracking/corrected-tracking';
import { movingSerials } from '../../item-tracking/serial-checks';
import { addSerials } from '../../item-tracking/serials';
import { batchTotal, retainedBatches } from '../../item-tracking/tracking-input';
import { deleteUnusedTracking } from '../../item-tracking/unused-tracking';
import { Refusal } from '../../refusal';
import { ActivityLogHelper } from '../../users/activity-log';
import { type ItemColumns, isServiceRow, readItemColumns } from '../item-columns';
import { itemNotFound } from '../item-refusals';
import { canSeeItemPurchasePrice } from '../item-rights';
import { stockCounter } from '../unit-conversions';
import { recomputeItemStock } from './recompute';

const { ADD, REDUCE } = AdjustmentType;

interface StoredAdjustment {
  itemId: number;
  type: typeof ADD | typeof REDUCE;
  qty: number;
  date: string | null;
  reason: string;
  atPrice: number;
}

const readAdjustment = (db: DataSource, adjId: number) =>
  db.get<StoredAdjustment>(
    `SELECT item_adj_item_id AS itemId, item_adj_type AS type, item_adj_quantity AS qty, item_adj_date AS date,
       ifnull(item_adj_description, '') AS reason,
       iif(typeof(item_adj_atprice) = 'real', item_adj_atprice, ${BLANK_AT_PRICE}) AS atPrice
     FROM kb_item_adjustments WHERE item_adj_id = ?`,
    adjId,
  );

const isAddOrReduce = ({ type }: StoredAdjustment): boolean => type === ADD || type === REDUCE;

function requireAdjustment(db: DataSource, adjId: number): StoredAdjustment {
  const stored = readAdjustment(db, adjId);
  if (!stored) throw new Refusal('NOT_FOUND', 'Adjustment not found.');
  if (!isAddOrReduce(stored)) throw new Refusal('CONFLICT', 'The opening stock is changed on the item form.');
  return stored;
}

/** Its price is what the stock cost, and so is hidden from a user who may not see purchase prices. */
export function getStockAdjustment(db: DataSource, adjId: number): StockAdjustment | null {
  const stored = readAdjustment(db, adjId);
  if (!stored || !isAddOrReduce(stored)) return null;
  const { batches, serials } = adjustmentTracking(db, adjId);
  return {
    ...stored,
    adjId,
    type: stored.type === REDUCE ? 'REDUCE' : 'ADD',
    date: ymd(String(stored.date ?? '')),
    atPrice: stored.atPrice >= 0 && canSeeItemPurchasePrice(db) ? stored.atPrice : null,
    batches: batches.map((batch) => ({ ...istKey(batch), quantity: batch.quantity })),
    serials,
  };
}

/** What an adjustment moves. Its batches decide the quantity, or else its serials, and only then the typed one. */
function movement(db: DataSource, item: ItemColumns | undefined, request: Omit<StockAdjustmentPayload, 'itemId'>) {
  const counted = stockCounter(db, item?.unit_mapping_id);
  const batches = retainedBatches(request.batches, counted);
  const serials = cleanSerials(request.serials);
  const quantity = batchTotal(batches) || serials.length || counted(request.qty);
  if (!(quantity > 0)) throw new Refusal('VALIDATION', 'Enter a quantity greater than zero.');
  return { type: request.type === 'REDUCE' ? REDUCE : ADD, quantity, batches, serials };
}

/** Answers the new adjustment's id. */
export function saveStockAdjustment(db: DataSource, request: StockAdjustmentPayload): number {
  const { itemId } = request;
  return db.transaction(() => {
    const item = readItemColumns(db, itemId);
    if (!item) throw itemNotFound();
    if (isServiceRow(item)) throw new Refusal('VALIDATION', 'A service has no stock to adjust.');
    const { type, quantity, batches, serials } = movement(db, item, request);
    const adjId = insertRow(db, 'kb_item_adjustments', {
      item_adj_item_id: itemId,
      item_adj_type: type,
      item_adj_quantity: quantity,
      item_adj_date: request.date ? calendarDateTime(request.date) : nowDateTime(),
      item_adj_description: request.reason ?? '',
      item_adj_atprice: atPriceOrBlank(request.atPrice),
    });
    const owner = { kind: 'adjustment', id: adjId } as const;
    if (batches.length > 0) addAdjustmentBatches(db, itemId, adjId, batches, type);
    else movingSerials(db, [{ itemId, serials }], () => addSerials(db, itemId, owner, serials, type));
    recomputeItemStock(db, itemId);
    ActivityLogHelper.insert(db, [itemId], ActivityLogHelper.saveOperation, ActivityLogHelper.Stock);
    return adjId;
  });
}

/** Batches and serials that the request does not replace stay on the adjustment, and follow its direction. */
export function updateStockAdjustment(db: DataSource, request: Payload<'STOCK_ADJUSTMENT_UPDATE'>): void {
  const { adjId } = request;
  db.transaction(() => {
    const stored = requireAdjustment(db, adjId);
    const { type, quantity, batches, serials } = movement(db, readItemColumns(db, stored.itemId), request);
    // A user who is shown no price sends none back, and does not mean to clear it.
    const clearsPrice = request.atPrice === null && canSeeItemPurchasePrice(db);
    const row = {
      item_adj_type: type,
      item_adj_quantity: quantity,
      item_adj_date: request.date ? calendarDateTime(request.date) : (stored.date ?? nowDateTime()),
      item_adj_description: request.reason ?? stored.reason,
      item_adj_atprice: atPriceOrBlank(request.atPrice ?? (clearsPrice ? null : stored.atPrice)),
      item_adj_date_modified: nowDateTime(),
    };
    updateRow(db, 'kb_item_adjustments', row, { item_adj_id: adjId });
    const { itemId } = stored;
    const kept = adjustmentTracking(db, adjId);
    const moved = request.serials ? serials : kept.serials;
    const replaceTracking = () => {
      removeAdjustmentTracking(db, adjId, revertTypeOf(stored.type));
      addAdjustmentBatches(db, itemId, adjId, request.batches ? batches : kept.batches, type);
      addSerials(db, itemId, { kind: 'adjustment', id: adjId }, moved, type);
      deleteUnusedTracking(db, [itemId]);
    };
    const correctedId = stored.type === ADD && type === ADD ? adjId : undefined;
    movingSerials(db, [{ itemId, serials: moved }], () =>
      correctingTracking(db, 'adjustment', correctedId, replaceTracking),
    );
    recomputeItemStock(db, itemId);
    ActivityLogHelper.insert(db, [itemId], ActivityLogHelper.updateOperation, ActivityLogHelper.Stock);
  });
}

export function deleteStockAdjustment(db: DataSource, adjId: number): void {
  db.transaction(() => {
    const { itemId, type } = requireAdjustment(db, adjId);
    removeAdjustmentTracking(db, adjId, revertTypeOf(type));
    db.run('DELETE FROM kb_item_adjustments WHERE item_adj_id = ?', adjId);
    deleteUnusedTracking(db, [itemId]);
    recomputeItemStock(db, itemId);
    ActivityLogHelper.insert(db, [itemId], ActivityLogHelper.delOperation, ActivityLogHelper.Stock);
  });
}
