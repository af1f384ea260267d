import { type PrintBatch, packPictures, pictureRules } from './batch-pictures';
import { appendToHead, bodyOf, htmlPage } from './html-page';
import { type PageSpec, pageSpecFromSettings } from './page';
import { getter, type PrintSettings } from './print-settings';
import { renderInvoiceDocument } from './render';

const STYLE_ELEMENT = /<style\b[^>]*>[\s\S]*?<\/style\s*>/gi;
const PAGE_BREAK = ' style="page-break-after: always; break-after: page;"';

/** Nobody sees a batch on a screen, yet the browser would lay all of it out for one, before the sheets and after. */
const ON_PAPER_ONLY = '<style>@media screen { body { display: none; } }</style>';

/** One page of many, each beginning on a new sheet. A style that they share stands in it once. */
export function combineInvoiceDocuments(pages: readonly string[]): string {
  const styles = new Set(pages.flatMap((page) => page.match(STYLE_ELEMENT) ?? []));
  const sections = pages.map(
    (page, index) =>
      `<section class="print-center-page"${index < pages.length - 1 ? PAGE_BREAK : ''}>${bodyOf(page)}</section>`,
  );
  return htmlPage('Print Center', [...styles].join('\n'), sections.join('\n'));
}

/** A whole batch as one document to print or save, all of it in one theme and on one kind of paper. */
export function bulkDocument(
  batch: PrintBatch,
  settings: PrintSettings,
  theme?: string,
): { html: string; page: PageSpec } {
  const { invoices, pictures } = packPictures(batch);
  const html = combineInvoiceDocuments(invoices.map((data) => renderInvoiceDocument({ data, settings, theme }).html));
  const styles = ON_PAPER_ONLY + pictureRules(pictures, html);
  return { html: appendToHead(html, styles), page: pageSpecFromSettings(getter(settings)) };
}
