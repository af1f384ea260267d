/*
 * Plays the payments of a shop: receiving and making them, linking them to invoices, unlinking,
 * clearing cheques and transferring money between parties. Requests go to the core and the outcome
 * is mirrored in `shop.books`, whose transactions and links then decide what the next step may do.
 * Saving comes before linking, because a link needs the id that the core gives. Where the books
 * rule a change out, the code expects a refusal with a certain reason and leaves the books alone.
 */
import { shiftDay } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { ReturnSavePayload } from '@shared/ipc/schemas/document-save';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { randomPaymentAccount } from './bills';
import {
  CHEQUE,
  commonAmountOf,
  isPayment,
  linkedAmountOf,
  linksOf,
  openAmountOf,
  sideOf,
  type Txn,
  takePaymentsAlong,
} from './books';
import { anyAccount, fieldOf, mustBeRefused, type Shop } from './shop';
import { CLOSED_CHEQUE, counterparts, noteTxn, partyFor, pickTxn, randomDay } from './txns';

const { TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED: RECEIVED, TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID: PAID } = Type;

/**
 * Saves a new payment, or changes `stored` when it is given. If the change has to be refused, the
 * stored payment is returned untouched.
 */
async function savePayment(shop: Shop, type: number, stored?: Txn): Promise<Txn> {
  const { random } = shop;
  const paid = random.amount(2000);
  const discount = random.oneIn(4) ? random.amount(20) : 0;
  // Links are measured against the total, discount included: 150 paid with a discount of 10
  // settles 160. The sum of two decimals can carry a floating-point remainder, hence
  // `withoutDust`.
  const payment = {
    type,
    paid,
    total: withoutDust(paid + discount),
    day: randomDay(shop),
    firmId: random.pick([...shop.firmIds, stored?.firmId ?? shop.defaultFirmId]),
    partyId: partyFor(shop, stored),
    accountId: randomPaymentAccount(shop),
    lines: [],
  };
  const request = shop.send(type === Type.TXN_TYPE_CASHIN ? 'PAYMENT_RECEIVE_SAVE' : 'PAYMENT_MAKE_SAVE', {
    txnId: stored?.txnId,
    // Left out, it is the stored firm or the default one.
    firmId: payment.firmId === (stored?.firmId ?? shop.defaultFirmId) ? undefined : payment.firmId,
    nameId: payment.partyId,
    date: payment.day,
    amount: paid,
    discountAmount: discount,
    paymentTypeId: payment.accountId,
  });
  const linked = stored ? linkedAmountOf(shop.books, stored.txnId) : 0;
  // A new payment has nothing linked and passes. With 120 linked, a total of 120 is accepted,
  // while 100 must fail with a floor of 120. A cleared cheque is refused whatever its total, so
  // that reason is looked at first.
  if (!stored?.cleared && payment.total >= linked) return noteTxn(shop, { ...payment, txnId: (await request).txnId });
  await mustBeRefused(request, stored?.cleared ? CLOSED_CHEQUE : `PAYMENT_LINKED_FLOOR:${linked}`);
  return stored!;
}

export async function addPayment(shop: Shop): Promise<void> {
  await link(shop, await savePayment(shop, shop.random.pick([Type.TXN_TYPE_CASHIN, Type.TXN_TYPE_CASHOUT])));
}

/** Most payments and transfers are spread at once over what their party has open. */
async function link(shop: Shop, payment: Txn): Promise<void> {
  const { random, books } = shop;
  if (random.oneIn(3)) return;
  const links: { invoiceId: number; amount: number }[] = [];
  for (const invoice of counterparts(shop, payment).slice(0, 3)) {
    // The link enters the books within the loop, so that the next round counts it as used.
    // Otherwise the same money could be spread over several invoices.
    const amount = commonAmountOf(books, invoice, payment);
    if (amount === 0) break;
    links.push({ invoiceId: invoice.txnId, amount });
    books.links.push({ txnIds: [invoice.txnId, payment.txnId], amount });
  }
  // With nothing to link, no request is made. A refusal raises here, after the books have already
  // been given the links.
  if (links.length > 0) await shop.send('PAYMENT_LINK_INVOICES', { paymentId: payment.txnId, links });
  for (const { invoiceId } of links) takePaymentsAlong(books, invoiceId);
}

export type PaidBeside = NonNullable<ReturnSavePayload['paidBeside']>;

/** Now and then more is paid with the bill of an order, through another account than its advance. */
export const randomPaidBeside = (shop: Shop): PaidBeside | undefined =>
  shop.random.oneIn(4)
    ? { amount: shop.random.amount(500), paymentTypeId: randomPaymentAccount(shop), paymentReference: '' }
    : undefined;

/**
 * The core has made this payment along with the bill, so it is noted here and not sent. Its id is
 * taken as the highest in the list of its direction, which holds only while no later payment has
 * been saved there.
 */
