/*
 * Writes the rows of the totals box as HTML. A layout takes totalsRows, adds settledRows if it
 * wants them in the box, and passes the joined text to totalsBox. The single charges come from the
 * transaction, while the grand total, the settled sums and the balances are taken ready-made from
 * the view and not added up here. Names of charges go into the markup as they are, so the document
 * must be the escaped one.
 */
import { sumOf } from '../../format/lenient-numbers';
import { isPayment, TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import { ADJUSTED, itemLinesOf } from '../document-amounts';
import type { EscapedPrintData } from '../escaped-data';
import type { InvoicePrintData } from '../print-data';
import { labelOf, symbolAndAmount } from '../print-text';
import type { ModernPrintView } from './document-view';

const row = (label: string, value: string, look = ''): string =>
  `<div class="row ${look}"><span>${label}</span> <span>${value}</span></div>`;

/**
 * Zero and undefined both give no row. The sign goes before the currency symbol, as in "-Rs.80".
 */
const rowUnlessZero = (label: string, amount: number | undefined, sign = ''): string =>
  amount ? row(label, sign + symbolAndAmount(amount)) : '';

const grandRow = (view: ModernPrintView, label: string): string => row(label, symbolAndAmount(view.total), 'grand');

export const settledLabel = (document: Pick<InvoicePrintData, 'labels'>): string =>
  labelOf(document, 'settled', 'Received');

function subTotalOf(document: EscapedPrintData): number {
  const items = itemLinesOf(document);
  // Without item lines, the stored total stands in for their sum, so the subtotal doesn't fall to
  // zero.
  return items.length > 0 ? sumOf(items, (line) => line.totalAmount) : (document.transaction.totalAmount ?? 0);
}

function reverseChargeRows({ reverseChargeTax, total, txnType }: ModernPrintView): string {
  if (reverseChargeTax <= 0) return '';
  // On a purchase return the money comes back, hence the other caption. With a total of 1180 and a
  // tax of 180, the row shows 1000.
  const label = txnType === T.TXN_TYPE_PURCHASE_RETURN ? 'Total receivable amount:' : 'Total payable amount:';
  return (
    row('Tax under reverse charge:', symbolAndAmount(reverseChargeTax)) +
    row(label, symbolAndAmount(total - reverseChargeTax))
  );
}

/** From the lines to the total. A short one leaves out the sum of the lines where it is the total, too. */
export function totalsRows(
  document: EscapedPrintData,
  view: ModernPrintView,
  grandLabel: string,
  isShort = false,
): string {
  const { totalAmount, discountAmount, taxAmount, additionalCharges, roundOffAmount } = document.transaction;
  // A payment has no lines to add up, so its amount comes first: 5000 with a discount of 20 leads
  // to a grand total of 5020. Without a discount, the grand total would repeat the amount and is
  // left out.
  if (isPayment(view.txnType)) {
    const paid = row(`${settledLabel(document)}:`, symbolAndAmount(totalAmount));
    return discountAmount ? paid + rowUnlessZero('Discount:', discountAmount) + grandRow(view, grandLabel) : paid;
  }
  // A charge below zero is raised to zero and so loses its row. The round-off gets no sign here
  // because it can go either way and brings its own minus.
  const between = [
    rowUnlessZero('Discount:', discountAmount, '-'),
    rowUnlessZero('Tax:', taxAmount, '+'),
    ...additionalCharges.map(({ name, amount }) => rowUnlessZero(`${name}:`, Math.max(0, amount), '+')),
    rowUnlessZero('Round Off:', roundOffAmount),
  ].join('');
  // Even a short list needs the subtotal once a row follows it, or the discount or tax would have
  // nothing to start from.
  const subTotal = isShort && !between ? '' : row('Subtotal:', symbolAndAmount(subTotalOf(document)));
  return subTotal + between + grandRow(view, grandLabel) + reverseChargeRows(view);
}

/**
 * A received sum of zero has no row, but a balance of zero does, since it says that the document
 * is settled; only an undefined balance is left out.
 */
export const settledRows = (document: EscapedPrintData, { received, adjusted, balance }: ModernPrintView): string =>
  (received ? row(`Amount ${settledLabel(document)}:`, symbolAndAmount(received), 'received') : '') +
  rowUnlessZero(`${ADJUSTED}:`, adjusted) +
  (balance === undefined ? '' : row('Balance Due:', symbolAndAmount(balance), 'due'));

/** The given rows, and under them the party's balances. */
export function totalsBox(view: ModernPrintView, rows: string): string {
  // Hiding the amounts drops the whole box, including the party's balances.
  if (view.options.hideAmounts) return '';
  return `<div data-totals>${rows}${view.partyRows.map(([label, text]) => row(`${label}:`, text)).join('')}</div>`;
}
