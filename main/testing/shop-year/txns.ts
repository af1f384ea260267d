import { shiftDay } from '@shared/format/days';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { linksOf, openAmountOf, settleEachOther, settlingReturns, type Txn } from './books';
import { mustBeRefused, OPENING_DAY, type Shop } from './shop';

/** What all kinds of transactions have in common: picking one, noting it in the books, deleting it. */

export const CLOSED_CHEQUE = 'cheque associated with the transaction is already closed';
const RETURNED = 'Its goods were returned. Delete ';

/** Mostly today; now and then something is entered late. */
export function randomDay({ random, today }: Shop): string {
  const day = random.oneIn(5) ? shiftDay(today, -random.below(30)) : today;
  return day > OPENING_DAY ? day : today;
}

export const pickTxn = ({ random, books }: Shop, fits: (txn: Txn) => unknown): Txn | undefined =>
  random.pick(books.txns.filter((txn) => !txn.isTracked && fits(txn)));

/** Notes a saved transaction, in place of what it was before. */
export function noteTxn({ books }: Shop, txn: Txn): Txn {
  const index = books.txns.findIndex(({ txnId }) => txnId === txn.txnId);
  books.txns[index < 0 ? books.txns.length : index] = txn;
  return txn;
}

/** A linked transaction stays with its party, and a return with that of its invoice. */
export const partyFor = ({ random, books, partyIds }: Shop, stored?: Txn): number =>
  stored?.partyId && (stored.returnOf || linksOf(books, stored.txnId).length > 0 || random.oneIn(2))
    ? stored.partyId
    : random.pick(partyIds);

/** What the party has open that this could be set against. */
export const counterparts = ({ books }: Shop, txn: Omit<Txn, 'txnId'>): Txn[] =>
  books.txns.filter((other) => settleEachOther(txn, other) && openAmountOf(books, other) !== 0);

export const DELETES = {
  [Type.TXN_TYPE_SALE]: 'SALE_DELETE',
  [Type.TXN_TYPE_PURCHASE]: 'PURCHASE_DELETE',
  [Type.TXN_TYPE_SALE_RETURN]: 'SALE_RETURN_DELETE',
  [Type.TXN_TYPE_PURCHASE_RETURN]: 'PURCHASE_RETURN_DELETE',
  [Type.TXN_TYPE_SALE_ORDER]: 'ORDERS_ESTIMATES_DELETE',
  [Type.TXN_TYPE_PURCHASE_ORDER]: 'ORDERS_ESTIMATES_DELETE',
  [Type.TXN_TYPE_ESTIMATE]: 'ORDERS_ESTIMATES_DELETE',
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: 'ORDERS_ESTIMATES_DELETE',
  [Type.TXN_TYPE_CASHIN]: 'PAYMENT_RECEIVE_DELETE',
  [Type.TXN_TYPE_CASHOUT]: 'PAYMENT_MAKE_DELETE',
  [Type.TXN_TYPE_EXPENSE]: 'EXPENSE_DELETE',
  [Type.TXN_TYPE_OTHER_INCOME]: 'INCOME_DELETE',
} as const;

/** Everything but the opening balances. */
export const isOfTheYear = (txn: Txn): boolean => txn.day > OPENING_DAY;

/** The leg of a transfer takes the other one with it. */
export async function deleteTxn({ send, books }: Shop, { txnId, type, transferId, cleared }: Txn): Promise<void> {
  const request = transferId
    ? send('PARTY_TO_PARTY_DELETE', transferId)
    : send(DELETES[type as keyof typeof DELETES], txnId);
  if (cleared) return mustBeRefused(request, CLOSED_CHEQUE);
  if (books.txns.some(({ returnOf }) => returnOf === txnId)) return mustBeRefused(request, RETURNED);
  await request;
  const gone = books.txns
    .filter((txn) => txn.txnId === txnId || (transferId && txn.transferId === transferId))
    .map((txn) => txn.txnId);
  const linked = gone.flatMap((id) => linksOf(books, id).flatMap(({ txnIds }) => txnIds));
  const settleReturns = settlingReturns(books, linked);
  books.txns = books.txns.filter((txn) => !gone.includes(txn.txnId));
  books.links = books.links.filter(({ txnIds }) => !txnIds.some((id) => gone.includes(id)));
  settleReturns();
  for (const txn of books.txns) if (txn.convertedTo === txnId) txn.convertedTo = undefined;
}

export async function deleteSomeTxn(shop: Shop): Promise<void> {
  const txn = pickTxn(shop, isOfTheYear);
  if (txn) await deleteTxn(shop, txn);
}
