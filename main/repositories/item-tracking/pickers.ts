import type { DataSource } from '@main/db/data-source';
import type { SerialPick } from '@shared/ipc/operations/item-tracking';
import type { Payload } from '@shared/ipc/schemas';
import { AdjustmentType } from '@shared/items/item-types';
import { deleteAdjustmentType, SALE_SIDE, signedQuantity } from '@shared/items/stock-directions';
import type { BatchRow } from '@shared/items/tracking';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { BATCH_COLUMNS, NON_EMPTY_BATCH, toBatchRow } from './batch-rows';

type TrackingPick = Payload<'ITEM_TRACKING_BATCHES_GET'>;

/** Where returned goods went out, or came in. */
const RETURNED_TYPE = new Map<number, number>([
  [Type.TXN_TYPE_SALE_RETURN, Type.TXN_TYPE_SALE],
  [Type.TXN_TYPE_PURCHASE_RETURN, Type.TXN_TYPE_PURCHASE],
]);

const ON_RETURNED_DOCUMENT = 'txn_type = @returnedType AND (@nameId = 0 OR txn_name_id = @nameId)';
const IS_RETURNED_BATCH = `EXISTS (SELECT 1 FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
  WHERE lineitem_ist_id = ist_id AND ${ON_RETURNED_DOCUMENT})`;
const IS_RETURNED_SERIAL = `EXISTS (
  SELECT 1 FROM kb_serial_mapping CROSS JOIN kb_lineitems ON lineitem_id = serial_mapping_lineitem_id
    CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
  WHERE serial_mapping_serial_id = serial_id AND ${ON_RETURNED_DOCUMENT})`;

const pickValues = ({ itemId, txnType, nameId, lineItemId, txnId }: TrackingPick) => ({
  itemId,
  txnId: txnId ?? 0,
  returnedType: RETURNED_TYPE.get(txnType) ?? null,
  nameId: nameId ?? 0,
  lineId: lineItemId ?? 0,
});

/**
 * The batches that a line may take, each as it stood before that line or document. A sale without any in stock is
 * offered none. A customer brings back what was sold to him; what was there when a book was closed may have been sold
 * to anybody before. A supplier is sent whatever is in stock, his own goods first.
 */
export function batchesForTxn(db: DataSource, pick: TrackingPick): BatchRow[] {
  const batches = db
    .all<BatchRow>(
      `SELECT ${BATCH_COLUMNS} FROM kb_item_stock_tracking
       WHERE ist_item_id = @itemId AND ${NON_EMPTY_BATCH}
         AND (@returnedType IS NOT ${Type.TXN_TYPE_SALE} OR ist_opening_quantity > 0 OR ${IS_RETURNED_BATCH})
       ORDER BY @returnedType IS NOT NULL AND ${IS_RETURNED_BATCH} DESC, ist_id`,
      pickValues(pick),
    )
    .map(toBatchRow);
  const lines = db.all<{ istId: number | null; quantity: number; txnType: number }>(
    `SELECT lineitem_ist_id AS istId, ifnull(quantity, 0) + ifnull(lineitem_free_quantity, 0) AS quantity,
       txn_type AS txnType
     FROM kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id
     WHERE lineitem_id = @lineId OR lineitem_txn_id = @txnId`,
    pickValues(pick),
  );
  for (const line of lines) {
    const batch = batches.find(({ istId }) => istId === line.istId);
    if (batch) batch.currentQuantity += signedQuantity(deleteAdjustmentType(line.txnType), line.quantity);
  }
  const inStock = batches.filter(({ currentQuantity }) => currentQuantity > 0);
  if (pick.txnType === Type.TXN_TYPE_PURCHASE_RETURN) return inStock;
  return SALE_SIDE.includes(pick.txnType) && inStock.length === 0 ? [] : batches;
}

/** Which serials of its item a line is offered besides those it has. */
function offeredSerialsSql(txnType: number): string {
  if ([...SALE_SIDE, Type.TXN_TYPE_PURCHASE_RETURN, AdjustmentType.REDUCE].includes(txnType))
    return 'serial_current_quantity > 0';
  if (txnType === Type.TXN_TYPE_PURCHASE || txnType === Type.TXN_TYPE_PURCHASE_ORDER) return 'FALSE';
  if (txnType !== Type.TXN_TYPE_SALE_RETURN) return 'TRUE';
  return `NOT ifnull(serial_current_quantity, 0) > 0 AND ${IS_RETURNED_SERIAL}`;
}

const SERIAL_COLUMNS = `serial_id AS serialId, ifnull(serial_number, '') AS serialNumber,
  ifnull(serial_current_quantity, 0) AS currentQuantity`;

/** The serials that a line may take. A challan that becomes a sale offers exactly those it delivered. */
export function serialsForTxn(db: DataSource, pick: TrackingPick): SerialPick[] {
  const sql =
    pick.convertToSale && pick.txnType === Type.TXN_TYPE_DELIVERY_CHALLAN
      ? `SELECT ${SERIAL_COLUMNS} FROM kb_serial_mapping JOIN kb_serial_details ON serial_id = serial_mapping_serial_id
         WHERE serial_mapping_lineitem_id = @lineId AND serial_item_id = @itemId ORDER BY serial_mapping_id`
      : `SELECT ${SERIAL_COLUMNS}, serial_id IN (
           SELECT serial_mapping_serial_id FROM kb_serial_mapping WHERE serial_mapping_lineitem_id = @lineId) AS isChecked
         FROM kb_serial_details
         WHERE serial_item_id = @itemId AND (isChecked OR ${offeredSerialsSql(pick.txnType)})
         ORDER BY @returnedType IS NOT NULL AND ${IS_RETURNED_SERIAL} DESC, serial_id`;
  return db
    .all<SerialPick>(sql, pickValues(pick))
    .map((serial) => ({ ...serial, isChecked: Boolean(serial.isChecked) }));
}

const CAME_BACK = `EXISTS (
  SELECT 1 FROM kb_linked_transactions JOIN kb_lineitems AS returned ON returned.lineitem_txn_id = txn_destination_id
    JOIN kb_serial_mapping AS back ON back.serial_mapping_lineitem_id = returned.lineitem_id
  WHERE txn_source_id = @txnId AND back.serial_mapping_serial_id = serial_id)`;

/**
 * By the id of their line. Those that can be returned are the ones that have not been yet, wherever a returned piece has
 * gone since.
 */
export function transactionLineSerials(db: DataSource, txnId: number, toReturn = false): Record<number, string[]> {
  const rows = db.all<{ lineId: number; serial: string }>(
    `SELECT lineitem_id AS lineId, ifnull(serial_number, '') AS serial
     FROM kb_lineitems JOIN kb_serial_mapping ON serial_mapping_lineitem_id = lineitem_id
       JOIN kb_serial_details ON serial_id = serial_mapping_serial_id
       JOIN kb_transactions ON txn_id = lineitem_txn_id
     WHERE lineitem_txn_id = @txnId
       AND (NOT @toReturn OR (serial_current_quantity > 0) = (txn_type = ${Type.TXN_TYPE_PURCHASE}) AND NOT ${CAME_BACK})
     ORDER BY serial_mapping_id`,
    { txnId, toReturn: Number(toReturn) },
  );
  const serials: Record<number, string[]> = {};
  for (const { lineId, serial } of rows) {
    serials[lineId] ??= [];
    serials[lineId].push(serial);
  }
  return serials;
}
