import type { DataSource } from '@main/db/data-source';
import { CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import type { DateValue } from '@shared/format/stored-days';
import { ChequeStatus, TransactionStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { cutOffOf } from '../cash-bank/money-sql';

/**
 * For a close of the books, once it has moved the cheques that are still needed off their transactions: deletes those
 * that are done with by the end of the closing day.
 */
export function deleteAllClosedCheques(db: DataSource, closingDate: DateValue): void {
  db.transaction(() => {
    db.run(
      `DELETE FROM kb_cheque_status
       WHERE (cheque_current_status = ${ChequeStatus.CLOSE} AND cheque_txn_id IS NULL AND cheque_transfer_date <= @cutOff)
         OR EXISTS (
           SELECT 1 FROM kb_transactions
           WHERE txn_id = cheque_txn_id AND txn_payment_type_id = ${CHEQUE_ACCOUNT_ID} AND txn_date <= @cutOff
             AND (cheque_current_status = ${ChequeStatus.CLOSE} OR (txn_status = ${TransactionStatus.TXN_ORDER_COMPLETE}
               AND txn_type IN (${Type.TXN_TYPE_SALE_ORDER}, ${Type.TXN_TYPE_PURCHASE_ORDER}))))`,
      { cutOff: cutOffOf(closingDate) },
    );
    deleteUnusedClosedLinks(db);
  });
}

/** Deletes what earlier closes kept of transactions that no cheque and no link names any more. */
export function deleteUnusedClosedLinks(db: DataSource): void {
  db.run(
    `DELETE FROM kb_closed_link_txn_table
     WHERE NOT EXISTS (SELECT 1 FROM kb_cheque_status WHERE cheque_closed_txn_ref_id = closed_link_txn_id)
       AND NOT EXISTS (SELECT 1 FROM kb_txn_links WHERE txn_links_closed_txn_ref_id = closed_link_txn_id)`,
  );
}
