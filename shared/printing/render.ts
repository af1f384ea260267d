import { getter } from '../settings/stored-settings';
import { withPlacesOf } from './amount-places';
import { renderV8Theme } from './numbered-themes';
import { type PageSpec, pageSpecFromSettings, withPageCss } from './page';
import { withPrintContext } from './print-context';
import { jobData, jobTheme, type PrintJob, v8Copies } from './print-job';
import { generateStandardInvoiceHTML } from './standard-layouts';
import { themeColorFromSettings } from './theme-colors';
import { buildThermalReceipt } from './thermal/receipt';
import { thermalReceiptHtml } from './thermal/receipt-html';
import type { ReceiptRow } from './thermal/v8-thermal-text';
import type { ThermalPaper } from './thermal-paper';

/** The window's previews and the core's prints both come from here, so what is seen is what is printed. */

export interface RenderedDocument {
  html: string;
  page: PageSpec;
  themeId: string;
}

export interface RenderedReceipt {
  /** The text of each of the rows, which hold all copies. */
  lines: string[];
  rows: ReceiptRow[];
  paper: ThermalPaper;
  html: string;
  copies: number;
  /** The page of one copy alone. */
  copyHtml: string;
}

export function renderInvoiceDocument(job: PrintJob): RenderedDocument {
  const get = getter(job.settings);
  const theme = jobTheme(job);
  const page = pageSpecFromSettings(get);
  const data = jobData(job);
  const settings = withPlacesOf(data, job.settings);
  const html = withPrintContext({ symbol: data.currencySymbol, settings, html: true }, () =>
    theme.family === 'v8'
      ? renderV8Theme(
          data,
          { theme: theme.v8Id, color: themeColorFromSettings(get), pageSize: page.size, get },
          v8Copies(data),
        )
      : generateStandardInvoiceHTML(data, theme.layout, get),
  );
  return { html: withPageCss(html, page), page, themeId: theme.id };
}

/** The documents of a batch, which all go on the paper of the first. */
export function renderInvoiceDocuments(jobs: readonly PrintJob[]): { documents: RenderedDocument[]; page: PageSpec } {
  const documents = jobs.map(renderInvoiceDocument);
  return { documents, page: documents[0]?.page ?? pageSpecFromSettings(getter({})) };
}

export function renderThermalReceipt(job: PrintJob): RenderedReceipt {
  const data = jobData(job);
  const inForce = withPlacesOf(data, job.settings);
  return withPrintContext({ symbol: data.currencySymbol, settings: inForce }, () => {
    const { lines, rows, copyRows, paper, settings } = buildThermalReceipt(data, getter(job.settings));
    const [html, copyHtml] = [thermalReceiptHtml(rows, paper), thermalReceiptHtml(copyRows, paper)];
    return { lines, rows, paper, html, copies: settings.copies, copyHtml };
  });
}
