import type { DataSource } from '@main/db/data-source';
import { selectList } from '@main/db/records/record-type';
import { KbLineitems } from '@main/db/records/transaction-records';
import { type Day, fromDay, upToDay } from '@shared/format/day-bounds';
import type { TxnHeaderRow, TxnLineRow, TxnRow, UdfValueRow } from '@shared/ipc/operations/documents';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { UDF_FIELD_TYPE_TRANSACTION } from './extras/field-definitions';

const SELECT_ROWS = 'SELECT * FROM kb_transactions LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id';

/** A stored transaction of any type, with its prefix and the values of its additional fields. */
export function LoadTransactionFromId(db: DataSource, txnId: number): TxnHeaderRow | undefined {
  const row = db.get<TxnRow>(`${SELECT_ROWS} WHERE txn_id = ?`, txnId);
  if (!row) return undefined;
  const values = db.all<UdfValueRow>(
    `SELECT * FROM kb_udf_values WHERE udf_ref_id = ? AND udf_value_field_type = ${UDF_FIELD_TYPE_TRANSACTION}`,
    txnId,
  );
  return { ...row, udf_values: values };
}

const lineColumns = selectList(KbLineitems);

/** The stored lines of a transaction, in the order in which they were entered. */
export const formLineItems = (db: DataSource, txnId: number): TxnLineRow[] =>
  db.all<TxnLineRow>(
    `SELECT ${lineColumns}, lineitem_discount_percent AS lineitemDiscountPercent FROM kb_lineitems
     WHERE lineitem_txn_id = ? ORDER BY lineitem_id`,
    txnId,
  );

/** The transactions of these types and days, in no order; converted orders are left out. Opening balances are every firm's. */
export const getTransactionsByTxnTypesAndDate = (
  db: DataSource,
  fromDate: Day | null | undefined,
  toDate: Day | null | undefined,
  txnTypes: readonly number[],
  partyId?: number | null,
  firmId?: number | null,
): TxnRow[] =>
  db.all<TxnRow>(
    `${SELECT_ROWS}
     WHERE txn_type IN (SELECT value FROM json_each(@types)) AND txn_status IS NOT ${TransactionStatus.TXN_ORDER_COMPLETE}
       AND txn_date BETWEEN @from AND @to
       AND (@partyId <= 0 OR txn_name_id = @partyId)
       AND (@firmId <= 0 OR txn_firm_id = @firmId
         OR txn_type IN (${Type.TXN_TYPE_ROPENBALANCE}, ${Type.TXN_TYPE_POPENBALANCE}))`,
    {
      types: JSON.stringify(txnTypes),
      from: fromDay(fromDate),
      to: upToDay(toDate),
      partyId: partyId ?? 0,
      firmId: firmId ?? 0,
    },
  );
