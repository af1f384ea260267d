/*
 * Writes the money part of a receipt below the items: the way to the total, the total itself, what
 * was settled or is still open, and the party's balance. Theme 2 prints a breakdown from the gross
 * value, while theme 1 prints only the bill's own discount, tax and charges, and can end with a
 * separate tax summary. Nearly all lines go through one helper that formats the amount and keeps
 * labels and figures in the same section at the right.
 */
import { sumOf } from '../../format/lenient-numbers';
import { Queries, type SettingKey } from '../../settings/keys';
import { notZero, v8Value } from '../../settings/stored-settings';
import { TaxCodeConstants as RateType } from '../../vocabulary/tax-codes';
import { isPayment, TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import {
  ADJUSTED,
  documentTotal,
  grossOfLines,
  itemLinesOf,
  partyRows,
  reverseChargeAmount,
  SETTLED_AS,
  shownAmounts,
} from '../document-amounts';
import { KINDS } from '../document-kinds';
import { ADDITIONAL_CESS_COLUMN, ADDITIONAL_CESS_HEADER_SETTING } from '../item-columns';
import { percentText, printNumber } from '../print-text';
import { rateTypeLabel } from '../tax-details';
import {
  lineTaxDistribution,
  type TaxDistribution,
  taxDistribution,
  taxesByCode,
  txnTaxDistribution,
} from '../tax-distribution';
import type { ReceiptCopy } from './receipt-copy';
import { discountedPrice } from './receipt-items';
import { amt, BOLD } from './v8-thermal-text';

/** The totals stand against the right edge, in this share of the roll. */
const sectionWidth = ({ out }: ReceiptCopy): number => out.width / 1.3;

/**
 * On a 48-character roll the section is 48 / 1.3, about 36.9 characters; the width is passed on
 * without rounding.
 */
const labelLine = (receipt: ReceiptCopy, label: string, amount: unknown): void =>
  receipt.out.printIn2Cols(label, amt(amount), sectionWidth(receipt), 'right');

const settledLine = (receipt: ReceiptCopy, label: string, amount: number): void =>
  labelLine(receipt, `${label} :`, amount);

function unlessZero(receipt: ReceiptCopy, label: string, amount: unknown): void {
  // Only zero is left out. Negative amounts still print, as a round off downwards needs.
  if (printNumber(amount) !== 0) labelLine(receipt, label, amount);
}

function printCharges(receipt: ReceiptCopy): void {
  const { additionalCharges, roundOffAmount } = receipt.document.transaction;
  for (const { name, amount } of additionalCharges ?? []) unlessZero(receipt, name ?? '', amount);
  // Payments print their additional charges but no round off.
  if (!isPayment(receipt.txnType)) unlessZero(receipt, 'Round Off :', roundOffAmount);
}

function printTaxDetailsDistribution(receipt: ReceiptCopy, distribution: TaxDistribution): void {
  for (const { code, tax } of taxesByCode(receipt.document, distribution))
    labelLine(receipt, `${rateTypeLabel(code, 'SGST')}@${percentText(code.rate)}`, tax);
  // The stored heading for the cess is used, with the column's default as fallback.
  const cessHeader = v8Value(receipt.get, ADDITIONAL_CESS_HEADER_SETTING, ADDITIONAL_CESS_COLUMN.headerDefault);
  if (distribution.additionalCess > 0) labelLine(receipt, `${cessHeader} :`, distribution.additionalCess);
}

/** Theme 2 leads from the bare value of the items to the total. */
function printBreakdown(receipt: ReceiptCopy): void {
  const { document } = receipt;
  const lines = itemLinesOf(document);
  if (lines.length === 0) return;
  // A negative discount is raised to 0 and so prints nothing.
  const discountLine = (amount: number) => unlessZero(receipt, 'Discount :', Math.max(0, amount));
  const itemDiscountTotal = sumOf(lines, (line) => line.discountAmount);
  const itemSubTotalExclusiveTax = grossOfLines(lines);
  labelLine(receipt, 'Sub Total :', itemSubTotalExclusiveTax);
  discountLine(itemDiscountTotal);
  printTaxDetailsDistribution(receipt, lineTaxDistribution(document));
  // The bill's discount comes after the item taxes and before the bill's tax, because it is a
  // separate step from the item discounts above.
  discountLine(printNumber(document.transaction.discountAmount));
  const { taxId, taxAmount } = document.transaction;
  // A bill tax with a code is split into its component rates. One without a code prints as a
  // single line with its percent.
  if (printNumber(taxId) > 0) printTaxDetailsDistribution(receipt, txnTaxDistribution(document));
  else unlessZero(receipt, `Tax@${percentText(receipt.billTax)}`, taxAmount);
  printCharges(receipt);
}

function printSettlement(receipt: ReceiptCopy): void {
  const { document, get, txnType } = receipt;
  // Expenses and types without a settlement label print neither the settled amount nor the
  // balance.
  const label = txnType !== T.TXN_TYPE_EXPENSE && SETTLED_AS[txnType];
  if (!label) return;
  const { settled, adjusted, open } = shownAmounts(document);
  // The two settings are asked only for sales; every other type that gets this far shows both
  // lines.
  const shows = (key: SettingKey) => txnType !== T.TXN_TYPE_SALE || notZero(get, key);
  if (shows(Queries.SETTING_SHOW_RECEIVED_AMOUNT_OF_TRANSACTION)) {
    settledLine(receipt, label, settled);
    if (adjusted !== 0) settledLine(receipt, ADJUSTED, adjusted);
  }
  if (shows(Queries.SETTING_SHOW_BALANCE_AMOUNT_OF_TRANSACTION)) settledLine(receipt, 'Balance', open);
}

function printPartyBalance(receipt: ReceiptCopy): void {
  const { document, get, txnType } = receipt;
  // The finite check also turns away a missing balance, so an unknown one is not shown as a
  // number.
  const isKnown = txnType !== T.TXN_TYPE_EXPENSE && Number.isFinite(document.party.balance);
  const isShown = isKnown && notZero(get, Queries.SETTING_SHOW_CURRENT_BALANCE_OF_PARTY);
  for (const [label, amount] of partyRows(document, isShown, String))
    labelLine(receipt, label.replace('Balance', 'Bal. :'), amount);
}

export function printTotalBalanceSection(receipt: ReceiptCopy): void {
  const { document, txnType, theme } = receipt;
  const { discountAmount, discountPercent, taxAmount } = document.transaction;
  if (theme === 2) printBreakdown(receipt);
  if (isPayment(txnType)) {
    labelLine(receipt, `${KINDS[txnType]!.settledLabel} :`, shownAmounts(document).settled);
    unlessZero(receipt, 'Discount : ', discountAmount);
  }
  if (theme === 1) {
    // Payments are left out here because their discount has already been printed above, in either
    // theme.
    if (!isPayment(txnType)) unlessZero(receipt, `Discount(${percentText(discountPercent)})`, discountAmount);
    unlessZero(receipt, `Tax (${percentText(receipt.billTax)})`, taxAmount);
    printCharges(receipt);
  }
  // A payment gets a total only when it has a discount. The reverse charge is taken off: a
  // document total of 500 with 40 of reverse charge prints 460.
  if (!isPayment(txnType) || printNumber(discountAmount) !== 0)
    settledLine(receipt, 'Total', documentTotal(document) - reverseChargeAmount(document));
  printSettlement(receipt);
  printPartyBalance(receipt);
}

/** The summary of taxes at the end of theme 1. */
export function printTaxDetails({ document, stateTaxText, out }: ReceiptCopy): void {
  // The price after the line's discount is passed in, the same base that theme 1 uses for the tax
  // under each item.
  const distribution = taxDistribution(document, true, true, discountedPrice);
  const { bases, additionalCess } = distribution;
  // Returns before the heading, so it never stands over an empty summary.
  if (bases.size === 0 && additionalCess === 0) return;
  out.printHeading('Tax Details', BOLD);
  for (const { code, tax } of taxesByCode(document, distribution)) {
    // Exempted codes get a fixed name. Other codes whose label is empty print no row.
    const name = code.rateType === RateType.Exempted ? 'EXEMPTED' : rateTypeLabel(code, stateTaxText);
    if (name) out.printTextOnRight(`${name} @ ${percentText(code.rate)} : ${amt(tax)}`);
  }
  if (additionalCess !== 0) out.printTextOnRight(`Add. CESS : ${amt(additionalCess)}`);
}
