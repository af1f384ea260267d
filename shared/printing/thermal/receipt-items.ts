/*
 * Prints the item table: a heading, the lines with their details, and a row of totals. Column
 * widths are worked out once from the roll and passed to every row, which keeps the figures
 * aligned. Rows share one routine that falls back to two printed rows when the text does not fit.
 * The theme decides whether a line shows its entered price with discount and tax beneath, or one
 * figure that already contains the bill's discount and tax.
 */
import { sumOf } from '../../format/lenient-numbers';
import { Queries } from '../../settings/keys';
import { isOne } from '../../settings/stored-settings';
import { TxnTypeConstant as T } from '../../vocabulary/transaction-types';
import { itemLinesOf } from '../document-amounts';
import type { InvoicePrintLine } from '../print-data';
import { optionsOf } from '../print-options';
import { percentText, printNumber, quantityWithFree } from '../print-text';
import { taxCode } from '../tax-distribution';
import type { ReceiptCopy } from './receipt-copy';
import { amt, type Column, fill, inLine, keepsWords, NARROWEST_COLUMN } from './v8-thermal-text';

const SR_WIDTH = 3;

type Widths = Record<'ITEM_NAME_WIDTH' | 'QUANTITY_WIDTH' | 'UNIT_PRICE_WIDTH' | 'AMOUNT_WIDTH', number>;

/** The name takes what is left. On the narrowest rolls the quantity gives way to it. */
export function itemColumnWidths(columns: number, withUnits: boolean, withAmounts: boolean): Widths {
  // On 48 columns with units and amounts the quantity asks for 9 + 1 = 10, the price takes 9 and
  // the amount 12. That leaves 48 - 3 - 9 - 12 = 24 for name and quantity together.
  const usual = Math.round((withUnits ? 0.1875 : 0.125) * columns) + 1;
  const price = withAmounts ? Math.round(0.167 * columns + 0.4) + 1 : 0;
  const amount = withAmounts ? Math.round(0.23 * columns + 0.4) + 1 : 0;
  const rest = columns - SR_WIDTH - price - amount;
  // The cap keeps at least `NARROWEST_COLUMN` for the name. Without amounts the quantity may grow
  // by half, from 10 to 15. All widths, with the serial number, add up to `columns`.
  const quantity = Math.min(withAmounts ? usual : Math.round(usual * 1.5), rest - NARROWEST_COLUMN);
  return { ITEM_NAME_WIDTH: rest - quantity, QUANTITY_WIDTH: quantity, UNIT_PRICE_WIDTH: price, AMOUNT_WIDTH: amount };
}

/**
 * The widths follow this setting alone, while the rows also leave the unit off for expenses and
 * other income.
 */
const unitsOn = ({ get }: ReceiptCopy): boolean => isOne(get, Queries.SETTING_IS_ITEM_UNIT_ENABLED);

function figureColumns(widths: Widths, quantity: string, price: string, amount: string): Column[] {
  const columns: Column[] = [
    { text: quantity, width: widths.QUANTITY_WIDTH, align: 'right', gap: true },
    { text: price, width: widths.UNIT_PRICE_WIDTH, align: 'right', gap: true },
    { text: amount, width: widths.AMOUNT_WIDTH, align: 'right' },
  ];
  // Hidden amounts have width 0, so this drops the price and amount columns altogether.
  return columns.filter(({ width }) => width > 0);
}

const leadColumns = (widths: Widths, number: string, name: string): Column[] => [
  { text: number, width: SR_WIDTH },
  { text: name, width: widths.ITEM_NAME_WIDTH, gap: true },
];

/** A row that cannot hold its columns whole gives its text a row of its own, above the figures. */
function printRow({ out }: ReceiptCopy, lead: Column[], figures: Column[]): void {
  const line = inLine(figures);
  const width = sumOf(figures, (column) => column.width);
  // Figures longer than their columns make the joined line exceed the width, which is one reason
  // to split the row.
  if (line.length <= width && lead.every(keepsWords)) {
    out.printColumns([...lead, { text: line, width, align: 'right' }]);
    return;
  }
  // Needs at least one lead column; the callers here pass one or two.
  const last = lead.at(-1)!;
  // The last text takes over the width of the figures. With a name of 14 and figures of 31 it gets
  // 45, beside the 3 of the number. An empty text prints no row of its own.
  if (last.text) out.printColumns([...lead.slice(0, -1), { ...last, width: last.width + width, gap: false }]);
  out.printTextOnRight(line);
}

const listPrice = (line: InvoicePrintLine): number => printNumber(line.quantity) * printNumber(line.pricePerUnit);

export const discountedPrice = (line: InvoicePrintLine): number => listPrice(line) - printNumber(line.discountAmount);

/** A line's total, in theme 2 with its share of the discount and the tax of the whole bill. */
function lineTotal({ theme, discountShare, billTax }: ReceiptCopy, line: InvoicePrintLine): number {
  const total = printNumber(line.totalAmount);
  if (theme === 1) return total;
  // A total of 200 with a share of 0.1 becomes 180, and a bill tax of 5 percent makes it 189. A
  // negative tax percent counts as 0.
  const discounted = total - total * discountShare;
  return discounted + (discounted * Math.max(0, billTax)) / 100;
}

