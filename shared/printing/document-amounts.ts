import { sumOf } from '../format/lenient-numbers';
import { roundOffToDecimal } from '../format/my-double';
import { isPayment, TxnTypeConstant as T } from '../vocabulary/transaction-types';
import { txnTypeOf } from './document-kinds';
import type { InvoicePrintData, InvoicePrintLine } from './print-data';
import { printNumber } from './print-text';

/** The figures that every theme prints alike. Give them the document itself: its escaped copy lacks the type. */

export const itemLinesOf = ({ lineItems }: Pick<InvoicePrintData, 'lineItems'>): InvoicePrintLine[] =>
  lineItems.filter((line) => !line.summary);

export const subTotalAmount = (document: InvoicePrintData): number =>
  sumOf(itemLinesOf(document), (line) => line.totalAmount);

/**
 * The part of each line that the discount of the whole bill takes. The amount decides: its percentage is saved rounded,
 * and on a large bill would give another figure than the total was made of.
 */
export function billDiscountShare(document: InvoicePrintData): number {
  const { discountAmount, discountPercent } = document.transaction;
  const share = printNumber(printNumber(discountAmount) / subTotalAmount(document));
  return Math.max(0, share || printNumber(discountPercent) / 100);
}

/** The tax on the whole bill in percent. Only old bills and expenses are saved with it; else the amount says it. */
export function billTaxPercent(document: InvoicePrintData): number {
  const { taxPercent, taxAmount, discountAmount } = document.transaction;
  const taxed = subTotalAmount(document) - printNumber(discountAmount);
  return printNumber(taxPercent) || printNumber((printNumber(taxAmount) / taxed) * 100);
}

/** A bill without any tax on it prints none, unless it has a code that says so. */
export const hasBillTax = ({ transaction }: InvoicePrintData): boolean =>
  transaction.hasTxnTax === true || printNumber(transaction.taxAmount) !== 0;

/** What a line's tax is reckoned from. */
export const lineTaxable = (line: Partial<Pick<InvoicePrintLine, 'totalAmount' | 'taxAmount' | 'additionalCess'>>) =>
  printNumber(line.totalAmount) - printNumber(line.additionalCess) - printNumber(line.taxAmount);

/** The tax that the buyer owes to the state instead of to the supplier; it is not part of the stored total. */
export function reverseChargeAmount(document: InvoicePrintData): number {
  const type = txnTypeOf(document);
  const { reverseCharge, taxAmount } = document.transaction;
  if (!reverseCharge || (type !== T.TXN_TYPE_PURCHASE && type !== T.TXN_TYPE_PURCHASE_RETURN)) return 0;
  return printNumber(taxAmount) + sumOf(itemLinesOf(document), (line) => line.taxAmount);
}

/** The grand total. A payment also settles the discount that was given with it. */
export function documentTotal(document: InvoicePrintData): number {
  const { totalAmount, discountAmount } = document.transaction;
  const discount = isPayment(txnTypeOf(document)) ? printNumber(discountAmount) : 0;
  return printNumber(totalAmount) + reverseChargeAmount(document) + discount;
}

interface ShownAmounts {
  /** By money. */
  settled: number;
  /** By other documents. */
  adjusted: number;
  open: number;
}

/** How the document stands today, after the payments and returns that were linked to it since it was saved. */
export function shownAmounts(document: InvoicePrintData): ShownAmounts {
  const { totalAmount, cashAmount, balanceAmount, currentBalance } = document.transaction;
  const storedOpen = cashAmount == null ? 0 : printNumber(balanceAmount);
  const storedSettled = printNumber(cashAmount ?? totalAmount);
  if (isPayment(txnTypeOf(document))) return { settled: storedSettled, adjusted: 0, open: storedOpen };
  const open = printNumber(currentBalance ?? balanceAmount);
  const adjusted = printNumber(document.transaction.adjustedAmount);
  // Rounded, or the noise of the subtraction would count as a part payment.
  return { settled: roundOffToDecimal(storedSettled + storedOpen - open - adjusted, 6), adjusted, open };
}

/** The caption of what other documents have settled. */
export const ADJUSTED = 'Adjusted';

/** What the settled part is called, for the kinds that are split into a settled and an open part. */
export const SETTLED_AS: Readonly<Record<number, string>> = {
  [T.TXN_TYPE_SALE]: 'Received',
  [T.TXN_TYPE_PURCHASE_RETURN]: 'Received',
  [T.TXN_TYPE_PURCHASE]: 'Paid',
  [T.TXN_TYPE_EXPENSE]: 'Paid',
  [T.TXN_TYPE_SALE_RETURN]: 'Paid',
  [T.TXN_TYPE_SALE_ORDER]: 'Advance',
  [T.TXN_TYPE_PURCHASE_ORDER]: 'Advance',
};

type PaymentStatus = 'PAID' | 'PARTIAL' | 'UNPAID';

/** None for a document that other documents have settled alone: nobody has paid it. */
export function paymentStatusOf(document: InvoicePrintData): PaymentStatus | undefined {
  const { settled, adjusted, open } = shownAmounts(document);
  if (open <= 0) return adjusted > 0 && settled <= 0 ? undefined : 'PAID';
  return settled > 0 ? 'PARTIAL' : 'UNPAID';
}

const PARTY_BALANCE_TYPES: readonly number[] = [
  T.TXN_TYPE_CASHIN,
  T.TXN_TYPE_SALE,
  T.TXN_TYPE_PURCHASE_RETURN,
  T.TXN_TYPE_CASHOUT,
  T.TXN_TYPE_PURCHASE,
  T.TXN_TYPE_EXPENSE,
  T.TXN_TYPE_SALE_RETURN,
  T.TXN_TYPE_DELIVERY_CHALLAN,
];

/** The value of the lines before their discounts and taxes. */
export const grossOfLines = (lines: readonly InvoicePrintLine[]): number =>
  sumOf(lines, (line) => lineTaxable(line) + printNumber(line.discountAmount));

export type LabelledText = [label: string, text: string];

/** The party's balance before this document and today. */
export function partyRows(document: InvoicePrintData, on: boolean, format: (amount: number) => string): LabelledText[] {
  const type = txnTypeOf(document);
  if (!on || !PARTY_BALANCE_TYPES.includes(type) || document.party.hasParty === false) return [];
  const row = (label: string, amount: number | undefined): LabelledText[] =>
    amount != null && Number.isFinite(Number(amount)) ? [[label, format(Number(amount))]] : [];
  return [
    ...row('Previous Balance', document.transaction.previousBalance),
    ...(type === T.TXN_TYPE_DELIVERY_CHALLAN ? [] : row('Current Balance', document.party.balance)),
  ];
}
