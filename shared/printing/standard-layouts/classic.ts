/*
 * Arranges an invoice as a bordered, serif page: centred firm header, title, a two-column table of
 * buyer and invoice details, items, totals with notes, and a footer. The body builds the HTML from
 * the shared blocks, and the style addresses the classes and data attributes those blocks emit, so
 * the two must change together.
 */
import { labelOf } from '../print-text';
import { firmBlock, footerLine, lines, partyLines, renderShipTo, type StandardLayout, totalsAndNotes } from './blocks';
import { renderItemTable } from './item-table';
import { totalsBox, totalsRows } from './totals';

/**
 * The texts of the view are HTML already and go in as they are; escaping them again would show
 * entities on paper. An empty title becomes TAX INVOICE, and an empty reference drops its whole
 * line, label included.
 */
const generateClassicInvoiceHTML: StandardLayout['body'] = (document, view) => `
<header>${firmBlock(document, view, '<br/>')}</header>
<div class="title">${view.title || 'TAX INVOICE'}</div>
<table class="parties"><tr>
  <td><div class="heading">${labelOf(document, 'party', 'BUYER / PARTY')}:</div>
    ${partyLines(document, 'Ph', 'Tax ID')}${renderShipTo(document, '<div class="ship-to">', ':</div>')}</td>
  <td><div class="heading">${labelOf(document, 'details', 'INVOICE DETAILS')}:</div>
    ${lines(view.reference && `${labelOf(document, 'ref', 'Invoice No:')} <b>${view.reference}</b>`, `Date: <b>${view.dateLine}</b>`)}</td>
</tr></table>
${renderItemTable(document, { item: 'Item Description', qty: 'Qty', rate: 'Rate', amount: 'Total Amount' })}
${totalsAndNotes(totalsBox(view, totalsRows(document, view, 'GRAND TOTAL:')), document, view, ' ')}
${footerLine(view, 'This is a computer generated invoice.')}`;

/**
 * These rules follow the shared ones, so at equal specificity they win.
 */
export const classicLayout: StandardLayout = {
  pageTitle: 'Invoice',

  style: `
body { font-family: Georgia, 'Times New Roman', 'Noto Serif', serif; }
header { padding-bottom: 10px; border-bottom: 2px solid #000000; text-align: center; }
[data-company-name] { font-size: 1.85em; text-transform: uppercase; }
.title { margin-top: 12px; font-size: 1.3em; letter-spacing: 1px; text-align: center; }
.parties { table-layout: fixed; }
.parties td { padding: 8px 10px; }
.parties .heading { color: inherit; }
.parties td, .items th, .items td, [data-totals], .note { border: 1px solid #000000; }
.items th { background: #F2F2F2; }
.items th.amount { width: 110px; }
[data-totals] { width: 280px; padding: 6px 10px; }
.grand { margin-top: 4px; padding-top: 6px; border-top: 1px solid #000000; }
.note { padding: 6px 10px; }
[data-footer-note] { font-size: 0.85em; font-style: italic; }`,

  body: generateClassicInvoiceHTML,
};
