import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import type { LinkRest } from '@shared/ipc/operations/links';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';
import { addLink, linkCandidates, settleEachOther } from './add-links';
import { refitAfterClosedLink } from './brought-forward';
import {
  isOverpaid,
  type LinkSide,
  linkedAmount,
  openAfterLinks,
  openAmount,
  openToLink,
  readLinkSide,
  remainder,
  writeOpenAmount,
} from './open-amount';
import { giveAmountBack, linksOf } from './remove-links';

/**
 * Frees what the links of a document hold above its new balance, the newest first, so that the payments of a bill that is
 * corrected to less can settle others. The links stay, if need be without an amount: the bill may grow again.
 */
export function releaseSurplus(db: DataSource, txnId: number, balance: number): void {
  // What has used the credit on an overpaid bill settles nothing of one that asks for money, and the other way round.
  const most = isOverpaid(readLinkSide(db, txnId)!) ? -balance : balance;
  let surplus = linkedAmount(db, txnId) - Math.max(most, 0);
  for (const link of linksOf(db, txnId).reverse()) {
    if (surplus <= AMOUNT_TOLERANCE) return;
    const left = remainder(link.amount, surplus);
    surplus -= link.amount - left;
    updateRow(db, 'kb_txn_links', { txn_links_amount: left || null }, { txn_links_id: link.id });
    const otherId = link.firstId === txnId ? link.secondId : link.firstId;
    if (otherId) giveAmountBack(db, otherId, link.amount - left);
    else if (link.closedLinkId) refitAfterClosedLink(db, link.closedLinkId);
  }
}

/**
 * Once a document has grown, what is linked to it already gives what it has left, up to the growth. So do an invoice and
 * its returns, linked or not.
 */
export function settleGrowth(db: DataSource, txnId: number, growth: number): void {
  let rest = growth;
  for (const otherId of partnersOf(db, txnId)) {
    if (rest <= AMOUNT_TOLERANCE) return;
    rest -= settleWith(db, txnId, otherId, rest);
  }
}

/**
 * What is linked to a document and has something left for its growth, as far as the user may see that. An overpaid
 * document has none: others live on its credit.
 */
export function leftOnLinks(db: DataSource, document: LinkSide): LinkRest[] {
  const partners = partnersOf(db, document.txn_id);
  if (partners.length === 0 || !document.txn_name_id || isOverpaid(document)) return [];
  return linkCandidates(db, document.txn_type, document.txn_name_id, document.txn_id)
    .filter(({ txnId }) => partners.includes(txnId))
    .map(({ txnId, open }) => ({ txnId, open }));
}

const partnersOf = (db: DataSource, txnId: number): number[] =>
  db
    .values<[number]>(
      `SELECT otherId FROM (
         SELECT iif(txn_links_txn_1_id = @txnId, txn_links_txn_2_id, txn_links_txn_1_id) AS otherId, txn_links_id AS place
         FROM kb_txn_links WHERE txn_links_txn_1_id = @txnId OR txn_links_txn_2_id = @txnId
         UNION ALL
         SELECT iif(txn_source_id = @txnId, txn_destination_id, txn_source_id), NULL
         FROM kb_linked_transactions WHERE txn_source_id = @txnId OR txn_destination_id = @txnId)
       WHERE otherId IS NOT NULL GROUP BY otherId ORDER BY min(place) IS NULL, min(place), otherId`,
      { txnId },
    )
    .map(([otherId]) => otherId);

/** Sets two documents against each other as far as both are open, up to this amount. Answers how far that was. */
export function settleWith(db: DataSource, txnId: number, otherId: number, most = Number.POSITIVE_INFINITY): number {
  const sides = [readLinkSide(db, txnId)!, readLinkSide(db, otherId)!] as const;
  const amount = Math.min(most, ...sides.map(openToLink));
  if (!settleEachOther(...sides) || amount <= AMOUNT_TOLERANCE) return 0;
  const link = linksOf(db, txnId).find(({ firstId, secondId }) => firstId === otherId || secondId === otherId);
  if (!link) addLink(db, ...sides, amount);
  else {
    updateRow(db, 'kb_txn_links', { txn_links_amount: link.amount + amount }, { txn_links_id: link.id });
    for (const side of sides) writeOpenAmount(db, side, openAfterLinks(openAmount(side), amount));
  }
  return amount;
}
