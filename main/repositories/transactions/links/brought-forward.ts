import type { DataSource } from '@main/db/data-source';
import { sumOf } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { IS_OPENING_BALANCE } from '../../parties/party-sql';
import {
  type LinkSide,
  linkableAmount,
  linkedAmount,
  openAmount,
  readLinkSide,
  STATUS_COLUMNS,
  sideOf,
  writeOpenAmount,
} from './open-amount';

/** A link by which what stays in the book settles what went with its close. */
interface LinkToClosed {
  linkId: number;
  /** What stays. */
  txnId: number;
  /** Below 0 where it uses up what was closed in favour of its party, such as an advance. */
  amount: number;
}

/** The opening balance that a party's closed documents went into, with all that has settled some of them since. */
function broughtForward(db: DataSource, partyId: number | null) {
  const first = db.get<{ id: number | null }>(
    `SELECT min(txn_id) AS id FROM kb_transactions WHERE txn_name_id = ? AND ${IS_OPENING_BALANCE}`,
    partyId,
  );
  const opening = first?.id ? readLinkSide(db, first.id) : undefined;
  if (!opening) return undefined;
  const links = db
    .all<LinkSide & { linkId: number; amount: number }>(
      `SELECT ${STATUS_COLUMNS}, txn_name_id, txn_links_id AS linkId, txn_links_amount AS amount
       FROM kb_closed_link_txn_table CROSS JOIN kb_txn_links ON txn_links_closed_txn_ref_id = closed_link_txn_id
         CROSS JOIN kb_transactions ON txn_id = ifnull(txn_links_txn_1_id, txn_links_txn_2_id)
       WHERE txn_links_closed_txn_name_id = ?`,
      partyId,
    )
    .map(({ linkId, amount, ...txn }) => ({
      linkId,
      txnId: txn.txn_id,
      amount: -sideOf(txn) * sideOf(opening) * amount,
    }));
  return { opening, links };
}

/** What has settled a part of this opening balance without being linked to it. */
export function linksToClosed(db: DataSource, txn: LinkSide): LinkToClosed[] {
  const found = broughtForward(db, txn.txn_name_id);
  return found?.opening.txn_id === txn.txn_id ? found.links : [];
}

/**
 * The close of a book brings forward what a party owed on its last day. Later payments and returns may have settled a
 * part of that already, and they stay linked to what was closed: the opening balance asks for the rest alone. Where an
 * advance was closed with the bills, that may be more than what was brought forward, or less than nothing; with
 * whatever else is open it always comes to what the party owes.
 */
export function refitBroughtForward(db: DataSource, partyId: number): void {
  const found = broughtForward(db, partyId);
  if (!found) return;
  const { opening, links } = found;
  const settled = linkedAmount(db, opening.txn_id) + sumOf(links, ({ amount }) => amount);
  const open = withoutDust(linkableAmount(opening) - settled);
  if (open !== openAmount(opening)) writeOpenAmount(db, opening, open);
}

/** The same after a link to this closed document has changed. */
export function refitAfterClosedLink(db: DataSource, closedLinkId: number): void {
  const closed = db.get<{ partyId: number | null }>(
    'SELECT txn_links_closed_txn_name_id AS partyId FROM kb_closed_link_txn_table WHERE closed_link_txn_id = ?',
    closedLinkId,
  );
  if (closed?.partyId) refitBroughtForward(db, closed.partyId);
}
