import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import type { ConvertedTo } from '@shared/ipc/operations/documents';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { cleanSerials } from '@shared/items/tracking';
import { type ConversionSource, conversionRefusal } from '@shared/transactions/conversions';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { Refusal } from '../../refusal';

/** Refuses unless the source may become a document of this type with these lines. Answers its party and its items. */
export function assertConvertible(
  db: DataSource,
  sourceId: number,
  targetType: number,
  lines: readonly TxnLinePayload[],
): { partyId: number | null; itemIds: number[] } {
  const source = db.get<ConversionSource & { partyId: number | null }>(
    'SELECT txn_type AS txnType, txn_status AS status, txn_name_id AS partyId FROM kb_transactions WHERE txn_id = ?',
    sourceId,
  );
  const refusal = conversionRefusal(source, targetType);
  if (refusal) throw new Refusal('VALIDATION', refusal);
  if (source!.txnType === Type.TXN_TYPE_DELIVERY_CHALLAN) checkChallanSerials(db, sourceId, lines);
  const items = db.all<{ id: number }>(
    'SELECT DISTINCT item_id AS id FROM kb_lineitems WHERE lineitem_txn_id = ? AND item_id > 0',
    sourceId,
  );
  return { partyId: source!.partyId, itemIds: items.map(({ id }) => id) };
}

const serialKey = (itemId: number, serial: string): string => `${itemId} ${serial.toLowerCase()}`;

/** Only what went out with the challan can be billed or come back. */
function checkChallanSerials(db: DataSource, challanId: number, lines: readonly TxnLinePayload[]): void {
  const rows = db.all<{ itemId: number; serial: string }>(
    `SELECT item_id AS itemId, ifnull(serial_number, '') AS serial FROM kb_lineitems
       JOIN kb_serial_mapping ON serial_mapping_lineitem_id = lineitem_id
       JOIN kb_serial_details ON serial_id = serial_mapping_serial_id
     WHERE lineitem_txn_id = ?`,
    challanId,
  );
  const delivered = new Set(rows.map(({ itemId, serial }) => serialKey(itemId, serial)));
  for (const line of lines) {
    const serials = cleanSerials(line.serials);
    if (serials.length > line.quantity + (line.freeQuantity ?? 0))
      throw new Refusal('VALIDATION', 'Please select no more serials than the quantity of the line');
    const stranger = serials.find((serial) => !delivered.has(serialKey(line.itemId, serial)));
    if (stranger) throw new Refusal('VALIDATION', `${stranger} is not on the delivery challan being converted`);
  }
}

/** Closes the source, in the same transaction that found it open. */
export function recordConversionSync(db: DataSource, sourceId: number, txnId: number): void {
  updateRow(db, 'kb_transactions', { txn_status: TransactionStatus.TXN_ORDER_COMPLETE }, { txn_id: sourceId });
  recordConversion(db, sourceId, txnId);
}

/** Notes what a document was made from. An invoice stays as it is when goods of it come back, and may have many returns. */
export function recordConversion(db: DataSource, sourceId: number, txnId: number): void {
  insertRow(db, 'kb_linked_transactions', { txn_source_id: sourceId, txn_destination_id: txnId });
}

export const convertedToOf = (db: DataSource, txnId: number): ConvertedTo | null =>
  db.get<ConvertedTo>(
    `SELECT txn_id AS txnId, txn_type AS txnType, txn_date AS date,
       ifnull(prefix_value, '') || ifnull(txn_ref_number_char, '') AS refNumber
     FROM kb_linked_transactions
       JOIN kb_transactions ON txn_id = txn_destination_id
       LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
     WHERE txn_source_id = ? ORDER BY txn_destination_id DESC LIMIT 1`,
    txnId,
  ) ?? null;
