/*
 * Builds the HTML table of a document's lines. The columns are chosen once for the whole document,
 * from the options and from what its lines hold, and the same list then makes the head and each
 * row, so cells and headers can't drift apart. Cell text goes into the markup as it stands, which
 * is why the document must arrive escaped.
 */
import { escapeHtml } from '../../format/html';
import type { EscapedPrintData } from '../escaped-data';
import { printSymbol } from '../print-context';
import type { InvoicePrintLine } from '../print-data';
import { optionsOf, type PrintOptions } from '../print-options';
import { itemDateText, percentText, priceText, printedQuantityText, symbolAndAmount } from '../print-text';
import { ownText } from './blocks';

/** What a layout calls its columns. */
interface ItemTableLabels {
  item: string;
  qty: string;
  rate: string;
  amount: string;
}

/**
 * One column of the table. The key becomes the class of the header cell as well, and the shared
 * style sheet sets widths and alignment by it, so a new key needs rules there.
 */
interface Column {
  /** The class of its cells. */
  key: 'idx' | 'name' | 'mrp' | 'qty' | 'unit' | 'rate' | 'disc' | 'tax' | 'amount';
  header: string;
  shown: boolean;
  cell(line: InvoicePrintLine, index: number): string;
}

/**
 * Tracked serials win over the single one and take it in as their first entry: PC-7 with SN-001
 * and SN-002 prints "PC-7 SN-001, SN-002" after the header. With tracking off or no serials
 * listed, the single number stands under its own switch. The header comes from the options, not
 * from the escaped document, so it is escaped here.
 */
function serialsText({ serials, serialNumber }: InvoicePrintLine, options: PrintOptions): string {
  if (options.showTrackingSerials && serials?.length)
    return `${escapeHtml(options.serialHeader)}: ${[serialNumber, serials.join(', ')].filter(Boolean).join(' ')}`;
  return options.showSerial && serialNumber ? `Serial: ${serialNumber}` : '';
}

function nameCell(line: InvoicePrintLine, options: PrintOptions): string {
  // The ISO date in the chosen format comes first; the stored text stands in when that gives
  // nothing.
  const expiry = itemDateText(line.expiryDateIso, options.expiryDateType) || line.expiryDate;
  // A switch that is off or a field that is empty leaves a falsy entry, and the filter drops it so
  // that no separator is left without text.
  const details = [
    options.showItemDesc && ownText(line.description),
    options.showHsn && line.hsnCode && `HSN/SAC: ${line.hsnCode}`,
    options.showBatch && line.batchNumber && `Batch: ${line.batchNumber}`,
    options.showExpiry && expiry && `Exp: ${expiry}`,
    serialsText(line, options),
  ].filter(Boolean);
  const code = options.showItemCode && line.itemCode ? ` <small>(${line.itemCode})</small>` : '';
  return (
    ownText(line.itemName) + code + (details.length > 0 ? `<br/><small>${details.join(' &middot; ')}</small>` : '')
  );
}

function quantityCell({ quantity, freeQuantity = 0 }: InvoicePrintLine, { showFreeQty }: PrintOptions): string {
  const free = showFreeQty && freeQuantity > 0 ? `<br/><small>+${printedQuantityText(freeQuantity)} free</small>` : '';
  return printedQuantityText(quantity) + free;
}

/** "Rs.50 (5%)", or the one of the two that is shown and not zero. */
function amountAndPercent(amount: number | false | undefined, percent: number | false | undefined): string {
  if (amount && percent) return `${symbolAndAmount(amount)} (${percentText(percent)})`;
  if (amount) return symbolAndAmount(amount);
  return percent ? percentText(percent) : '';
}

function columnsFor(document: EscapedPrintData, labels: ItemTableLabels): Column[] {
  const options = optionsOf(document);
  const { showDiscount, showDiscountPct, showTax, showTaxPct } = options;
  const priced = !options.hideAmounts;
  // A missing amount counts as zero and a negative one doesn't count, so one line above zero is
  // needed to open the column. Hidden amounts close it whatever the lines hold.
  const someLineHas = (field: 'mrp' | 'discountAmount' | 'taxAmount') =>
    priced && document.lineItems.some((line) => (line[field] ?? 0) > 0);
  const columns: Column[] = [
    { key: 'idx', header: '#', shown: options.showSiNo, cell: (_line, index) => String(index + 1) },
    { key: 'name', header: labels.item, shown: true, cell: (line) => nameCell(line, options) },
    {
      key: 'mrp',
      header: 'MRP',
      shown: options.showMrp && someLineHas('mrp'),
      // The column can be open because of another line, so a line without an MRP gets an empty
      // cell rather than a zero.
      cell: ({ mrp }) => (mrp ? symbolAndAmount(mrp) : ''),
    },
    { key: 'qty', header: labels.qty, shown: options.showQty, cell: (line) => quantityCell(line, options) },
    {
      key: 'unit',
      header: 'Unit',
      shown: options.showUnit && document.lineItems.some(({ unit }) => unit),
      cell: ({ unit }) => unit ?? ' - ',
    },
    {
      key: 'rate',
      header: labels.rate,
      shown: priced && options.showRate,
      cell: (line) => printSymbol() + priceText(line),
    },
    {
      key: 'disc',
      header: 'Discount',
      shown: (showDiscount || showDiscountPct) && someLineHas('discountAmount'),
      // A switch that is off passes false, which prints like a zero: 183.75 at 10% gives both
      // figures, or just "10%" with the amount off. The column itself depends on the amounts, so a
      // percentage alone doesn't open it.
      cell: (line) => amountAndPercent(showDiscount && line.discountAmount, showDiscountPct && line.discountPercent),
    },
    {
      key: 'tax',
      header: 'Tax',
      shown: (showTax || showTaxPct) && someLineHas('taxAmount'),
      cell: (line) => amountAndPercent(showTax && line.taxAmount, showTaxPct && line.taxPercent),
    },
    {
      key: 'amount',
      header: labels.amount,
      shown: priced && options.showTotalAmount,
      cell: (line) => symbolAndAmount(line.totalAmount),
    },
  ];
  return columns.filter(({ shown }) => shown);
}

export function renderItemTable(document: EscapedPrintData, labels: ItemTableLabels): string {
  const columns = columnsFor(document, labels);
  const head = columns.map(({ key, header }) => `<th class="${key}">${header}</th>`).join('');
  const rows = document.lineItems.map(
    (line, index) =>
      `<tr>${columns.map(({ key, cell }) => `<td class="${key}">${cell(line, index)}</td>`).join('')}</tr>`,
  );
  return `<table class="items"><thead><tr>${head}</tr></thead><tbody>${rows.join('\n')}</tbody></table>`;
}
