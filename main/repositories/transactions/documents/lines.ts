import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import type { StoredLine } from '@shared/ipc/operations/documents';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { storedDay } from '@shared/items/tracking';
import { DESCRIPTION_MAX } from '@shared/text-limits';
import {
  applyLineBatch,
  applyLineSerialsAndIstType,
  reverseTransactionLines,
  type TrackedDocument,
} from '../../item-tracking/line-tracking';

/** Writes the lines in the order given, each with its batch and its serial numbers. */
export function insertTxnLines(
  db: DataSource,
  txnId: number,
  document: TrackedDocument,
  lines: readonly TxnLinePayload[],
): void {
  for (const line of lines) {
    const lineId = insertLine(db, txnId, line, applyLineBatch(db, document.txnType, line));
    applyLineSerialsAndIstType(db, document, lineId, line);
    if (line.unitId) {
      db.run(
        'UPDATE kb_items SET base_unit_id = ? WHERE item_id = ? AND ifnull(base_unit_id, 0) = 0',
        line.unitId,
        line.itemId,
      );
    }
  }
}

function insertLine(db: DataSource, txnId: number, line: TxnLinePayload, batchId: number | null): number {
  return insertRow(db, 'kb_lineitems', {
    lineitem_txn_id: txnId,
    item_id: line.itemId,
    quantity: line.quantity,
    lineitem_free_quantity: line.freeQuantity ?? 0,
    priceperunit: line.rate,
    total_amount: line.total,
    lineitem_tax_id: line.taxId || null,
    lineitem_tax_amount: line.taxAmount ?? 0,
    lineitem_additional_cess: line.additionalCess || null,
    lineitem_itc_applicable: line.itcApplicable ?? 0,
    lineitem_discount_percent: line.discountPercent ?? 0,
    lineitem_discount_amount: line.discountAmount ?? 0,
    lineitem_unit_id: line.unitId || null,
    lineitem_unit_mapping_id: line.unitMappingId || null,
    lineitem_description: (line.description ?? '').slice(0, DESCRIPTION_MAX),
    lineitem_count: line.count || null,
    lineitem_ist_id: batchId,
    lineitem_mrp: line.mrp ?? null,
    lineitem_batch_number: line.batchNumber ?? '',
    lineitem_serial_number: line.modelNumber ?? '',
    lineitem_size: line.size ?? '',
    lineitem_expiry_date: dayStamp(line.expiryDate),
    lineitem_manufacturing_date: dayStamp(line.mfgDate),
  });
}

function dayStamp(sent: TxnLinePayload['expiryDate']): string | null {
  const day = storedDay(sent);
  return day && `${day} 00:00:00`;
}

/** Takes the stored lines away, and with them what they did to batches and serial numbers. Answers their items. */
export function removeLines(db: DataSource, txnId: number, txnType: number): number[] {
  const itemIds = reverseTransactionLines(db, txnId, txnType);
  db.run('DELETE FROM kb_lineitems WHERE lineitem_txn_id = ?', txnId);
  return itemIds;
}

/** A stored line as a line of a new document, without its batch and its serial numbers. */
export const lineInputOf = (line: StoredLine): TxnLinePayload => ({
  itemId: line.itemId ?? 0,
  quantity: line.quantity ?? 0,
  freeQuantity: line.lineitemFreeQuantity ?? 0,
  rate: line.priceperunit ?? 0,
  total: line.totalAmount ?? 0,
  taxId: line.lineitemTaxId,
  taxAmount: line.lineitemTaxAmount ?? 0,
  additionalCess: line.lineitemAdditionalCess,
  itcApplicable: line.lineitemItcApplicable ?? 0,
  discountPercent: line.lineitemDiscountPercent ?? 0,
  discountAmount: line.lineitemDiscountAmount ?? 0,
  unitId: line.lineitemUnitId,
  unitMappingId: line.lineitemUnitMappingId,
  description: line.lineitemDescription ?? '',
  count: line.lineitemCount,
});

/** The batch of a stored line. */
export const lineBatchOf = (line: StoredLine): Partial<TxnLinePayload> => ({
  mrp: line.lineitemMrp,
  batchNumber: line.lineitemBatchNumber,
  expiryDate: storedDay(line.lineitemExpiryDate),
  mfgDate: storedDay(line.lineitemManufacturingDate),
  modelNumber: line.lineitemSerialNumber,
  size: line.lineitemSize,
});
