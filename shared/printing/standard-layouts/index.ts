/*
 * Turns a document into a whole HTML page in the layout asked for by name. The thermal name leaves
 * early for the receipt page, which uses neither the layouts nor the settings. For the others, one
 * view is computed first and shared by the logo, the layout body, the footer extras and the
 * acknowledgement. Those blocks are joined, repeated for the copies and wrapped in a page with the
 * fitted style sheet.
 */
import type { SettingReader } from '../../settings/stored-settings';
import { escapeInvoiceData } from '../escaped-data';
import { ONE_SHEET } from '../fit-on-sheet';
import { htmlPage } from '../html-page';
import type { InvoicePrintData } from '../print-data';
import { COPY_TITLES, type PrintOptions } from '../print-options';
import type { ModernLayout } from '../themes';
import type { StandardLayout } from './blocks';
import { classicLayout } from './classic';
import { compactLayout } from './compact';
import { modernPrint } from './document-view';
import { acknowledgementHtml, renderFooterExtras, renderLogo } from './extras';
import { modernLayout } from './modern';
import { generateThermalReceiptHTML } from './receipt-page';
import { styleSheets } from './style-sheet';
import { stylishLayout } from './stylish';

const LAYOUTS: Record<ModernLayout, StandardLayout> = {
  modern: modernLayout,
  classic: classicLayout,
  stylish: stylishLayout,
  compact: compactLayout,
};

/** The document once, or under each of its copy titles on a sheet of its own. */
function withCopies(content: string, { copyTitles, copyNumber = 0 }: PrintOptions): string {
  // Even a single copy gets this wrapper, because the style sheet hangs the text zoom and the
  // letterhead space on its class.
  const copy = (title: string) => `<div class="copy" ${ONE_SHEET}>${title}${content}</div>`;
  if (!copyTitles && copyNumber <= 0) return copy('');
  // Copy numbers count from 1, so 2 picks index 1. Number 5 finds no title, nor does 0 with titles
  // switched on, and the next line then prints the full set.
  const chosen = COPY_TITLES[copyNumber - 1];
  return (chosen ? [chosen] : COPY_TITLES).map((title) => copy(`<div class="copy-title">${title}</div>`)).join('\n');
}

/** A document as a whole page. Call it inside a print context. */
export function generateStandardInvoiceHTML(
  document: InvoicePrintData,
  layoutName: ModernLayout | 'thermal',
  get: SettingReader,
): string {
  if (layoutName === 'thermal') return generateThermalReceiptHTML(document);
  const layout = LAYOUTS[layoutName];
  const view = modernPrint(document, get);
  const content = [
    renderLogo(document, view),
    `<div class="sheet">${layout.body(escapeInvoiceData(document), view)}</div>`,
    renderFooterExtras(document, layoutName !== 'modern', view),
    acknowledgementHtml(document, view),
  ].join('\n');
  return htmlPage(layout.pageTitle, styleSheets(layout.style, get), withCopies(content, view.options));
}
