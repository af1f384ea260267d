/*
 * Defines the modern layout: its page title, its style rules and the function that writes its
 * body. The body is one template that passes the escaped document and the shared view to the
 * common blocks, in the order in which they appear on paper. The totals box here also holds what
 * is received and still due, whereas the footer extras get a flag that is false for this layout
 * alone.
 */
import { labelled, labelOf } from '../print-text';
import {
  firmBlock,
  footerLine,
  lines,
  partyLines,
  renderShipTo,
  type StandardLayout,
  titleBlock,
  totalsAndNotes,
} from './blocks';
import { renderItemTable } from './item-table';
import { settledRows, totalsBox, totalsRows } from './totals';

/**
 * The settled rows are joined to the totals before the box is made, so they stand under the grand
 * total and vanish with it when amounts are hidden. The fixed title is used only when the view has
 * none.
 */
const generateModernInvoiceHTML: StandardLayout['body'] = (document, view) => `
<header class="split">${firmBlock(document, view, '<br/>')}
  ${titleBlock(view.title || 'TAX INVOICE', view)}
</header>
<div class="parties split">
  <div><div class="heading">${labelOf(document, 'party', 'Billed To')}</div>
    ${partyLines(document, 'Phone', 'Tax ID')}${renderShipTo(document, '<div class="heading">', '</div>')}</div>
  <div class="end"><div class="heading">${labelOf(document, 'details', 'Invoice Information')}</div>
    ${lines(labelled(`<b>${labelOf(document, 'ref', 'Invoice No:')}</b> `, view.reference), `<b>Date:</b> ${view.dateLine}`)}</div>
</div>
${renderItemTable(document, { item: 'Item Description', qty: 'Qty', rate: 'Price', amount: 'Amount' })}
${totalsAndNotes(totalsBox(view, totalsRows(document, view, 'Grand Total:') + settledRows(document, view)), document, view, '<br/>')}
${footerLine(view, 'Thank you for doing business with us!')}`;

/**
 * These rules follow the shared ones in the same style tag, so at equal weight they win.
 */
export const modernLayout: StandardLayout = {
  pageTitle: 'Tax Invoice',

  style: `
body { color: #1E293B; }
header { padding-bottom: 14px; border-bottom: 3px solid #0052CC; }
[data-company-name] { font-size: 1.85em; color: #0052CC; text-transform: uppercase; }
[data-company-info], .reference { color: #475569; }
.title { font-size: 1.55em; }
.parties { padding: 12px 16px; border-radius: 6px; background: #F1F5F9; }
.items th { background: #0052CC; color: #ffffff; text-transform: uppercase; font-size: 0.85em; }
.items td { border-bottom: 1px solid #E2E8F0; }
.items td.name > bdi, .items td.amount { font-weight: 600; }
.grand { margin: 4px 0; padding: 6px 0; border-top: 2px solid #0052CC; color: #0052CC; font-size: 1.2em; }
.received { color: #166534; font-weight: 600; }
.due { color: #B91C1C; font-weight: 600; }
.note { padding: 6px 12px; border-left: 3px solid #0052CC; background: #F8FAFC; }`,

  body: generateModernInvoiceHTML,
};
