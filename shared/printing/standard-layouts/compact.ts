/*
 * Arranges an invoice in small type with tight spacing: firm and document details share one header
 * row, and the party takes a line or two below it. It uses the same blocks as its sibling layouts
 * but builds its own details and party lines.
 */
import type { EscapedPrintData } from '../escaped-data';
import { labelOf } from '../print-text';
import {
  firmBlock,
  footerLine,
  lines,
  ownText,
  partyTaxHtml,
  renderShipTo,
  type StandardLayout,
  totalsAndNotes,
} from './blocks';
import type { ModernPrintView } from './document-view';
import { renderItemTable } from './item-table';
import { totalsBox, totalsRows } from './totals';

/**
 * Reference 12 prints as "INVOICE #12", or as the document's own label, a blank and 12. The title
 * line depends on the document having a title of its own.
 */
const details = (document: EscapedPrintData, view: ModernPrintView): string =>
  lines(
    document.documentTitle && `<b>${view.title}</b>`,
    view.reference &&
      `<b>${document.labels?.ref ? `${labelOf(document, 'ref', '')} ` : 'INVOICE #'}${view.reference}</b>`,
    `Date: ${view.dateLine}`,
  );

/**
 * No fallback label is passed, so a party without a tax entry prints no tax number, even if it has
 * a gstin.
 */
const partyLine = ({ party }: EscapedPrintData): string =>
  lines(
    `<b>Customer:</b> ${ownText(party.fullName)}${party.phoneNumber ? ` (${party.phoneNumber})` : ''}`,
    partyTaxHtml(party),
  );

/**
 * With no usual note given, the footer stays away unless the settings supply one.
 */
const generateCompactInvoiceHTML: StandardLayout['body'] = (document, view) => `
<header class="split">${firmBlock(document, view, '<br/>')}<div class="end">${details(document, view)}</div></header>
<div class="parties">${partyLine(document)}${renderShipTo(document, '<div class="ship-to">', ':</div>')}</div>
${renderItemTable(document, { item: 'Item', qty: 'Qty', rate: 'Price', amount: 'Total' })}
${totalsAndNotes(totalsBox(view, totalsRows(document, view, 'Grand Total:', true)), document, view, ' ')}
${footerLine(view)}`;

export const compactLayout: StandardLayout = {
  pageTitle: 'Compact Invoice',

  style: `
body { font-size: 11px; }
header { padding-bottom: 6px; border-bottom: 1px solid #000000; }
[data-company-name] { font-size: 1.4em; }
.parties { margin: 8px 0; }
.items { font-size: 1em; }
.items th, .items td { padding: 3px 4px; }
.items th { border-block: 1px solid #000000; }
.items td { border-bottom: 1px solid #DDDDDD; }
.items th.amount { width: 80px; }
[data-totals] { width: auto; margin-block: 8px; }
.row { justify-content: flex-end; gap: 0.3em; padding: 1px 0; }
.note { margin: 4px 0; }`,

  body: generateCompactInvoiceHTML,
};
