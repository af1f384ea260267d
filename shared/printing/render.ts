import { type PageSpec, pageSpecFromSettings, withPageCss } from './page';
import { withPrintContext } from './print-context';
import type { InvoicePrintData } from './print-data';
import { jobData, jobTheme, type PrintJob } from './print-job';
import { getter, type PrintSettingReader } from './print-settings';
import { generateStandardInvoiceHTML } from './standard-layouts';

/** The window's previews and the core's prints both come from here, so what is seen is what is printed. */

export interface RenderedDocument {
  html: string;
  page: PageSpec;
  themeId: string;
}

export interface ThermalPaper {
  sizeId: number;
  columns: number;
  widthMm: number;
}

export interface ReceiptRow {
  text: string;
  align?: 'left' | 'center' | 'right';
  style?: 'bold' | 'large';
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

function drawNumberedTheme(data: InvoicePrintData, _theme: number, _page: PageSpec, get: PrintSettingReader): string {
  return generateStandardInvoiceHTML(data, 'classic', get);
}

export function renderInvoiceDocument(job: PrintJob): RenderedDocument {
  const get = getter(job.settings);
  const theme = jobTheme(job);
  const page = pageSpecFromSettings(get);
  const data = jobData(job);
  const html = withPrintContext({ symbol: data.currencySymbol, settings: job.settings, html: true }, () =>
    theme.family === 'v8'
      ? drawNumberedTheme(data, theme.v8Id, page, get)
      : generateStandardInvoiceHTML(data, theme.layout, get),
  );
  return { html: withPageCss(html, page), page, themeId: theme.id };
}

export function renderThermalReceipt(job: PrintJob): RenderedReceipt {
  const data = jobData(job);
  return withPrintContext({ symbol: data.currencySymbol, settings: job.settings }, () => {
    throw new Error('Receipts cannot be drawn yet.');
  });
}
