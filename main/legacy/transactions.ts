/*
 * Loads transactions, item adjustments and bank adjustments by SQL, and rewrites one item
 * adjustment. The functions take the data source as their first argument and are handed to
 * onOpenCompany, partly through wrappers that settle what a caller gets back. Transactions come
 * from the shared SELECT_ROWS query, to which the functions here add their own conditions.
 * Additional field values live in a table of their own and are joined on for filtering or attached
 * afterwards.
 */
import { firmClause, NOT_COMPLETED_CLAUSE, txnClause } from '@main/data-loader/rules/clauses';
import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { logger } from '@main/logger';
import { LoadTransactionFromId, SELECT_ROWS } from '@main/repositories/transactions/transaction-rows';
import { errorText } from '@main/support/error-text';
import { calendarDateTime, type DateValue } from '@shared/format/stored-days';
import type { TxnHeaderRow, TxnRow, UdfValueRow } from '@shared/ipc/operations/documents';
import { AdjustmentType, BLANK_AT_PRICE } from '@shared/items/item-types';
import { UDFFieldsConstant as Udf } from '@shared/vocabulary/additional-fields';
import { TxnPaymentStatusConstants as Payment } from '@shared/vocabulary/statuses';
import { writeAndRestock } from './items/restock';
import {
  answering,
  firstValue,
  listOrEmpty,
  type OptionalDay,
  onOpenCompany,
  orElse,
  strictPeriod,
} from './operations';

/**
 * updateAdjustment reads the adjustment through these getters alone. The three that may return
 * null are settled there, before the values are bound.
 */
interface AdjustmentModel {
  getItemAdjId(): number;
  getItemAdjType(): number;
  getItemAdjDescription(): string;
  getItemAdjAtPrice(): number | null;
  getItemAdjDate(): DateValue;
  getItemAdjQuantity(): number;
  getAdjustmentUnitId(): number | null;
  getAdjustmentUnitMappingId(): number | null;
}

/**
 * updateAdjustment itself returns nothing, so the answer to the caller comes from these two codes,
 * handed to answering with the success code first.
 */
const ADJUSTMENT_WRITTEN = 1018;
const ADJUSTMENT_NOT_WRITTEN = 1017;

export const TransactionLoaders = {
  ...onOpenCompany('transactions', {
    LoadTransactionFromId: orElse(undefined, headerOf),
    // ORDER BY 1 sorts by the adjustment id, so the oldest id wins if an item has several opening
    // rows. Without one the answer is an empty object, whose fields read as undefined.
    getAdjObjForOpening: (db, itemId: number) =>
      db.get(
        `SELECT item_adj_id AS itemAdjId, item_adj_item_id AS itemAdjItemId, item_adj_atprice AS itemAdjAtPrice,
           item_adj_quantity AS itemAdjQuantity
         FROM kb_item_adjustments WHERE item_adj_item_id = ? AND item_adj_type = ${AdjustmentType.OPENING} ORDER BY 1`,
        itemId,
      ) ?? {},
    // Unlike getAdjObjForOpening, this puts no empty object in place of a missing row, so a caller
    // has to check the result.
    LoadAccountAdjustmentForId: (db, adjId: number) =>
      db.get(
        `SELECT bank_adj_id AS adjId, bank_adj_bank_id AS adjBankId, bank_adj_to_bank_id AS adjToBankId,
           bank_adj_type AS adjType, ${orZero('bank_adj_amount')} AS adjAmount, bank_adj_description AS adjDescription,
           bank_adj_date AS adjDate, bank_adj_image_id AS adjImageId
         FROM kb_bank_adjustments WHERE bank_adj_id = ?`,
        adjId,
      ),
    getLastTxnDateFromDB: orElse(undefined, getLastTxnDateFromDB),
    updateAdjustment: answering(ADJUSTMENT_WRITTEN, ADJUSTMENT_NOT_WRITTEN)(updateAdjustment),
  }),
  ...onOpenCompany(
    'transactions',
    { getTransactionsByTxnTypesAndDate: listOrEmpty(getTransactionsByTxnTypesAndDate) },
    { raisesInvalidDates: true },
  ),
};

/** A transaction whose additional fields cannot be read is still found, without them. */
function headerOf(db: DataSource, txnId: number): TxnHeaderRow | undefined {
  try {
    return LoadTransactionFromId(db, txnId);
  } catch (error) {
    // Reads the plain transaction row, without touching the additional fields. An error here is
    // not caught in this function but goes on to the orElse wrapper.
    const row = db.get<TxnRow>(`${SELECT_ROWS} WHERE txn_id = ?`, txnId);
    logger.error(`transactions.LoadTransactionFromId: ${errorText(error)}`);
    // The check on row keeps an unknown id from turning into an object that holds nothing but an
    // empty udf_values.
    return row && { ...row, udf_values: [] };
  }
}