/** The price and amount of a line, and what theme 1 lists under them. */
function lineFigures(receipt: ReceiptCopy, line: InvoicePrintLine) {
  const { get, document } = receipt;
  const total = lineTotal(receipt, line);
  // The unit price is derived back from the adjusted total: 189 for 4 pieces gives 47.25. A
  // quantity of zero or less gives 0 instead of a division by zero.
  if (receipt.theme === 2)
    return { price: amt(line.quantity > 0 ? total / line.quantity : 0), amount: total, below: [] };

  const discount = isOne(get, Queries.SETTING_ITEMWISE_DISCOUNT_ENABLED) ? printNumber(line.discountAmount) : 0;
  const isTaxed = isOne(get, Queries.SETTING_ITEMWISE_TAX_ENABLED) && printNumber(line.taxId) > 0;
  const cess = isOne(get, Queries.SETTING_ENABLE_ADDITIONAL_CESS_ON_ITEM) ? printNumber(line.additionalCess) : 0;
  // The tax is taken after the line's discount: 2 pieces at 100 less 10, at 5 percent, give 190 *
  // 5 / 100 = 9.5.
  const tax = (printNumber(line.taxPercent) * discountedPrice(line)) / 100;
  const below: [label: string, amount: string][] = [];
  if (discount > 0) below.push([`Discount(${percentText(line.discountPercent)}):`, `-${amt(discount)}`]);
  if (isTaxed) below.push([`${taxCode(document, line.taxId)?.name ?? ''}:`, amt(tax)]);
  if (cess) below.push(['Add. CESS:', amt(cess)]);
  // With a discount or tax listed below, the amount is the list price, 200 in that example, so
  // that the rows beneath lead on from it. Otherwise the stored total stands. A line with
  // `pricePlaces` prints its price without `amt`.
  return {
    price: line.pricePlaces ? String(line.pricePerUnit) : amt(line.pricePerUnit),
    amount: discount || isTaxed ? listPrice(line) : total,
    below,
  };
}

function printItemTableHeader(receipt: ReceiptCopy, widths: Widths): void {
  printRow(receipt, leadColumns(widths, 'SR', 'Name'), figureColumns(widths, 'Qty', 'Price', 'Amount'));
  receipt.out.printDashLine();
}

function printItemRow(receipt: ReceiptCopy, widths: Widths, line: InvoicePrintLine, number: number): void {
  const { document, get, txnType, out } = receipt;
  const withUnit = unitsOn(receipt) && txnType !== T.TXN_TYPE_EXPENSE && txnType !== T.TXN_TYPE_OTHER_INCOME;
  const quantity = quantityWithFree(line.quantity, line.freeQuantity) + (withUnit ? (line.unit ?? '') : '');
  const { price, amount, below } = lineFigures(receipt, line);
  printRow(
    receipt,
    leadColumns(widths, String(number), line.itemName ?? ''),
    figureColumns(widths, quantity, price, amt(amount)),
  );
  if (optionsOf(document).showItemDesc) out.printLines(line.description);
  if (line.hsnCode && isOne(get, Queries.SETTING_HSN_SAC_ENABLED))
    out.printTextOnLeft(`   ${line.isService ? 'SAC' : 'HSN'} : ${line.hsnCode}`);
  if (!receipt.printAmounts) return;
  // Texts shorter than the column are filled to one width, 11 characters on 48 columns, so the
  // labels before them end at the same place.
  for (const [label, text] of below) out.printTextOnRight(`${label} ${fill(text, widths.AMOUNT_WIDTH - 1, 'right')}`);
}

function printItemRowForTotalQuantity(receipt: ReceiptCopy, widths: Widths, lines: InvoicePrintLine[]): void {
  const counts = isOne(receipt.get, Queries.SETTING_PRINT_ITEM_QUANTITY_TOTAL_ON_TXN_PDF);
  const itemQtyTotal = sumOf(lines, (line) => line.quantity);
  const itemFreeQtyTotal = sumOf(lines, (line) => line.freeQuantity);
  // Adds line totals, not the amounts shown above. In theme 1 a line shown as 200, less 10, plus
  // 9.5 adds 199.5 here.
  const itemSubTotalInclusiveTax = sumOf(lines, (line) => lineTotal(receipt, line));
  printRow(
    receipt,
    [{ text: counts ? 'Total' : '', width: SR_WIDTH + widths.ITEM_NAME_WIDTH, gap: true }],
    figureColumns(
      widths,
      counts ? quantityWithFree(itemQtyTotal, itemFreeQtyTotal) : '',
      '',
      amt(itemSubTotalInclusiveTax),
    ),
  );
}

export function printBody(receipt: ReceiptCopy): void {
  const { out } = receipt;
  const lines = itemLinesOf(receipt.document);
  // Uses the writer's own width, so the columns match the roll that the rows are laid out for.
  const widths = itemColumnWidths(out.width, unitsOn(receipt), receipt.printAmounts);
  printItemTableHeader(receipt, widths);
  for (const [index, line] of lines.entries()) printItemRow(receipt, widths, line, index + 1);
  out.printDashLine();
  printItemRowForTotalQuantity(receipt, widths, lines);
}
