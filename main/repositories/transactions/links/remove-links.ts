import type { DataSource } from '@main/db/data-source';
import { sumOf } from '@shared/format/lenient-numbers';
import type { Payload } from '@shared/ipc/schemas';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { hasClosedCheque } from '../../cheques/cheque-records';
import { Refusal } from '../../refusal';
import { linksToClosed, refitAfterClosedLink, refitBroughtForward } from './brought-forward';
import { linkableAmount, linkedAmount, openAfterLinks, openToLink, readLinkSide, writeOpenAmount } from './open-amount';

interface StoredLink {
  id: number;
  amount: number;
  /** Empty once the close of a book has put a stand-in, the closed link, in its place. */
  otherId: number | null;
  closedLinkId: number | null;
}

export const linksOf = (db: DataSource, txnId: number, linkId?: number): StoredLink[] =>
  db.all<StoredLink>(
    `SELECT txn_links_id AS id, ifnull(txn_links_amount, 0) AS amount,
       iif(txn_links_txn_1_id = @txnId, txn_links_txn_2_id, txn_links_txn_1_id) AS otherId,
       txn_links_closed_txn_ref_id AS closedLinkId
     FROM kb_txn_links
     WHERE (txn_links_txn_1_id = @txnId OR txn_links_txn_2_id = @txnId) AND (@linkId IS NULL OR txn_links_id = @linkId)
     ORDER BY txn_links_id`,
    { txnId, linkId: linkId ?? null },
  );

/**
 * Removes one link of a document, or all of them, within the caller's transaction; both sides get the amount back.
 * Answers how many there were.
 */
export function removeLinks(db: DataSource, txnId: number, linkId?: number): number {
  const links = linksOf(db, txnId, linkId);
  for (const { id, amount, otherId, closedLinkId } of links) {
    db.run('DELETE FROM kb_txn_links WHERE txn_links_id = ?', id);
    for (const side of [txnId, otherId]) if (side) giveAmountBack(db, side, amount);
    if (!closedLinkId) continue;
    refitAfterClosedLink(db, closedLinkId);
    deleteUnusedClosedLinks(db, closedLinkId);
  }
  return links.length;
}

/** A document may have been lowered since it was linked: it never gets more back than its other links leave room for. */
export function giveAmountBack(db: DataSource, txnId: number, amount: number): void {
  const side = amount > 0 ? readLinkSide(db, txnId) : undefined;
  if (!side) return;
  if (linksToClosed(db, side).length > 0) refitBroughtForward(db, side.txn_name_id!);
  else {
    const room = openAfterLinks(linkableAmount(side), linkedAmount(db, txnId));
    const open = Math.min(Math.abs(room), Math.max(0, openToLink(side) + amount));
    writeOpenAmount(db, side, room < 0 ? -open : open);
  }
}

/** One stand-in serves all links and the cheque of its document. Left behind, it would keep its party from being deleted. */
export function deleteUnusedClosedLinks(db: DataSource, onlyId?: number): void {
  db.run(
    `DELETE FROM kb_closed_link_txn_table WHERE closed_link_txn_id = ifnull(?, closed_link_txn_id)
       AND NOT EXISTS (SELECT 1 FROM kb_txn_links WHERE txn_links_closed_txn_ref_id = closed_link_txn_id)
       AND NOT EXISTS (SELECT 1 FROM kb_cheque_status WHERE cheque_closed_txn_ref_id = closed_link_txn_id)`,
    onlyId,
  );
}

/** Takes one link off a document, or all of them. */
export function unlinkTransactionLinks(
  db: DataSource,
  { txnId, linkId }: Payload<'TXN_LINKS_UNLINK'>,
): { removed: number } {
  if (!isId(txnId)) throw new Refusal('VALIDATION', 'Transaction id is required.');
  if (linkId !== undefined && !isId(linkId)) throw new Refusal('VALIDATION', 'Invalid link id.');
  return db.transaction(() => {
    const txn = readLinkSide(db, txnId);
    if (!txn) throw new Refusal('NOT_FOUND', 'This transaction no longer exists.');
    if (hasClosedCheque(db, txnId)) throw new Refusal('VALIDATION', ErrorCode.ERROR_TRANSACTION_CANT_EDIT_CLOSE_CHQUE);
    const toClosed = linksToClosed(db, txn).filter((link) => !linkId || link.linkId === linkId);
    const removed =
      removeLinks(db, txnId, linkId) + sumOf(toClosed, (link) => removeLinks(db, link.txnId, link.linkId));
    if (linkId && removed === 0) throw new Refusal('NOT_FOUND', 'This link no longer exists.');
    return { removed };
  });
}

const isId = (value: number): boolean => Number.isInteger(value) && value > 0;
