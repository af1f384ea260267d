import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { ChequeStatus } from '@shared/vocabulary/statuses';
import { deleteUnusedClosedLinks } from '../transactions/links/remove-links';
import { withClosedLinks } from './closed-links';
import { type Closing, IS_CONDENSED, IS_ORDER_LIKE, isPastCutOff } from './closing';

/** The money of such a cheque is in no opening balance, so the cheque has to outlive its transaction. */
const IS_OPEN_AT_CLOSE = `(cheque_current_status IS NOT ${ChequeStatus.CLOSE} OR ${isPastCutOff('cheque_transfer_date')})`;

/** Moves the cheques that are still needed off the transactions that go, and deletes the others. */
export function condenseCheques(db: DataSource, closing: Closing): void {
  migrateOpenCheques(db, closing);
  try {
    deleteAllClosedCheques(db, closing);
  } catch (cause) {
    throw new Error('could not delete closed cheques', { cause });
  }
}

export function migrateOpenCheques(db: DataSource, closing: Closing): void {
  const stillNeeded = {
    where: `txn_date <= @cutOff AND NOT ${IS_ORDER_LIKE}
      AND txn_id IN (SELECT cheque_txn_id FROM kb_cheque_status WHERE ${IS_OPEN_AT_CLOSE})`,
    amount: orZero('txn_cash_amount'),
    reference: "ifnull(txn_payment_reference, '')",
  };
  withClosedLinks(db, closing, stillNeeded, () =>
    db.run(
      `UPDATE kb_cheque_status SET cheque_txn_id = NULL, cheque_closed_txn_ref_id = closed_id
       FROM temp.closed_links WHERE cheque_txn_id = old_txn_id AND ${IS_OPEN_AT_CLOSE}`,
      closing,
    ),
  );
}

/** The open cheque of a completed order goes too: it has passed on to the invoice. */
function deleteAllClosedCheques(db: DataSource, closing: Closing): void {
  db.run(
    `DELETE FROM kb_cheque_status WHERE (cheque_txn_id IS NULL AND NOT ${IS_OPEN_AT_CLOSE})
       OR EXISTS (SELECT 1 FROM kb_transactions WHERE txn_id = cheque_txn_id AND ${IS_CONDENSED})`,
    closing,
  );
  deleteUnusedClosedLinks(db);
}
