import { TXN_TOTAL } from '@main/data-loader/rules/columns';
import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { viewableTransactions } from '@main/repositories/users/txn-visibility';
import { roundToCents } from '@shared/format/rounded-amounts';
import { txnDay } from '@shared/format/stored-days';
import type { PrintCenterQuery, PrintCenterRow } from '@shared/ipc/operations/printing';
import { ORDER_LIKE_TYPES } from '@shared/items/stock-directions';
import { PRINT_CENTER_FILTER_TYPES, PRINT_CENTER_TXN_TYPES } from '@shared/printing/print-selection';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { isPayment, TxnTypeConstant as T } from '@shared/vocabulary/transaction-types';

const NO_RECEIVED = ORDER_LIKE_TYPES;

interface StoredRow extends Pick<PrintCenterRow, 'id' | 'date' | 'typeId'> {
  prefix: string | null;
  number: string | null;
  partyName: string;
  displayName: string;
  total: number;
  /** What is still owed, whoever paid the rest and when; of a payment, what is not set against a bill. */
  open: number;
}

function shownName({ partyName, displayName }: StoredRow): string {
  const billedAs = displayName.trim();
  return partyName && billedAs && billedAs !== partyName ? `${partyName} (${billedAs})` : partyName || billedAs;
}

function listRow(row: StoredRow): PrintCenterRow {
  const total = roundToCents(row.total);
  const balance = isPayment(row.typeId) ? 0 : roundToCents(row.open);
  return {
    id: row.id,
    date: row.date,
    refNo: fullRefNumber(row.prefix, row.number),
    name: shownName(row),
    typeId: row.typeId,
    type: T.getTxnTypeForUI(row.typeId),
    total,
    received: NO_RECEIVED.includes(row.typeId) ? -1 : roundToCents(total - balance),
    balance,
  };
}

/** The documents to choose from, the newest first. An order that became an invoice is left out. */
export function getPrintCenterTransactions(db: DataSource, query: PrintCenterQuery): PrintCenterRow[] {
  const { txnType, fromDate, toDate, nameId, firmId } = query;
  if (txnType && !PRINT_CENTER_FILTER_TYPES.includes(txnType)) return [];
  const { ownTypes, userId } = viewableTransactions(db);
  const rows = db.all<StoredRow>(
    `SELECT txn_id AS id, txn_date AS date, txn_type AS typeId, prefix_value AS prefix, txn_ref_number_char AS number,
       ifnull(full_name, '') AS partyName, ifnull(txn_display_name, '') AS displayName,
       ${TXN_TOTAL} AS total, ${orZero('txn_current_balance')} AS open
     FROM kb_transactions
       LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
       LEFT JOIN kb_names ON name_id = txn_name_id
     WHERE txn_type IN (SELECT value FROM json_each(?)) AND txn_date BETWEEN ? AND ?
       AND ? IN (0, txn_name_id) AND ? IN (0, txn_firm_id) AND txn_status IS NOT ?
       AND (kb_transactions.created_by = ? OR txn_type NOT IN (SELECT value FROM json_each(?)))
     ORDER BY txn_date DESC, txn_id DESC`,
    JSON.stringify(txnType ? [txnType] : PRINT_CENTER_TXN_TYPES),
    fromDate ? txnDay(fromDate) : '0000-01-01',
    `${toDate ? txnDay(toDate) : '9999-12-31'} 23:59:59`,
    nameId ?? 0,
    firmId ?? 0,
    TransactionStatus.TXN_ORDER_COMPLETE,
    userId ?? null,
    JSON.stringify(ownTypes),
  );
  return rows.map(listRow);
}
