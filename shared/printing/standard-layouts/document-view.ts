/*
 * Turns a document and the settings into the view that the standard layouts print from. Options,
 * title, amounts and notes are settled here once, so the layouts need only place them. Texts are
 * escaped on the way in and must not be escaped again, while amounts stay numbers, with undefined
 * for what does not print.
 */
import { escapeHtml } from '../../format/html';
import { MyDouble } from '../../format/my-double';
import type { SettingReader } from '../../settings/stored-settings';
import { isPayment, TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import { CurrencyHelper } from '../amount-in-words';
import { documentTotal, partyRows, reverseChargeAmount, shownAmounts } from '../document-amounts';
import { documentTime } from '../document-details';
import { printsAsChallan, txnTypeOf } from '../document-kinds';
import type { InvoicePrintData } from '../print-data';
import { optionsOf } from '../print-options';
import { escapeIfPresent, nl2br, printNumber } from '../print-text';
import { taxDetailsTable } from '../tax-details';
import { printedTerms } from '../terms';
import { footerNote, gstOn, signatureText, tinText } from '../text-settings';

const TAX_TABLE_STYLE = { theme: 1, color: '#475569', ratio: 1 };

function firmTaxLine({ firm }: InvoicePrintData, get: SettingReader): string {
  // The tax switch picks both label and number. If the chosen number is empty, the line is dropped
  // rather than filled with the other one.
  const [label, number] = gstOn(get) ? ['STRN', firm.firmGstinNumber] : [tinText(get), firm.firmTin];
  return number ? `${label}: ${escapeHtml(number)}` : '';
}

/** What is settled and what is open, each only where it prints. The two switches rule sales alone. */
function settlement(document: InvoicePrintData): { received?: number; adjusted?: number; balance?: number } {
  const type = txnTypeOf(document);
  const { receivedAmount, balanceAmount, hideAmounts } = optionsOf(document);
  // An empty object leaves all three amounts undefined in the view, the same as amounts that are
  // switched off.
  if (hideAmounts || isPayment(type)) return {};
  const stored = document.transaction;
  const { settled, adjusted, open } = shownAmounts(document);
  // A switch that is off hides the amount on a sale but not on other types. In either case
  // something must be stored: with neither a current balance nor the amount itself, nothing is
  // claimed.
  const shows = (on: boolean, amount?: number) =>
    (on || type !== T.TXN_TYPE_SALE) && (stored.currentBalance ?? amount) != null;
  const settledShown = shows(receivedAmount, stored.cashAmount);
  // Zero is treated differently by field: nothing received or adjusted is left out, but an open
  // balance of 0 still prints. An adjustment may be negative.
  return {
    received: settledShown && settled > 0 ? settled : undefined,
    adjusted: settledShown && adjusted !== 0 ? adjusted : undefined,
    balance: shows(balanceAmount, stored.balanceAmount) ? open : undefined,
  };
}

function titleOf(document: InvoicePrintData): string {
  const isPlainSale = txnTypeOf(document) === T.TXN_TYPE_SALE && !printsAsChallan(document);
  // One line with a tax percent above 0 makes the document taxed, even when its tax amounts are 0.
  const isTaxed =
    printNumber(document.transaction.taxAmount) !== 0 ||
    document.lineItems.some((line) => printNumber(line.taxAmount) > 0 || printNumber(line.taxPercent) > 0);
  if (isPlainSale && !isTaxed && optionsOf(document).billOfSupplyNonTax) return 'BILL OF SUPPLY';
  return escapeHtml(document.documentTitle);
}

/** What the standard layouts show of one document, decided once. Every text in it is HTML. */
export function modernPrint(document: InvoicePrintData, get: SettingReader) {
  const options = optionsOf(document);
  const amountsShown = !options.hideAmounts;
  const txnType = txnTypeOf(document);
  const { txnRefNumberChar, txnRefNumber, txnDate } = document.transaction;
  // Taken once, so that the figure and the amount in words cannot disagree.
  const total = documentTotal(document);
  return {
    options,
    txnType,
    /** Empty leaves the title to the layout. */
    title: titleOf(document),
    /** Empty for what has no number, such as most payments made. */
    reference: escapeHtml(txnRefNumberChar || txnRefNumber),
    dateLine: [escapeHtml(txnDate), documentTime(document, get)].filter(Boolean).join(' '),
    firmTax: options.companyTin ? firmTaxLine(document, get) : '',
    total,
    reverseChargeTax: reverseChargeAmount(document),
    ...settlement(document),
    partyRows: partyRows(document, amountsShown && options.partyBalance, MyDouble.getAmountForInvoicePrint),
    amountInWords: amountsShown ? CurrencyHelper.getAmountInWords(total) : '',
    taxDetails: taxDetailsTable(document, get, amountsShown && options.taxDetails, TAX_TABLE_STYLE),
    terms: nl2br(escapeHtml(printedTerms(get, txnType, printsAsChallan(document)))),
    footerNote: escapeIfPresent(footerNote(get)),
    signatureLabel: escapeHtml(signatureText(get)),
  };
}

/**
 * Derived from the function, so a field added there reaches the layouts without a second
 * declaration.
 */
export type ModernPrintView = ReturnType<typeof modernPrint>;
