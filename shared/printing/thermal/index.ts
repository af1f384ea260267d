/*
 * Builds a receipt in two stages. One copy's sections write in turn into a single text writer
 * through a shared receipt object, so the order of the calls is the order on paper. The finished
 * rows are then repeated for the number of copies and turned into plain strings. Settings are read
 * before any section runs, because they give the writer its layout and decide the theme, the
 * copies and the closing feed.
 */
import { billDiscountShare, itemLinesOf } from '../document-amounts';
import { ITEM_TYPES, txnTypeOf } from '../document-kinds';
import { transactionString } from '../document-title';
import type { InvoicePrintData } from '../print-data';
import { optionsOf } from '../print-options';
import { isOne, type PrintSettingReader } from '../print-settings';
import { termsFor } from '../terms';
import { type ThermalPaper, thermalPaperOf } from '../thermal-paper';
import type { Receipt } from './receipt';
import { printCompanyHeader, printPartyInfoAndTxnHeaderData } from './receipt-header';
import { rowText } from './receipt-html';
import { printItemTable } from './receipt-items';
import { type ThermalSettings, v8ThermalSettings } from './receipt-settings';
import { printTaxDetails, printTotalBalanceSection } from './receipt-totals';
import { type ReceiptRow, V8ThermalText } from './v8-thermal-text';

/** Blank rows that bring the last line out past the edge where the paper is torn off. */
const FEED_ROWS = 3;

export interface ThermalReceipt {
  /** Of all copies. */
  rows: ReceiptRow[];
  /**
   * One copy with its feed rows. `rows` repeats these same row objects, so a change to one shows
   * in every copy.
   */
  copyRows: ReceiptRow[];
  /** The text of each of `rows`. */
  lines: string[];
  paper: ThermalPaper;
  settings: ThermalSettings;
}

function rowsOfOneCopy(document: InvoicePrintData, get: PrintSettingReader, settings: ThermalSettings): ReceiptRow[] {
  const txnType = txnTypeOf(document);
  const printAmounts = !optionsOf(document).hideAmounts;
  const out = new V8ThermalText(settings);
  const discountShare = billDiscountShare(document);
  const receipt: Receipt = { document, get, txnType, theme: settings.theme, discountShare, printAmounts, out };
  // A type that can carry items but has no lines gets neither the item table nor the tax summary.
  const isThereAnyLineItems = ITEM_TYPES.has(txnType) && itemLinesOf(document).length > 0;
  const terms = termsFor(get, txnType);

  printCompanyHeader(receipt);
  out.printHeading(transactionString(document, get), 'bold');
  printPartyInfoAndTxnHeaderData(receipt);
  if (isThereAnyLineItems) printItemTable(receipt);
  if (printAmounts) printTotalBalanceSection(receipt);
  if (printAmounts && isThereAnyLineItems && settings.theme === 1 && isOne(get, 'BORVIK.SETTINGPRINTTAXDETAILS'))
    printTaxDetails(receipt);
  if (isOne(get, 'BORVIK.PRINTDESCRIPTIONONTXNPDF')) out.printLines(document.transaction.description);
  if (terms?.on) out.printLines(terms.text);
  // The feed belongs to the copy, so copies are parted by it too. With 2 extra footer lines, 3 + 2
  // = 5 blank rows follow the text.
  return [...out.rows, ...Array.from({ length: FEED_ROWS + settings.extraFooterLines }, () => ({ text: '' }))];
}

/** A document as rows of fixed-width text for a roll printer. */
export function buildThermalReceipt(document: InvoicePrintData, get: PrintSettingReader): ThermalReceipt {
  const settings = v8ThermalSettings(get);
  const copyRows = rowsOfOneCopy(document, get, settings);
  // For 3 copies of 40 rows this gives 120 rows.
  const rows = Array.from({ length: settings.copies }, () => copyRows).flat();
  const lines = rows.map((row) => rowText(row, settings.columns));
  return { rows, copyRows, lines, paper: thermalPaperOf(get), settings };
}
