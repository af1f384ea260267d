import { writeFile } from 'node:fs/promises';
import type { PdfOptions, PrintableHtml } from '@desktop/types';
import { getDesktop } from '@main/desktop';
import { errorText } from '@main/support/error-text';
import { writeBeside } from '@main/support/saved-files';
import type { PrintReply } from '@shared/ipc/operations/printing';
import { fitOnSheet } from '@shared/printing/fit-on-sheet';
import type { PageSpec } from '@shared/printing/page';
import type { RenderedDocument, RenderedReceipt } from '@shared/printing/render';
import { thermalReceiptHtml } from '@shared/printing/thermal/receipt-html';
import { safeFileName } from './file-names';

export type PdfMaker = () => Promise<Uint8Array>;

const NO_MARGINS = { top: 0, right: 0, bottom: 0, left: 0 };

/** The sheet of a regular document, on paper as in a PDF. */
export const pdfPageOptions = ({ size, landscape, marginMm }: PageSpec): PdfOptions => ({
  paper: size,
  landscape,
  margins: { top: marginMm, right: marginMm, bottom: marginMm, left: marginMm },
  printBackground: true,
  prepare: fitOnSheet,
});

export const renderInvoicePdf = ({ html, page }: RenderedDocument): Promise<Uint8Array> =>
  getDesktop().htmlToPdf(html, pdfPageOptions(page));

/** A receipt is one page, as large as it says itself. */
export const receiptPdfOptions: PdfOptions = { preferDocumentSize: true, margins: NO_MARGINS };

/** The file ends with the text: the blank rows behind it only bring the paper out of a printer. */
export function renderReceiptPdf({ rows, paper }: Pick<RenderedReceipt, 'rows' | 'paper'>): Promise<Uint8Array> {
  const last = rows.findLastIndex(({ text }) => text.trim());
  return getDesktop().htmlToPdf(thermalReceiptHtml(rows.slice(0, last + 1), paper), receiptPdfOptions);
}

/** The PDF is made once the user has chosen where it shall lie. */
async function saveWhereChosen(makePdf: PdfMaker, proposedName: string, title: string, saved: string) {
  try {
    const type = { name: 'PDF Document', extensions: ['pdf'] };
    const filePath = await getDesktop().chooseSavePath({ title, proposedName: safeFileName(proposedName), type });
    if (!filePath) return { success: false, canceled: true, message: 'PDF export canceled' };
    const pdf = await makePdf();
    const { path, place } = await writeBeside(filePath, (unfinished) => writeFile(unfinished, pdf));
    return { success: true, message: `${saved} ${place}`, filePath: path };
  } catch (error) {
    return failedPdf(error);
  }
}

export const failedPdf = (error: unknown): PrintReply => ({
  success: false,
  message: `Failed to generate PDF: ${errorText(error)}`,
});

/** For single documents and receipts. */
export const savePdf = (makePdf: PdfMaker, proposedName: string, title = 'Save Invoice PDF'): Promise<PrintReply> =>
  saveWhereChosen(makePdf, proposedName, title, 'PDF saved successfully to');

/** For a whole batch in one file. */
export function saveHtmlAsPdf(
  html: PrintableHtml,
  proposedName: string,
  title = 'Save PDF',
  page?: PageSpec,
): Promise<PrintReply> {
  const options: PdfOptions = page ? pdfPageOptions(page) : { paper: 'A4', margins: NO_MARGINS, printBackground: true };
  return saveWhereChosen(() => getDesktop().htmlToPdf(html, options), proposedName, title, 'PDF saved to');
}
