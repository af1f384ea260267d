import { type PrintBatch, packPictures, pictureRules } from './batch-pictures';
import { appendToHead, bodyOf, htmlPage } from './html-page';
import type { PageSpec } from './page';
import type { PrintSettings } from './print-settings';
import { renderInvoiceDocuments } from './render';

const STYLE_ELEMENT = /<style\b[^>]*>[\s\S]*?<\/style\s*>/gi;
const PAGE_BREAK = ' style="page-break-after: always; break-after: page;"';

/** Nobody sees a batch on a screen, yet the browser would lay all of it out for one, before the sheets and after. */
const ON_PAPER_ONLY = '<style>@media screen { body { display: none; } }</style>';

/** One page of many, each beginning on a new sheet. A style that they share stands in it once. */
function combineInvoiceDocuments(pages: readonly string[]): string {
  const styles = new Set(pages.flatMap((page) => page.match(STYLE_ELEMENT) ?? []));
  const sections = pages.map(
    (page, index) =>
      `<section class="print-center-page"${index < pages.length - 1 ? PAGE_BREAK : ''}>${bodyOf(page)}</section>`,
  );
  return htmlPage('Print Center', [...styles].join('\n'), sections.join('\n'));
}

/** The browser takes longer for each sheet the more there are, and it can lay out several parts at once. */
const DOCUMENTS_OF_A_PART = 85;

/** A whole batch as the parts of one document to print or save, all of it in one theme and on one kind of paper. */
export function bulkDocument(
  batch: PrintBatch,
  settings: PrintSettings,
  theme?: string,
): { html: string[]; page: PageSpec } {
  const { invoices, pictures } = packPictures(batch);
  const { documents, page } = renderInvoiceDocuments(invoices.map((data) => ({ data, settings, theme })));
  const pages = documents.map(({ html }) => html);
  const parts: string[] = [];
  for (let first = 0; first < pages.length; first += DOCUMENTS_OF_A_PART) {
    const html = combineInvoiceDocuments(pages.slice(first, first + DOCUMENTS_OF_A_PART));
    parts.push(appendToHead(html, ON_PAPER_ONLY + pictureRules(pictures, html)));
  }
  return { html: parts, page };
}