function getLastTxnDateFromDB(db: DataSource, partyId: number): Date | undefined {
  // max over no rows still yields one row, holding NULL, so a party without transactions ends up
  // as undefined. The texts compare in date order because they begin with the year. "2024-03-05
  // 14:30:00" becomes "2024-03-05T14:30:00" below, and a bare "2024-03-05" gets "T00:00"; both are
  // then read as local time.
  const stamp = firstValue<string>(db, 'SELECT max(txn_date) FROM kb_transactions WHERE txn_name_id = ?', partyId);
  // A bare day would be read in UTC.
  return stamp ? new Date(`${stamp.slice(0, 10)}T${stamp.slice(11) || '00:00'}`) : undefined;
}

/**
 * The getters follow the order of the question marks, with the id last for the WHERE, so a new
 * column needs its value at the same place. A price of 0 is kept and only a missing one becomes
 * BLANK_AT_PRICE, whereas a unit id of 0 is stored as NULL.
 */
function updateAdjustment(db: DataSource, adjustment: AdjustmentModel): void {
  writeAndRestock(
    db,
    `UPDATE kb_item_adjustments SET item_adj_type = ?, item_adj_description = ?, item_adj_atprice = ?, item_adj_date = ?,
       item_adj_quantity = ?, item_adj_unit_id = ?, item_adj_unit_mapping_id = ?
     WHERE item_adj_id = ? RETURNING item_adj_item_id`,
    adjustment.getItemAdjType(),
    adjustment.getItemAdjDescription(),
    adjustment.getItemAdjAtPrice() ?? BLANK_AT_PRICE,
    calendarDateTime(adjustment.getItemAdjDate()),
    adjustment.getItemAdjQuantity(),
    adjustment.getAdjustmentUnitId() || null,
    adjustment.getAdjustmentUnitMappingId() || null,
    adjustment.getItemAdjId(),
  );
}

const JOIN_MATCHING_FIELD = `JOIN kb_udf_values ON udf_ref_id = txn_id
    AND udf_value_field_type = ${Udf.FIELD_TYPE_TRANSACTION} AND udf_value IN (SELECT value FROM json_each(@values))
  JOIN kb_udf_fields ON udf_field_id = udf_value_field_id AND udf_field_name IN (SELECT value FROM json_each(@names))`;

/** In no order; converted orders are left out. */
function getTransactionsByTxnTypesAndDate(
  db: DataSource,
  fromDate: OptionalDay,
  toDate: OptionalDay,
  txnTypes?: readonly number[] | null,
  partyId?: number | null,
  firmId?: number | null,
  _paymentType?: unknown,
  _txnStatus?: unknown,
  onlyUnpaid = false,
  showsZeroCash = true,
  withFieldValues = false,
  forGstReturns = false,
  fieldValues: readonly (string | number)[] = [],
  fieldNames: readonly string[] = [],
  _createdBy?: unknown,
): (TxnRow & { udf_values?: UdfValueRow[] })[] {
  // No types means no transactions, not transactions of every type.
  if (!txnTypes?.length) return [];
  const query = {
    ...strictPeriod(fromDate, toDate),
    nameId: partyId ?? 0,
    firmId: firmId ?? 0,
    types: JSON.stringify(txnTypes),
    values: JSON.stringify(fieldValues.map(String)),
    names: JSON.stringify(fieldNames.map(String)),
  };
  // The field join is added only when both values and names are given. It yields a transaction
  // once per matching field, and GROUP BY brings that back to one row per txn_id.
  const rows = db.all<TxnRow>(
    `SELECT * FROM (${SELECT_ROWS}) AS t ${fieldValues.length > 0 && fieldNames.length > 0 ? JOIN_MATCHING_FIELD : ''}
     WHERE txn_type IN (SELECT value FROM json_each(@types)) ${NOT_COMPLETED_CLAUSE} ${txnClause(query, 'nameId')}
       ${firmClause(query)} ${forGstReturns ? 'AND txn_name_id IS NOT NULL' : ''}
       ${onlyUnpaid ? `AND txn_payment_status IN (${Payment.UNPAID}, ${Payment.PARTIAL})` : ''}
       ${showsZeroCash ? '' : 'AND txn_cash_amount > 0'}
     GROUP BY txn_id`,
    query,
  );
  return withFieldValues ? addFieldValues(db, rows) : rows;
}

/**
 * Fetches the values of all rows with one query and deals them out by id. The rows are copied,
 * keep their order, and have an empty list if no value belongs to them. Ids must be unique, which
 * GROUP BY in the caller ensures, as the map keeps one entry per id.
 */
function addFieldValues(db: DataSource, rows: TxnRow[]) {
  const byId = new Map(rows.map((row) => [row.txn_id, { ...row, udf_values: [] as UdfValueRow[] }]));
  const values = db.all<UdfValueRow & { udf_ref_id: number }>(
    `SELECT * FROM kb_udf_values
     WHERE udf_value_field_type = ${Udf.FIELD_TYPE_TRANSACTION} AND udf_ref_id IN (SELECT value FROM json_each(?))`,
    JSON.stringify([...byId.keys()]),
  );
  for (const value of values) byId.get(value.udf_ref_id)?.udf_values.push(value);
  return [...byId.values()];
}
