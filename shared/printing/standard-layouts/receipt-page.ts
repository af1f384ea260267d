/*
 * Writes the thermal receipt: a 280px page with its own small style, independent of the layouts,
 * the view and the stored settings reader. Texts come from the escaped copy of the document, while
 * the options are read from the document as given. The sections are built in printing order and
 * joined with dashed rules.
 */
import { typedAmount } from '../../format/plain-numbers';
import { escapeInvoiceData } from '../escaped-data';
import { htmlPage } from '../html-page';
import { printSymbol } from '../print-context';
import type { InvoicePrintData, InvoicePrintLine } from '../print-data';
import { optionsOf } from '../print-options';
import { lines } from './blocks';

const STYLE = `<style>
body { width: 280px; margin: 0 auto; font: 12px 'Courier New', monospace; overflow-wrap: anywhere; }
hr { border: 0; border-top: 1px dashed #000000; }
.centred { text-align: center; }
.spread { display: flex; justify-content: space-between; gap: 8px; }
</style>`;

/**
 * The space between the spans has no effect in a flex row, but keeps the two texts apart when the
 * page is read as plain text.
 */
const spread = (left: string, right: string): string =>
  `<div class="spread"><span>${left}</span> <span>${right}</span></div>`;

function item(line: InvoicePrintLine, priced: boolean): string {
  const quantity = line.unit ? `${line.quantity} ${line.unit}` : line.quantity;
  // Price and amount print as stored, without grouping: 2 Pcs at 500 gives "2 Pcs x $500" and
  // "$1180". Without prices, the quantity alone remains.
  const figures = priced
    ? spread(`${quantity} x ${printSymbol()}${line.pricePerUnit}`, printSymbol() + line.totalAmount)
    : `Qty: ${quantity}`;
  return lines(line.itemName, figures);
}

/** A document as a plain narrow page, without any of the extras of the other layouts. */
export function generateThermalReceiptHTML(document: InvoicePrintData): string {
  const { firm, party, transaction, lineItems } = escapeInvoiceData(document);
  const { thermalAddress, thermalContact, thermalGstin, hideAmounts } = optionsOf(document);
  const firmLines = lines(
    `<b>${firm.firmName}</b>`,
    thermalAddress && firm.firmAddress,
    thermalContact && firm.firmPhone && `Ph: ${firm.firmPhone}`,
    thermalGstin && firm.firmGstinNumber && `Tax Reg: ${firm.firmGstinNumber}`,
  );
  // A text reference wins even when it is empty; the number is used only if the text is null or
  // undefined. An empty result also drops the "Inv #" caption below.
  const reference = transaction.txnRefNumberChar ?? String(transaction.txnRefNumber ?? '');
  const sections = [
    `<div class="centred">${firmLines}</div>`,
    spread(reference && `Inv #: ${reference}`, `Date: ${transaction.txnDate ?? ''}`) +
      lines(`Party: ${party.fullName}`, party.tax ? `${party.tax.label}: ${party.tax.value}` : ''),
    lineItems.map((line) => item(line, !hideAmounts)).join(''),
    hideAmounts ? '' : spread('<b>TOTAL:</b>', `<b>${printSymbol()}${typedAmount(transaction.totalAmount ?? 0)}</b>`),
    '<div class="centred">Thank You!</div>',
  ];
  return htmlPage('Receipt', STYLE, sections.join('<hr>'));
}
