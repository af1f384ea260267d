import type { DataSource } from '@main/db/data-source';
import { fromDay, upToDay } from '@shared/format/day-bounds';
import { txnDay } from '@shared/format/stored-days';
import type { OrderListRow, TxnListRow } from '@shared/ipc/operations/documents';
import type { OrderListFilter } from '@shared/ipc/operations/orders';
import { isPrefixTxnType } from '@shared/vocabulary/number-prefixes';
import { mayViewType, shownCreator } from '../visibility';

const NUMBER = "ifnull(txn_ref_number_char, '')";
const FULL_NUMBER = `iif(trim(${NUMBER}) = '', '', trim(ifnull(prefix_value, '') || txn_ref_number_char))`;

const LIST_COLUMNS = `txn_id AS id, ifnull(full_name, '') AS partyName, txn_date AS date,
  txn_cash_amount AS cashAmount, txn_balance_amount AS balanceAmount, ifnull(txn_current_balance, 0) AS currentBalance,
  ifnull(txn_cash_amount, 0) + ifnull(txn_balance_amount, 0) AS totalAmount, txn_payment_status AS paymentStatus,
  txn_name_id AS nameId, txn_firm_id AS firmId, txn_due_date AS dueDate, txn_payment_type_id AS paymentTypeId,
  coalesce(nullif(paymentType_name, ''), nullif(paymentType_type, ''), 'Cash') AS paymentType`;

const LIST_TABLES = `kb_transactions
  LEFT JOIN kb_names ON name_id = txn_name_id
  LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
  LEFT JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id`;

/** Every document of the type that the signed-in user is shown, the newest first. */
export const listDocuments = (db: DataSource, txnType: number): TxnListRow[] =>
  db.all<TxnListRow>(
    `SELECT ${LIST_COLUMNS}, ${isPrefixTxnType(txnType) ? FULL_NUMBER : NUMBER} AS refNumber FROM ${LIST_TABLES}
     WHERE txn_type = @txnType AND (@creator IS NULL OR kb_transactions.created_by = @creator)
     ORDER BY txn_date DESC, txn_id DESC`,
    { txnType, creator: shownCreator(db, txnType) },
  );

/** The same for orders, estimates and challans. Each of the types stands under its own right. */
export function listOrders(db: DataSource, txnTypes: readonly number[], filter: OrderListFilter = {}): OrderListRow[] {
  const shown = txnTypes.filter((type) => mayViewType(db, type)).map((type) => [type, shownCreator(db, type)]);
  return db.all<OrderListRow>(
    `SELECT ${LIST_COLUMNS}, ${FULL_NUMBER} AS refNumber, txn_type AS txnType, txn_status AS status
     FROM (SELECT value ->> 0 AS shown_type, value ->> 1 AS creator FROM json_each(@shown)) CROSS JOIN ${LIST_TABLES}
     WHERE txn_type = shown_type AND (creator IS NULL OR kb_transactions.created_by = creator)
       AND txn_date BETWEEN @from AND @to AND (@status IS NULL OR txn_status = @status)
     ORDER BY txn_date DESC, txn_id DESC`,
    {
      shown: JSON.stringify(shown),
      from: fromDay(filter.fromDate && txnDay(filter.fromDate)),
      to: upToDay(filter.toDate && txnDay(filter.toDate)),
      status: filter.status ?? null,
    },
  );
}
