import { idClause, txnClause } from '@main/data-loader/rules/clauses';
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { recomputeItemStock } from '@main/repositories/items/stock/recompute';
import { toNum } from '@shared/format/lenient-numbers';
import { calendarDay, type DateValue, txnDateTime } from '@shared/format/stored-days';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { firstValue, listOrEmpty, type Model, type OptionalDay, orElse, strictPeriod } from '../operations';
import { newId } from './answers';
import { writeAndRestock } from './restock';

type LineModel = Model<{
  getTransactionId: number;
  getItemId: number;
  getItemQuantity: number;
  getItemUnitPrice: number;
  getLineItemTotal: number;
  getLineItemTaxAmount: number;
  getLineItemDiscountAmount: number;
  getLineItemUnitId: number;
  getLineItemUnitMappingId: number;
  getLineItemTaxId: number;
  getLineItemMRP: number | string;
  getLineItemBatchNumber: string;
  getLineItemExpiryDate: DateValue;
  getLineItemManufacturingDate: DateValue;
  getLineItemSerialNumber: string;
  getLineItemCount: number;
  getLineItemDescription: string;
  getLineItemAdditionalCESS: number;
  getLineItemITCValue: number;
  getLineItemSize: string;
  getLineItemIstId: number;
  getItemFreeQuantity: number;
  getLineItemDiscountPercent: number;
}>;

const LINES = 'kb_transactions AS t JOIN kb_lineitems AS line ON lineitem_txn_id = txn_id';
const DATED_LINE = 'line.*, txn_date, txn_ref_number_char';
const NEWEST_FIRST = 'ORDER BY txn_date DESC, lineitem_id DESC';

export const lines = {
  createLineItemRecord: newId(createLineItemRecord),
  deleteLineItem: (db: DataSource, lineId: number) =>
    writeAndRestock(db, 'DELETE FROM kb_lineitems WHERE lineitem_id = ? RETURNING item_id', lineId),
  deleteLineItemsByTxnId: (db: DataSource, txnId: number) =>
    writeAndRestock(db, 'DELETE FROM kb_lineitems WHERE lineitem_txn_id = ? RETURNING item_id', txnId),
  getLineItemPricePerUnit: orElse(
    0,
    (db, itemId: number) =>
      firstValue(db, 'SELECT priceperunit FROM kb_lineitems WHERE item_id = ? ORDER BY lineitem_id DESC', itemId) ?? 0,
  ),
  getPurchaseLineItemList: listOrEmpty((db, itemId: number) =>
    db.all(
      `SELECT ${DATED_LINE} FROM ${LINES} WHERE txn_type = ${Type.TXN_TYPE_PURCHASE} AND item_id = ? ${NEWEST_FIRST}`,
      itemId,
    ),
  ),
  getPurchaseLineItemListForAllItems: listOrEmpty((db) =>
    db.all(
      `SELECT ${DATED_LINE}, item_name FROM ${LINES} LEFT JOIN kb_items USING (item_id)
       WHERE txn_type = ${Type.TXN_TYPE_PURCHASE} ${NEWEST_FIRST}`,
    ),
  ),
  loadLastFiveRecordsOfLineItemOfSaleTransactions: listOrEmpty((db, itemId: number, partyId?: number | null) => {
    const query = { itemId, partyId: partyId ?? 0 };
    return db.all(
      `SELECT ${DATED_LINE} FROM ${LINES} WHERE txn_type = ${Type.TXN_TYPE_SALE} AND item_id = @itemId
         ${idClause(query, 'partyId', 'txn_name_id')} ${NEWEST_FIRST} LIMIT 5`,
      query,
    );
  }),
  getOrderItemReportList: listOrEmpty((db, from?: OptionalDay, to?: OptionalDay, firmId?: number | null) => {
    const query = { ...strictPeriod(from, to), firmId: firmId ?? 0 };
    return db.all(
      `SELECT ${DATED_LINE}, txn_type, item_name FROM ${LINES} LEFT JOIN kb_items USING (item_id)
       WHERE txn_type IN (${Type.TXN_TYPE_SALE_ORDER}, ${Type.TXN_TYPE_PURCHASE_ORDER}) ${txnClause(query, 'firmId')}`,
      query,
    );
  }),
  getExpenseTransactionForItem: listOrEmpty((db, itemId: number) =>
    db.all(
      `SELECT t.*, total_amount AS item_amount FROM ${LINES}
       WHERE txn_type = ${Type.TXN_TYPE_EXPENSE} AND item_id = ? ${NEWEST_FIRST}`,
      itemId,
    ),
  ),
  getFirstPurchasePriceAfterDateForAllItems: listOrEmpty((db, day?: OptionalDay) =>
    db.all(
      `SELECT item_id, purchase_price FROM (
         SELECT item_id, priceperunit AS purchase_price,
           row_number() OVER (PARTITION BY item_id ORDER BY txn_date, txn_id, lineitem_id) AS place
         FROM ${LINES} WHERE txn_type = ${Type.TXN_TYPE_PURCHASE} AND txn_date >= ?)
       WHERE place = 1`,
      calendarDay(day || 0),
    ),
  ),
};

const storedDay = (day: OptionalDay): string | null => (day ? txnDateTime(day) : null);

function createLineItemRecord(db: DataSource, line: LineModel): number {
  const itemId = line.getItemId?.() ?? null;
  const lineId = insertRow(db, 'kb_lineitems', {
    lineitem_txn_id: line.getTransactionId?.() ?? null,
    item_id: itemId,
    quantity: line.getItemQuantity?.() ?? null,
    priceperunit: line.getItemUnitPrice?.() ?? null,
    total_amount: line.getLineItemTotal?.() ?? null,
    lineitem_tax_amount: line.getLineItemTaxAmount?.() ?? null,
    lineitem_discount_amount: line.getLineItemDiscountAmount?.() ?? null,
    lineitem_unit_id: line.getLineItemUnitId?.() || null,
    lineitem_unit_mapping_id: line.getLineItemUnitMappingId?.() || null,
    lineitem_tax_id: line.getLineItemTaxId?.() || null,
    lineitem_mrp: toNum(line.getLineItemMRP?.()),
    lineitem_batch_number: line.getLineItemBatchNumber?.() ?? '',
    lineitem_expiry_date: storedDay(line.getLineItemExpiryDate?.()),
    lineitem_manufacturing_date: storedDay(line.getLineItemManufacturingDate?.()),
    lineitem_serial_number: line.getLineItemSerialNumber?.() ?? '',
    lineitem_count: line.getLineItemCount?.() ?? null,
    lineitem_description: line.getLineItemDescription?.() ?? '',
    lineitem_additional_cess: line.getLineItemAdditionalCESS?.() ?? null,
    lineitem_total_amount_edited: 0,
    lineitem_itc_applicable: line.getLineItemITCValue?.() ?? 0,
    lineitem_size: line.getLineItemSize?.() ?? '',
    lineitem_ist_id: line.getLineItemIstId?.() || null,
    lineitem_free_quantity: line.getItemFreeQuantity?.() ?? null,
    lineitem_discount_percent: line.getLineItemDiscountPercent?.() ?? null,
  });
  if (itemId) recomputeItemStock(db, itemId);
  return lineId;
}
