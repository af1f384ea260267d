import type { DataSource } from '@main/db/data-source';
import { isPayment } from '@shared/vocabulary/transaction-types';
import { IS_ENTERED_OPENING } from '../../parties/party-sql';
import { giveToFirm } from '../reference-numbers';
import { linksOf } from './remove-links';

/** An opening balance that was entered is owed to every firm, so it holds a payment in none. */
const settledFirms = (db: DataSource, paymentId: number) =>
  db.values<[number | null]>(
    `SELECT DISTINCT txn_firm_id FROM json_each(?) LEFT JOIN kb_transactions ON txn_id = value
     WHERE NOT (${IS_ENTERED_OPENING})`,
    JSON.stringify(linksOf(db, paymentId).map(({ otherId }) => otherId)),
  );

/**
 * Gives the payments that are linked to a document to its firm, but for those that settle something in another. Else its
 * party would have paid in one firm and owe in the other.
 */
export function takePaymentsAlong(db: DataSource, txnId: number): void {
  for (const { otherId } of linksOf(db, txnId)) {
    const linked = db.get<{ type: number; firmId: number | null }>(
      'SELECT txn_type AS type, txn_firm_id AS firmId FROM kb_transactions WHERE txn_id = ?',
      otherId,
    );
    if (!otherId || !linked || !isPayment(linked.type)) continue;
    const [[firmId] = [null], ...others] = settledFirms(db, otherId);
    if (!firmId || firmId === linked.firmId || others.length > 0) continue;
    giveToFirm(db, otherId, firmId);
    takePaymentsAlong(db, otherId);
  }
}
