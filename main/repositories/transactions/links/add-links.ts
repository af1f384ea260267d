import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { roundOffToDecimal } from '@shared/format/my-double';
import { plainAmount } from '@shared/format/plain-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { LinkCandidate } from '@shared/ipc/operations/links';
import type { PaymentLinkRequest } from '@shared/ipc/schemas/payments';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';
import { isPayment, TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { Refusal } from '../../refusal';
import { mayViewLinkable, shownCreator } from '../../users/txn-visibility';
import {
  isOverpaid,
  type LinkSide,
  linkedAmount,
  openAfterLinks,
  openAmount,
  openToLink,
  readLinkSide,
  STATUS_COLUMNS,
  type StatusRow,
  sideOf,
  statusTotal,
  writeOpenAmount,
} from './open-amount';
import { takePaymentsAlong } from './payment-firm';

export const OWED_TO_PARTY: readonly number[] = [
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_EXPENSE,
  Type.TXN_TYPE_SALE_RETURN,
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_POPENBALANCE,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED,
];
export const OWED_BY_PARTY: readonly number[] = [
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_PURCHASE_RETURN,
  Type.TXN_TYPE_CASHOUT,
  Type.TXN_TYPE_ROPENBALANCE,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
];

/** What a document or a payment may be linked to: whatever counts the other way in the party's balance. */
const LINKABLE_TYPES: Readonly<Partial<Record<number, readonly number[]>>> = {
  [Type.TXN_TYPE_SALE]: OWED_TO_PARTY,
  [Type.TXN_TYPE_PURCHASE_RETURN]: OWED_TO_PARTY,
  [Type.TXN_TYPE_CASHOUT]: OWED_TO_PARTY,
  [Type.TXN_TYPE_PURCHASE]: OWED_BY_PARTY,
  [Type.TXN_TYPE_SALE_RETURN]: OWED_BY_PARTY,
  [Type.TXN_TYPE_CASHIN]: OWED_BY_PARTY,
};

/** Any other link would show a bill as paid while its party still owes it. */
export const settleEachOther = (one: LinkSide, other: LinkSide): boolean =>
  one.txn_name_id === other.txn_name_id && sideOf(one) * sideOf(other) < 0;

const notLinkable = () => new Refusal('VALIDATION', 'That transaction cannot be linked to this one.');

/** The links of a document's form count to this many places, and may be off by one in the last. */
const FORM_PLACES = 4;
const FORM_TOLERANCE = 0.0001;

/** Sets an amount of one document against another, in a link that they have or in a new one. Both have it open. */
export function addLink(
  db: DataSource,
  first: StatusRow,
  second: StatusRow,
  amount: number,
  link?: { id: number; amount: number },
): void {
  for (const side of [first, second]) writeOpenAmount(db, side, openAfterLinks(openAmount(side), amount));
  if (link) {
    updateRow(db, 'kb_txn_links', { txn_links_amount: withoutDust(link.amount + amount) }, { txn_links_id: link.id });
    return;
  }
  insertRow(db, 'kb_txn_links', {
    txn_links_txn_1_id: first.txn_id,
    txn_links_txn_1_type: first.txn_type,
    txn_links_txn_2_id: second.txn_id,
    txn_links_txn_2_type: second.txn_type,
    txn_links_amount: amount,
  });
}

/** Links a document that has just been written, within the transaction of its save. */
export function applyTxnLinks(
  db: DataSource,
  txnId: number,
  links: readonly { txnId: number; amount: number }[],
): void {
  const saved = readLinkSide(db, txnId);
  if (!saved) throw new Refusal('NOT_FOUND', 'The transaction to link was not saved.');
  for (const link of links) {
    const amount = roundOffToDecimal(link.amount, FORM_PLACES);
    if (!(amount > 0)) continue;
    const other = readLinkSide(db, link.txnId);
    if (!other || !(saved.txn_type in LINKABLE_TYPES) || !settleEachOther(saved, other)) throw notLinkable();
    if (amount > openToLink(other) + FORM_TOLERANCE)
      throw new Refusal(
        'VALIDATION',
        `Only ${plainAmount(openToLink(other))} is open on the transaction being linked.`,
      );
    const selfOpen = openToLink(saved);
    if (amount > selfOpen + FORM_TOLERANCE)
      throw new Refusal('VALIDATION', `Only ${plainAmount(selfOpen)} is open on this transaction.`);
    addLink(db, saved, other, amount);
  }
  takePaymentsAlong(db, txnId);
}

/**
 * What the party has open that a document of this type could be linked to, the oldest first. Whoever takes or pays money
 * is shown also what others wrote, but of that no more than is open.
 */
export function linkCandidates(db: DataSource, txnType: number, nameId: number, excludeTxnId = 0): LinkCandidate[] {
  const linkable = LINKABLE_TYPES[txnType];
  if (!linkable) return [];
  const types = [...OWED_TO_PARTY, ...OWED_BY_PARTY].filter((type) => mayViewLinkable(db, type));
  const ownTypes = types.filter((type) => shownCreator(db, type) !== null);
  const isOwn = (row: StatusRow & { createdBy: number | null }) =>
    !ownTypes.includes(row.txn_type) || row.createdBy === currentUserId();
  return db
    .all<StatusRow & { firmId: number | null; date: string; refNumber: string; createdBy: number | null }>(
      `SELECT ${STATUS_COLUMNS}, created_by AS createdBy, txn_firm_id AS firmId, txn_date AS date, ifnull(prefix_value, '') || ifnull(txn_ref_number_char, '') AS refNumber
       FROM kb_transactions LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
       WHERE txn_name_id = ? AND txn_type IN (SELECT value FROM json_each(?)) AND abs(txn_current_balance) > ? AND txn_id <> ?
       ORDER BY txn_date, txn_id`,
      ...[nameId, JSON.stringify(types), FORM_TOLERANCE, excludeTxnId],
    )
    .filter((row) => openToLink(row) > 0 && linkable.includes(row.txn_type) !== isOverpaid(row))
    .filter((row) => isPayment(txnType) || isOwn(row))
    .map((row) => ({
      txnId: row.txn_id,
      txnType: row.txn_type,
      firmId: row.firmId,
      date: row.date,
      refNumber: row.refNumber,
      total: isOwn(row) ? statusTotal(row) : null,
      open: openToLink(row),
    }));
}

/** Spreads a payment over invoices: all of the links or none. */
export function linkPaymentToInvoices(db: DataSource, { paymentId, links }: PaymentLinkRequest): undefined {
  if (!paymentId) throw new Refusal('VALIDATION', 'Payment id is required.');
  if (!links?.length) throw new Refusal('VALIDATION', 'At least one invoice link is required.');
  const active = links.filter(({ amount }) => amount > 0);
  db.transaction(() => {
    const payment = readLinkSide(db, paymentId);
    if (!payment) throw new Refusal('NOT_FOUND', 'This payment no longer exists.');
    const shares = sharesByInvoice(db, active);
    if (![...shares.values()].every(({ invoice }) => settleEachOther(payment, invoice))) throw notLinkable();
    checkShares(payment, [...shares.values()]);
    for (const { invoiceId, amount } of active) addLink(db, shares.get(invoiceId)!.invoice, payment, amount);
    for (const invoiceId of shares.keys()) takePaymentsAlong(db, invoiceId);
  });
}

interface Share {
  invoice: LinkSide;
  amount: number;
}

function sharesByInvoice(db: DataSource, links: readonly { invoiceId: number; amount: number }[]): Map<number, Share> {
  const shares = new Map<number, Share>();
  for (const { invoiceId, amount } of links) {
    const known = shares.get(invoiceId);
    const invoice = known?.invoice ?? readLinkSide(db, invoiceId);
    if (!invoice) throw new Refusal('NOT_FOUND', `Invoice ${invoiceId} no longer exists.`);
    shares.set(invoiceId, { invoice, amount: (known?.amount ?? 0) + amount });
  }
  return shares;
}

function checkShares(payment: LinkSide, shares: readonly Share[]): void {
  const left = openToLink(payment);
  const total = shares.reduce((sum, { amount }) => sum + amount, 0);
  if (total > left + AMOUNT_TOLERANCE) {
    throw new Refusal(
      'VALIDATION',
      `Only ${plainAmount(left)} is left on this payment; cannot link ${plainAmount(total)}.`,
    );
  }
  const over = shares.find(({ invoice, amount }) => amount > openToLink(invoice) + AMOUNT_TOLERANCE)?.invoice;
  if (over)
    throw new Refusal('VALIDATION', `Invoice ${over.txn_id} only has ${plainAmount(openToLink(over))} outstanding.`);
}

/** A linked document stays with its party, or the payment of one party would settle the bill of another. */
export function assertPartyMayChange(
  db: DataSource,
  txnId: number,
  storedPartyId: number | null,
  partyId: number | null,
): void {
  if (partyId !== storedPartyId && linkedAmount(db, txnId) > 0) {
    throw new Refusal(
      'VALIDATION',
      'The party of a linked transaction cannot be changed. Unlink its payments (Payment History) first.',
    );
  }
}
