import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import { ORDER_LIKE_TYPES } from '@shared/items/stock-directions';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { isPayment } from '@shared/vocabulary/transaction-types';
import { deleteOpenCheque, refuseClosedCheque } from '../cheques/cheque-records';
import { deleteUnusedTracking } from '../item-tracking/unused-tracking';
import { fixItemStockQuantity } from '../items/stock/recompute';
import { fixNameBalanceForParty } from '../parties/balance-rule';
import { isWalkInParty } from '../parties/party-names';
import { deletePictureUnlessUsed } from '../pictures';
import { ActivityLogHelper } from '../users/activity-log';
import { removeLines } from './documents/lines';
import { refuseReturned } from './documents/return-limits';
import { keepReturnsSettled } from './documents/settled-returns';
import { deleteUdfValues } from './extras/extra-fields';
import { openAmount, readLinkSide, remainder, writeOpenAmount } from './links/open-amount';
import { linksOf, removeLinks } from './links/remove-links';
import { readPricedDocument } from './taught-prices';
import { writeBackPrices } from './write-back';

/**
 * The one delete of every kind of transaction. Answers whether it is gone, as one that never was counts; after a failure
 * nothing has changed. One with a closed cheque, or with returns, is refused by raising.
 */
export function deleteTransactionRecord(db: DataSource, txnId: number): boolean {
  const payments = walkInPayments(db, txnId);
  for (const id of [txnId, ...payments.keys()]) refuseClosedCheque(db, id, 'delete');
  refuseReturned(db, txnId);
  try {
    db.transaction(() => {
      eraseTransaction(db, txnId);
      for (const [id, amount] of payments) takeOutOfPayment(db, id, amount);
    });
    return true;
  } catch (error) {
    logger.error(`transactions.deleteTransactionRecord: ${errorText(error)}`);
    return false;
  }
}

/**
 * How much each payment has settled of a walk-in customer's bill. It goes with the bill, as the rest of his money does: he
 * has no account that could keep it.
 */
function walkInPayments(db: DataSource, txnId: number): Map<number, number> {
  const paid = new Map<number, number>();
  const bill = readLinkSide(db, txnId);
  if (!bill || isPayment(bill.txn_type) || !isWalkInParty(db, bill.txn_name_id)) return paid;
  for (const { otherId, amount } of linksOf(db, txnId)) {
    const other = readLinkSide(db, otherId ?? 0);
    if (other && isPayment(other.txn_type)) paid.set(other.txn_id, (paid.get(other.txn_id) ?? 0) + amount);
  }
  return paid;
}

/** What the payment has brought for others stays. */
function takeOutOfPayment(db: DataSource, txnId: number, amount: number): void {
  const payment = readLinkSide(db, txnId)!;
  const left = remainder(payment.txn_cash_amount ?? 0, amount);
  if (left === 0) {
    eraseTransaction(db, txnId);
    return;
  }
  updateRow(db, 'kb_transactions', { txn_cash_amount: left }, { txn_id: txnId });
  writeOpenAmount(db, { ...payment, txn_cash_amount: left }, remainder(openAmount(payment), amount));
  fixNameBalanceForParty(db, payment.txn_name_id!);
  ActivityLogHelper.txnSaved(db, txnId, payment.txn_type, true);
}

/** Removes a transaction with all that hangs on it and puts back what it had taken, within the caller's transaction. */
export function eraseTransaction(db: DataSource, txnId: number): void {
  const linkedIds = linksOf(db, txnId).flatMap(({ otherId }) => otherId ?? []);
  keepReturnsSettled(db, linkedIds, () => eraseRows(db, txnId));
}

function eraseRows(db: DataSource, txnId: number): void {
  const stored = db.get<{ type: number; partyId: number | null; imageId: number | null }>(
    'SELECT txn_type AS type, txn_name_id AS partyId, txn_image_id AS imageId FROM kb_transactions WHERE txn_id = ?',
    txnId,
  );
  if (!stored) return;

  const { delOperation, getActivityCode, insert } = ActivityLogHelper;
  insert(db, [txnId], delOperation, getActivityCode(stored.type));
  removeLinks(db, txnId);
  forgetConversions(db, txnId);
  const former = readPricedDocument(db, txnId);
  const itemIds = removeLines(db, txnId, stored.type);
  writeBackPrices(db, txnId, [], former);
  deleteOpenCheque(db, txnId);
  deleteUdfValues(db, txnId);
  db.run('DELETE FROM kb_transactions WHERE txn_id = ?', txnId);
  if (stored.imageId) deletePictureUnlessUsed(db, stored.imageId);
  deleteSearchRows(db, txnId);

  deleteUnusedTracking(db, itemIds);
  for (const itemId of itemIds) fixItemStockQuantity(db, itemId);
  if (stored.partyId) fixNameBalanceForParty(db, stored.partyId);
}

/** The order that the transaction was made from can be converted again; what was made from it stays as it is. */
function forgetConversions(db: DataSource, txnId: number): void {
  db.run(
    `UPDATE kb_transactions SET txn_status = ?
     WHERE txn_type IN (${ORDER_LIKE_TYPES})
       AND txn_id IN (SELECT txn_source_id FROM kb_linked_transactions WHERE txn_destination_id = ?)`,
    TransactionStatus.TXN_ORDER_OPEN,
    txnId,
  );
  db.run('DELETE FROM kb_linked_transactions WHERE txn_source_id = ? OR txn_destination_id = ?', txnId, txnId);
}

/** Older builds keep a search table, in which the id may be a text. Not every file has it, nor a sound one. */
function deleteSearchRows(db: DataSource, txnId: number): void {
  try {
    db.run('DELETE FROM kb_fts_vtable WHERE fts_txn_id IN (?, ?)', txnId, String(txnId));
  } catch (error) {
    // A full disk undoes the whole transaction; what follows must not be written outside of it.
    if (!db.db.inTransaction) throw error;
  }
}
