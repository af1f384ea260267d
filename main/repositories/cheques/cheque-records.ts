import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';

/** What the save and the delete of a transaction do about its cheque, inside their own database transaction. */

export const hasClosedCheque = (db: DataSource, txnId: number): boolean =>
  db.get('SELECT 1 FROM kb_cheque_status WHERE cheque_txn_id = ? AND cheque_current_status = 1', txnId) !== undefined;

const CLOSED_CHEQUE_REFUSALS = {
  edit: ErrorCode.ERROR_TRANSACTION_CANT_EDIT_CLOSE_CHQUE,
  delete: ErrorCode.ERROR_TRANSACTION_CANT_DELETE_CLOSE_CHQUE,
};

/** A closed cheque counts in an account, so its transaction stays as it is until the cheque is re-opened. */
export function refuseClosedCheque(db: DataSource, txnId: number, change: 'edit' | 'delete'): void {
  if (hasClosedCheque(db, txnId)) throw new Refusal('CONFLICT', CLOSED_CHEQUE_REFUSALS[change]);
}

/** Gives a saved transaction an open cheque when it is paid by one, and takes an open cheque away when it is not. */
export function syncChequeRecord(db: DataSource, txnId: number): void {
  const txn = db.get<{ paidByCheque: number | null; hasRecord: number }>(
    `SELECT txn_payment_type_id = ? AND txn_cash_amount > 0 AS paidByCheque,
       EXISTS (SELECT 1 FROM kb_cheque_status WHERE cheque_txn_id = txn_id) AS hasRecord
     FROM kb_transactions WHERE txn_id = ?`,
    CHEQUE_ACCOUNT_ID,
    txnId,
  );
  if (!txn) return;
  if (txn.paidByCheque && !txn.hasRecord) insertRow(db, 'kb_cheque_status', { cheque_txn_id: txnId });
  if (!txn.paidByCheque && txn.hasRecord) deleteOpenCheque(db, txnId);
}

export function deleteOpenCheque(db: DataSource, txnId: number): void {
  db.run('DELETE FROM kb_cheque_status WHERE cheque_txn_id = ? AND cheque_current_status IS NOT 1', txnId);
}