export async function notePaidBeside(shop: Shop, txn: Txn, { amount: paid, paymentTypeId }: PaidBeside): Promise<void> {
  const { books, send } = shop;
  const { day, firmId, partyId } = txn;
  const isIn = sideOf(txn.type) > 0;
  const payments = await send(isIn ? 'PAYMENT_RECEIVE_GET_LIST' : 'PAYMENT_MAKE_GET_LIST');
  const txnId = Math.max(...payments.map(({ id }) => id));
  const type = isIn ? Type.TXN_TYPE_CASHIN : Type.TXN_TYPE_CASHOUT;
  noteTxn(shop, { txnId, type, day, firmId, partyId, total: paid, paid, accountId: paymentTypeId, lines: [] });
  // Of 500 paid on a bill with 300 open, 300 is linked and 200 stays open on the payment.
  const amount = Math.min(paid, openAmountOf(books, txn));
  if (amount > 0) books.links.push({ txnIds: [txn.txnId, txnId], amount });
}

export async function editPayment(shop: Shop): Promise<void> {
  const stored = pickTxn(shop, isPayment);
  if (stored) await savePayment(shop, stored.type, stored);
}

/** Takes the first link off a transaction, or all of them. */
export async function unlink(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  // A link offers both of its ends, so a transaction with more links is drawn more often. Without
  // links there is nothing to pick and the function ends.
  const txnId = random.pick(books.links.flatMap(({ txnIds }) => txnIds));
  if (!txnId) return;
  const history = await send('TXN_LINKS_GET', txnId);
  // Without a `linkId` the request takes off all links of the transaction.
  const linkId = history.ok && random.oneIn(2) ? history.data!.links[0]!.linkId : undefined;
  const request = send('TXN_LINKS_UNLINK', { txnId, linkId });
  if (books.txns.find((txn) => txn.txnId === txnId)!.cleared) return mustBeRefused(request, CLOSED_CHEQUE);
  await request;
  const links = linksOf(books, txnId);
  // The core was given the first link of its own history, so `linksOf` has to list the links in
  // the same order for the books to drop the same one.
  const gone = linkId ? links.slice(0, 1) : links;
  books.links = books.links.filter((link) => !gone.includes(link));
}

/** Deposits or withdraws an open cheque, or re-opens one that was. Those of orders wait for their invoice. */
export async function turnCheque(shop: Shop, txn = pickTxn(shop, canBeCleared)): Promise<void> {
  if (!txn) return;
  const cheque = (await shop.send('CHEQUE_GET_LIST')).find(({ txnId }) => txnId === txn.txnId);
  // An open cheque gets an account and a day counted from its own; a cleared one gets `undefined`,
  // which becomes status 0 below and re-opens it.
  const cleared = txn.cleared
    ? undefined
    : { accountId: anyAccount(shop), day: shiftDay(txn.day, shop.random.below(20)) };
  await shop.send('CHEQUE_UPDATE_STATUS', {
    chequeId: cheque!.id,
    chequeCurrentStatus: cleared ? 1 : 0,
    transferredToAccount: cleared?.accountId,
    transferDate: cleared?.day,
  });
  // Set once the core has agreed. `savePayment` and `unlink` read it to know that their request
  // must be refused.
  txn.cleared = cleared;
}

/**
 * Defined below its use as a default parameter, which works because defaults are evaluated when
 * the function is called.
 */
const canBeCleared = ({ type, accountId, paid }: Txn): boolean =>
  accountId === CHEQUE && paid > 0 && (sideOf(type) !== 0 || type === Type.TXN_TYPE_OTHER_INCOME);

/** A transfer between two parties: a new one, or a stored one changed as far as its links allow. */
export async function saveTransfer(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  const received = random.oneIn(3) ? pickTxn(shop, ({ type }) => type === RECEIVED) : undefined;
  const paid = received && pickTxn(shop, (txn) => txn.type === PAID && txn.transferId === received.transferId);
  const [fromNameId, toNameId] = [partyFor(shop, received), partyFor(shop, paid)];
  // Both parties are drawn independently and may coincide; nothing has been sent at this point.
  if (fromNameId === toNameId) return;
  const linked = [received, paid].map((leg) => (leg ? linkedAmountOf(books, leg.txnId) : 0));
  // The amount covers the links of both legs: with 900 and 400 linked, a draw of 700 becomes 900,
  // so this save expects no refusal.
  const amount = Math.max(random.amount(1500), ...linked);
  const leg = {
    day: randomDay(shop),
    firmId: shop.defaultFirmId,
    total: amount,
    paid: amount,
    accountId: anyAccount(shop),
    lines: [],
  };
  const saved = await send('PARTY_TO_PARTY_SAVE', {
    p2pTxnId: received?.transferId,
    fromNameId,
    toNameId,
    amount,
    date: leg.day,
    paymentTypeId: leg.accountId,
  });
  const transferId = received?.transferId ?? fieldOf(saved, 'data');
  // The answer names the transfer but not its two transactions, whose ids come from its row in the
  // list.
  const row = (await send('PARTY_TO_PARTY_GET_LIST')).find(({ p2pTxnId }) => p2pTxnId === transferId)!;
  // Until both are noted, one may seem to be open with the party of the other.
  const legs = [
    noteTxn(shop, { ...leg, transferId, txnId: row.receivedTxnId, type: RECEIVED, partyId: fromNameId }),
    noteTxn(shop, { ...leg, transferId, txnId: row.paidTxnId, type: PAID, partyId: toNameId }),
  ];
  for (const txn of legs) await link(shop, txn);
}
