import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';
import { addLink, settleEachOther } from './add-links';
import { refitAfterClosedLink } from './brought-forward';
import { isOverpaid, linkedAmount, openToLink, readLinkSide, remainder } from './open-amount';
import { giveAmountBack, linksOf, removeLinks } from './remove-links';

/**
 * Frees what the links of a document hold above its new balance, the newest first, so that the payments of a bill that is
 * corrected to less can settle others.
 */
export function releaseSurplus(db: DataSource, txnId: number, balance: number): void {
  // What has used the credit on an overpaid bill settles nothing of one that asks for money, and the other way round.
  const most = isOverpaid(readLinkSide(db, txnId)!) ? -balance : balance;
  let surplus = linkedAmount(db, txnId) - Math.max(most, 0);
  for (const link of linksOf(db, txnId).reverse()) {
    if (surplus <= AMOUNT_TOLERANCE) return;
    const left = remainder(link.amount, surplus);
    surplus -= link.amount - left;
    if (left === 0) {
      removeLinks(db, txnId, link.id);
      continue;
    }
    updateRow(db, 'kb_txn_links', { txn_links_amount: left }, { txn_links_id: link.id });
    if (link.otherId) giveAmountBack(db, link.otherId, link.amount - left);
    else if (link.closedLinkId) refitAfterClosedLink(db, link.closedLinkId);
  }
}

/** What two documents can still settle of each other. */
export function settleableAmount(db: DataSource, txnId: number, otherId: number): number {
  const [one, other] = [readLinkSide(db, txnId), readLinkSide(db, otherId)];
  const amount = one && other && settleEachOther(one, other) ? Math.min(openToLink(one), openToLink(other)) : 0;
  return amount > AMOUNT_TOLERANCE ? amount : 0;
}

/** Sets two documents against each other as far as both are open, in the link that they have if there is one. */
export function settleWith(db: DataSource, txnId: number, otherId: number): void {
  const amount = settleableAmount(db, txnId, otherId);
  if (amount === 0) return;
  const link = linksOf(db, txnId).find((stored) => stored.otherId === otherId);
  addLink(db, readLinkSide(db, txnId)!, readLinkSide(db, otherId)!, amount, link);
}
