import { type Books, isPayment, linksOf, onAccount, openAmountOf, type Txn } from '@main/testing/shop-year/books';
import { withoutDust } from '@shared/format/rounded-amounts';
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
  /** What its lines make of the total, before the discount of the bill. */
  goods: number;
  /** On its lines and on the whole bill, and that on the bill alone. Whoever pays it to the state. */
  tax: number;
  billTax: number;
}

/** As the shopkeeper's books have it. */
export function figuresOf(books: Books, txn: Txn): DocumentFigures {
  const byId = new Map(books.txns.map((other) => [other.txnId, other]));
  // What used the credit of an overpaid one has taken from it.
  const side = Math.sign(onAccount(txn));
  const settled = (byMoney: boolean) =>
    linksOf(books, txn.txnId).reduce((sum, { txnIds: [first, second], amount }) => {
      const other = byId.get(first === txn.txnId ? second : first)!;
      return byMoney === (isPayment(other) || Boolean(other.transferId)) ? sum + side * amount : sum;
    }, 0);
  const open = openAmountOf(books, txn);
  const billTax = txn.footer?.tax ?? 0;
  const lineTax = txn.lines.reduce((sum, { taxAmount }) => sum + taxAmount, 0);
  const lineTotals = txn.lines.reduce((sum, { total }) => sum + total, 0);
  return {
    firmId: txn.firmId,
    total: txn.total,
    money: withoutDust(txn.paid + (isPayment(txn) ? 0 : settled(true))),
    adjusted: isPayment(txn) ? 0 : withoutDust(settled(false)),
    open,
    status: open <= 0 ? Status.PAID : open === onAccount(txn) && open === txn.total ? Status.UNPAID : Status.PARTIAL,
    goods: withoutDust(lineTotals - (txn.reverseCharge ? lineTax : 0)),
    tax: withoutDust(lineTax + billTax),
    billTax,
  };
}
