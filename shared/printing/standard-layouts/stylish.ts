/*
 * Defines the stylish layout: dark header, two cards for the party and the document details, the
 * item table and a dark totals box. As in the modern layout, one template passes the escaped
 * document and the view to the common blocks. What is received or due is not put into the totals
 * box here.
 */
import type { EscapedPrintData } from '../escaped-data';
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
import type { ModernPrintView } from './document-view';
import { renderItemTable } from './item-table';
import { totalsBox, totalsRows } from './totals';

/**
 * Documents with labels of their own get a plain "Date" caption, and a reference line if one of
 * the labels is for the reference. Without labels, the caption is "Invoice Date" and no reference
 * is printed in this card. The status is a fixed text and doesn't follow the payment.
 */
const details = (document: EscapedPrintData, view: ModernPrintView): string =>
  lines(
    document.labels?.ref && labelled(`<b>${labelOf(document, 'ref', '')}</b> `, view.reference),
    `<b>${document.labels ? 'Date' : 'Invoice Date'}:</b> ${view.dateLine}`,
    '<b>Status:</b> <span class="issued">ISSUED</span>',
  );

/**
 * The firm's details are separated by bars on running lines instead of line breaks. The style
 * below matches this by letting line breaks inside those texts collapse, which the shared rules
 * would keep.
 */
const generateStylishInvoiceHTML: StandardLayout['body'] = (document, view) => `
<header class="split">${firmBlock(document, view, ' | ')}
  ${titleBlock(view.title || 'INVOICE', view)}
</header>
<div class="parties split">
  <div class="card"><div class="heading">${labelOf(document, 'party', 'BILLED TO')}</div>
    ${partyLines(document, 'Phone', 'Tax Reg')}${renderShipTo(document, '<div class="heading">', '</div>')}</div>
  <div class="card"><div class="heading">${labelOf(document, 'details', 'INVOICE DETAILS')}</div>${details(document, view)}</div>
</div>
${renderItemTable(document, { item: 'Item', qty: 'Qty', rate: 'Rate', amount: 'Amount' })}
${totalsAndNotes(totalsBox(view, totalsRows(document, view, 'TOTAL:')), document, view, '<br/>')}
${footerLine(view)}`;

/**
 * The header turns its text white, so the title and the company details set their own colours to
 * stand out from it.
 */
export const stylishLayout: StandardLayout = {
  pageTitle: 'Invoice',

  style: `
body { color: #1E293B; }
header { padding: 1.4em 1.6em; border-radius: 10px; background: linear-gradient(135deg, #192B56, #0F172A); color: #ffffff; }
[data-company-name] { font-size: 1.7em; }
[data-company-info], .reference { color: #CBD5E1; font-size: 0.92em; }
[data-company-info] bdi { white-space: normal; }
.title { font-size: 1.55em; color: #34D399; }
.card { flex: 1; padding: 12px 14px; border: 1px solid #E2E8F0; border-radius: 8px; background: #F8FAFC; }
.issued, .items td.amount { color: #047857; font-weight: 700; }
.items th { border-bottom: 2px solid #192B56; color: #192B56; text-transform: uppercase; font-size: 0.85em; }
.items td { border-bottom: 1px solid #E2E8F0; }
[data-totals] { padding: 12px 16px; border-radius: 10px; background: #192B56; color: #ffffff; }
.grand { margin: 4px 0; color: #34D399; font-size: 1.3em; }
.note { padding: 8px 12px; border-radius: 6px; background: #F1F5F9; }`,

  body: generateStylishInvoiceHTML,
};
