/*
 * Turns a document into the rows, strings and paper size that a roll receipt needs. The inner
 * builder reads the settings, works out the values that the sections share, and lets them write
 * into one text writer in printing order. The exported function then repeats the finished copy and
 * renders its rows with the same column count. Sections only append, so moving a call moves its
 * text on the receipt.
 */
import { Queries } from '../../settings/keys';
import { isOne, type SettingReader } from '../../settings/stored-settings';
import { billDiscountShare, billTaxPercent, itemLinesOf } from '../document-amounts';
import { ITEM_TYPES, txnTypeOf } from '../document-kinds';
import { transactionString } from '../document-title';
import type { InvoicePrintData } from '../print-data';
import { optionsOf } from '../print-options';
import { stateTaxPlace } from '../tax-details';
import { termsFor } from '../terms';
import { type ThermalPaper, thermalPaperOf } from '../thermal-paper';
import type { ReceiptCopy } from './receipt-copy';
import { printCompanyHeader, printPartyInfoAndTxnHeaderData } from './receipt-header';
import { rowText } from './receipt-html';
import { printBody } from './receipt-items';
import { type ThermalSettings, v8ThermalSettings } from './receipt-settings';
import { printTaxDetails, printTotalBalanceSection } from './receipt-totals';
import { BOLD, type ReceiptRow, V8ThermalText } from './v8-thermal-text';

/** Blank rows that bring the last line out past the edge where the paper is torn off. */
const FEED_ROWS = 3;

interface ThermalReceipt {
  /** Of all copies. */
  rows: ReceiptRow[];
  /**
   * A single copy, feed included, for a caller that handles the number of copies itself. Its row
   * objects are shared with `rows`.
   */
  copyRows: ReceiptRow[];
  /** The text of each of `rows`. */
  lines: string[];
  /**
   * Holds the width in millimetres beside the characters per line.
   */
  paper: ThermalPaper;
  settings: ThermalSettings;
}

function printTransactionHeader({ document, get, out }: ReceiptCopy): void {
  out.printHeading(transactionString(document, get), BOLD);
}

function printDescription({ document, get, out }: ReceiptCopy): void {
  // The description does not depend on `printAmounts`, so it still prints when amounts are hidden.
  if (isOne(get, Queries.SETTING_PRINT_DESCRIPTION_ON_TXN_PDF)) out.printLines(document.transaction.description);
}

function printTermAndCondition({ get, txnType, out }: ReceiptCopy): void {
  const terms = termsFor(get, txnType);
  // Terms may be missing for a type, or present but switched off; both print nothing.
  if (terms?.on) out.printLines(terms.text);
}

/** The rows of one copy, and the settings that they were laid out by. */
function buildV8ThermalReceipt(document: InvoicePrintData, get: SettingReader) {
  const settings = v8ThermalSettings(get);
  const txnType = txnTypeOf(document);
  const printAmounts = !optionsOf(document).hideAmounts;
  // The writer takes its layout from these settings, so they must be read before any section
  // writes.
  const out = new V8ThermalText(settings);
  const discountShare = billDiscountShare(document);
  const stateTaxText = stateTaxPlace(document);
  // Shares and percentages are worked out once here, so that the item table and the totals use the
  // same figures.
  const receipt: ReceiptCopy = {
    document,
    get,
    txnType,
    stateTaxText,
    theme: settings.theme,
    discountShare,
    billTax: billTaxPercent(document),
    printAmounts,
    out,
  };
  // Guards both the table and the tax summary, as neither has anything to work from without lines.
  const isThereAnyLineItems = ITEM_TYPES.has(txnType) && itemLinesOf(document).length > 0;

  printCompanyHeader(receipt);
  printTransactionHeader(receipt);
  printPartyInfoAndTxnHeaderData(receipt);
  if (isThereAnyLineItems) printBody(receipt);
  if (printAmounts) printTotalBalanceSection(receipt);
  // The tax summary needs all four conditions; theme 2 has already listed the taxes in its
  // breakdown.
  if (printAmounts && isThereAnyLineItems && settings.theme === 1 && isOne(get, Queries.SETTING_PRINT_TAX_DETAILS))
    printTaxDetails(receipt);
  printDescription(receipt);
  printTermAndCondition(receipt);
  // An extra footer setting of 4 gives 3 + 4 = 7 blank rows.
  const feed = Array.from({ length: FEED_ROWS + settings.extraFooterLines }, (): ReceiptRow => ({ text: '' }));
  // The settings go back with the rows because the caller must pad the text to the same width that
  // it was laid out for.
  return { copyRows: [...out.rows, ...feed], settings };
}

/** A document as rows of fixed-width text for a roll printer. */
export function buildThermalReceipt(document: InvoicePrintData, get: SettingReader): ThermalReceipt {
  const { copyRows, settings } = buildV8ThermalReceipt(document, get);
  // Two copies of 50 rows give 100 rows, with the feed of the first parting it from the second.
  const rows = Array.from({ length: settings.copies }, () => copyRows).flat();
  // One string per row in the same order, so an index means the same line in both lists.
  const lines = rows.map((row) => rowText(row, settings.columns));
  return { rows, copyRows, lines, paper: thermalPaperOf(get), settings };
}
