import type { DataSource } from '@main/db/data-source';
import { type RecordOf, selectList } from '@main/db/records/record-type';
import { KbLineitems } from '@main/db/records/transaction-records';
import type { StoredLine, TxnHeaderRow, TxnRow, UdfValueRow } from '@shared/ipc/operations/documents';
import { UDFFieldsConstant as Udf } from '@shared/vocabulary/additional-fields';

export const SELECT_ROWS = 'SELECT * FROM kb_transactions LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id';

/** A stored transaction of any type, with its prefix and the values of its additional fields. */
export function LoadTransactionFromId(db: DataSource, txnId: number): TxnHeaderRow | undefined {
  const row = db.get<TxnRow>(`${SELECT_ROWS} WHERE txn_id = ?`, txnId);
  if (!row) return undefined;
  const values = db.all<UdfValueRow>(
    `SELECT * FROM kb_udf_values WHERE udf_ref_id = ? AND udf_value_field_type = ${Udf.FIELD_TYPE_TRANSACTION}`,
    txnId,
  );
  return { ...row, udf_values: values };
}

const lineColumns = selectList(KbLineitems);

/** The stored lines of a transaction, in the order in which they were entered. */
export const formLineItems = (db: DataSource, txnId: number): StoredLine[] =>
  db.all<RecordOf<typeof KbLineitems> & Pick<StoredLine, 'lineitemDiscountPercent'>>(
    `SELECT ${lineColumns}, lineitem_discount_percent AS lineitemDiscountPercent FROM kb_lineitems
     WHERE lineitem_txn_id = ? ORDER BY lineitem_id`,
    txnId,
  );
