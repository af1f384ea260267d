import type { DataSource } from '@main/db/data-source';
import { ledgerSign } from '@shared/parties/ledger';
import { IS_OPENING_BALANCE } from '../../parties/party-sql';
import { linkableAmount, linkedAmount, openAmount, readLinkSide, remainder, writeOpenAmount } from './open-amount';

/** How far what stays in the book settles, by its links, what went with the close: above 0 in favour of the party. */
function settledOfClosed(db: DataSource, partyId: number): number {
  const links = db.all<{ type: number; amount: number }>(
    `SELECT txn_type AS type, total(txn_links_amount) AS amount
     FROM kb_closed_link_txn_table CROSS JOIN kb_txn_links ON txn_links_closed_txn_ref_id = closed_link_txn_id
       CROSS JOIN kb_transactions ON txn_id = ifnull(txn_links_txn_1_id, txn_links_txn_2_id)
     WHERE txn_links_closed_txn_name_id = ? GROUP BY 1`,
    partyId,
  );
  return links.reduce((sum, { type, amount }) => sum - ledgerSign(type) * amount, 0);
}

/**
 * The close of a book brings forward what a party owed on its last day. Later payments and returns may have settled a
 * part of that already, and they stay linked to what was closed: the opening balance asks for the rest alone.
 */
export function refitBroughtForward(db: DataSource, partyId: number): void {
  const opening = db.get<{ id: number | null }>(
    `SELECT min(txn_id) AS id FROM kb_transactions WHERE txn_name_id = ? AND ${IS_OPENING_BALANCE}`,
    partyId,
  );
  const row = opening?.id && readLinkSide(db, opening.id);
  if (!row) return;
  const settled = settledOfClosed(db, partyId) * ledgerSign(row.txn_type);
  const open = remainder(linkableAmount(row), linkedAmount(db, row.txn_id) + Math.max(settled, 0));
  if (open !== openAmount(row)) writeOpenAmount(db, row, open);
}

/** The same after a link to this closed document has changed. */
export function refitAfterClosedLink(db: DataSource, closedLinkId: number): void {
  const closed = db.get<{ partyId: number | null }>(
    'SELECT txn_links_closed_txn_name_id AS partyId FROM kb_closed_link_txn_table WHERE closed_link_txn_id = ?',
    closedLinkId,
  );
  if (closed?.partyId) refitBroughtForward(db, closed.partyId);
}
