import { type Books, isPayment, linksOf, onAccount, openAmountOf, type Txn } from '@main/testing/shop-year/books';
import { roundToCents } from '@shared/format/rounded-amounts';
import { TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';

/** What can be read of one document. Every place that shows one of these must say the same. */
export interface DocumentFigures {
  firmId: number;
  total: number;
  /** The money that came in or went out for it, at once or later. */
  money: number;
  /** What returns, opening balances and other documents have settled of it. */
  adjusted: number;
  open: number;
  status: number;
}

/** As the shopkeeper's books have it. */
export function figuresOf(books: Books, txn: Txn): DocumentFigures {
  const byId = new Map(books.txns.map((other) => [other.txnId, other]));
  const settled = (byMoney: boolean) =>
    linksOf(books, txn.txnId).reduce((sum, { txnIds: [first, second], amount }) => {
      const other = byId.get(first === txn.txnId ? second : first)!;
      return byMoney === (isPayment(other) || Boolean(other.transferId)) ? sum + amount : sum;
    }, 0);
  const open = openAmountOf(books, txn);
  return {
    firmId: txn.firmId,
    total: txn.total,
    money: roundToCents(txn.paid + (isPayment(txn) ? 0 : settled(true))),
    adjusted: isPayment(txn) ? 0 : roundToCents(settled(false)),
    open,
    status: open <= 0 ? Status.PAID : open === onAccount(txn) && open === txn.total ? Status.UNPAID : Status.PARTIAL,
  };
}
