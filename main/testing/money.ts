import type { DataSource } from '@main/db/data-source';
import { syncChequeRecord } from '@main/repositories/cheques/cheque-records';
import { addRow } from './documents';

export const [CASH, CHEQUE, BANK, OTHER_BANK] = [1, 2, 3, 4];
export const [ALI, RENT, COMMISSION] = [101, 102, 103];

/** A firm, a party, a category of expenses and one of income, and two banks that opened on 1 January 2024. */
export function addShop(db: DataSource): void {
  db.db.exec(`
    INSERT OR IGNORE INTO kb_firms (firm_id, firm_name) VALUES (1, 'Shop');
    INSERT OR REPLACE INTO kb_names (name_id, full_name, name_type)
      VALUES (${ALI}, 'Ali', 1), (${RENT}, 'Rent', 2), (${COMMISSION}, 'Commission', 3);
    INSERT INTO kb_paymentTypes (paymentType_id, paymentType_name, paymentType_opening_date)
      VALUES (${BANK}, 'City Bank', '2024-01-01 09:00:00'), (${OTHER_BANK}, 'Farm Bank', '2024-01-01 09:00:00')`);
}

/** Stores a transaction of Ali's, with its cheque when it is paid by one. Answers its id. */
export function addPaid(
  db: DataSource,
  type: number,
  amount: number,
  accountId: number,
  day = '2024-03-10',
  columns: Record<string, unknown> = {},
): number {
  const row = {
    txn_type: type,
    txn_cash_amount: amount,
    txn_payment_type_id: accountId,
    txn_date: `${day} 00:00:00`,
    txn_name_id: ALI,
    ...columns,
  };
  const txnId = addRow(db, 'kb_transactions', row);
  syncChequeRecord(db, txnId);
  return txnId;
}

export const chequeOf = (db: DataSource, txnId: number): number =>
  db.get<{ id: number }>('SELECT cheque_id AS id FROM kb_cheque_status WHERE cheque_txn_id = ?', txnId)!.id;

/** Removes a cheque's transaction as a close of the books does, keeping a row in its place. Answers the cheque's id. */
export function condenseCheque(db: DataSource, txnId: number): number {
  const chequeId = chequeOf(db, txnId);
  const kept = db.run(
    `INSERT INTO kb_closed_link_txn_table (closed_link_txn_date, closed_link_txn_amount, closed_link_txn_type,
       closed_link_txn_ref_number, txn_links_closed_txn_name_id, txn_links_closed_txn_category_id)
     SELECT txn_date, txn_cash_amount, txn_type, txn_payment_reference, txn_name_id, txn_category_id
     FROM kb_transactions WHERE txn_id = ?`,
    txnId,
  );
  db.run(
    'UPDATE kb_cheque_status SET cheque_txn_id = NULL, cheque_closed_txn_ref_id = ? WHERE cheque_id = ?',
    kept.lastInsertRowid,
    chequeId,
  );
  db.run('DELETE FROM kb_transactions WHERE txn_id = ?', txnId);
  return chequeId;
}
