import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { deleteAdjustmentType, saveAdjustmentType, TRACKED_TXN_TYPES } from '@shared/items/stock-directions';
import { cleanSerials, hasBatchData, IstType, type TrackingConfig } from '@shared/items/tracking';
import { changeIstQuantity, upsertIst } from './batches';
import { addSerials, removeSerials } from './serials';

/** Before a line is written: moves its batch by the paid and the free quantity. Answers its `lineitem_ist_id`. */
export function applyLineBatch(db: DataSource, txnType: number, line: TxnLinePayload): number | null {
  if (!TRACKED_TXN_TYPES.includes(txnType) || !hasBatchData(line)) return null;
  return upsertIst(db, line.itemId, line, line.quantity + (line.freeQuantity ?? 0), saveAdjustmentType(txnType));
}

export interface TrackedDocument {
  txnType: number;
  isEdit: boolean;
  tracking: TrackingConfig;
  /** The items of which it has named batches or numbers before, or what it was made from has. */
  trackedItemIds: ReadonlySet<number>;
}

export function trackedItemsOf(db: DataSource, txnId: number, sourceId = 0): Set<number> {
  const items = db.values<[number]>(
    `SELECT DISTINCT item_id FROM kb_lineitems
     WHERE (lineitem_ist_id > 0 OR lineitem_is_serialized = 1) AND lineitem_txn_id IN (
       SELECT @txnId UNION SELECT @sourceId
       UNION SELECT txn_source_id FROM kb_linked_transactions WHERE txn_destination_id = @txnId)`,
    { txnId, sourceId },
  );
  return new Set(items.map(([itemId]) => itemId));
}

/** After a line is written: records its serials, and lets the item keep its stock the way the line does. */
export function applyLineSerialsAndIstType(
  db: DataSource,
  document: TrackedDocument,
  lineId: number,
  line: TxnLinePayload,
): void {
  const { txnType } = document;
  if (!TRACKED_TXN_TYPES.includes(txnType)) return;
  const serials = cleanSerials(line.serials);
  addSerials(db, line.itemId, { kind: 'line', id: lineId }, serials, saveAdjustmentType(txnType));

  const carried = { serials: serials.length > 0, batch: hasBatchData(line) };
  if (!carried.serials && !carried.batch) return;
  const current = db.get<{ type: number | null }>(
    'SELECT item_ist_type AS type FROM kb_items WHERE item_id = ?',
    line.itemId,
  )?.type;
  const next = istTypeAfter(Number(current) || IstType.NORMAL, carried, line.itemId, document);
  if (next !== current) updateRow(db, 'kb_items', { item_ist_type: next }, { item_id: line.itemId });
}

/**
 * Editing an old document changes the way of a tracked item only when that way has been switched off. An item whose own
 * tracking has been switched off stays so with what only repeats the batches and numbers of before.
 */
function istTypeAfter(
  current: number,
  carried: { serials: boolean; batch: boolean },
  itemId: number,
  { isEdit, tracking: config, trackedItemIds }: TrackedDocument,
): number {
  if (current === IstType.NORMAL && trackedItemIds.has(itemId)) return current;
  if (!isEdit || current === IstType.NORMAL) return carried.serials ? IstType.SERIAL : IstType.BATCH;
  if (current === IstType.BATCH && !config.anyBatch && carried.serials) return IstType.SERIAL;
  if (current === IstType.SERIAL && !config.serialOn && carried.batch) return IstType.BATCH;
  return current;
}

/** Undoes what the stored lines did to batches and serials, before they are deleted. Answers their items. */
export function reverseTransactionLines(db: DataSource, txnId: number, txnType: number): number[] {
  const lines = db.all<{ id: number; itemId: number; istId: number | null; serialized: number; quantity: number }>(
    `SELECT lineitem_id AS id, item_id AS itemId, lineitem_ist_id AS istId, lineitem_is_serialized AS serialized,
       ifnull(quantity, 0) + ifnull(lineitem_free_quantity, 0) AS quantity
     FROM kb_lineitems WHERE lineitem_txn_id = ? ORDER BY lineitem_id`,
    txnId,
  );
  const direction = deleteAdjustmentType(txnType);
  for (const { id, istId, serialized, quantity } of lines) {
    if (istId) changeIstQuantity(db, istId, direction, quantity);
    removeSerials(db, { kind: 'line', id }, serialized ? direction : null);
  }
  return [...new Set(lines.map(({ itemId }) => itemId))].filter((itemId) => itemId > 0);
}
