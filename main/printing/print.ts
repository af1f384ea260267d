import type { Paper, PrintableHtml, PrinterOptions } from '@desktop/types';
import { getDesktop } from '@main/desktop';
import { errorText } from '@main/support/error-text';
import { unescapeHtml } from '@shared/format/html';
import type { PrintReply } from '@shared/ipc/operations/printing';
import type { PageSpec } from '@shared/printing/page';
import type { PrintKind } from '@shared/printing/print-target';
import { titleForFile } from './file-names';
import { pdfPageOptions, receiptPdfOptions, savePdf } from './pdf';
import { resolvePrinterTarget } from './printers';

const CANCELLED = /^(cancell?ed)?$/i;

/** No reason, or this one, means that the user cancelled. */
export function failedPrint(reason = ''): PrintReply {
  if (CANCELLED.test(reason.trim())) return { success: false, canceled: true, message: 'Printing was cancelled.' };
  return printingFailed(reason.trim());
}

export const printingFailed = (reason: string): PrintReply => ({
  success: false,
  message: `Printing failed: ${reason}`,
});

function proposedName(html: PrintableHtml): string {
  const [, title = ''] = /<title>([^<]*)/i.exec([html].flat()[0]!) ?? [];
  return `${titleForFile(unescapeHtml(title), 'Document')}.pdf`;
}

/** Prints silently on the named printer; without one the user is asked, and may take a PDF file in place of paper. */
async function print(html: PrintableHtml, printer: string | undefined, options: PrinterOptions): Promise<PrintReply> {
  const desktop = getDesktop();
  try {
    const outcome = await desktop.printHtml(html, { ...options, printer, silent: printer !== undefined });
    if (outcome.printed)
      return printer
        ? { success: true, message: `Sent to ${printer}.`, printer }
        : { success: true, message: 'Sent to the printer.' };
    if ('wantsPdf' in outcome)
      return await savePdf(
        () => desktop.htmlToPdf(html, { ...options, paper: options.paper ?? options.assumedPaper }),
        proposedName(html),
        'Save PDF',
      );
    return failedPrint(outcome.cancelled ? '' : outcome.reason);
  } catch (error) {
    return printingFailed(errorText(error));
  }
}

/** Without a page, the document's own page rules and the printer's paper decide. */
const printPageOptions = (page?: PageSpec): PrinterOptions =>
  page ? pdfPageOptions(page) : { printBackground: true, preferDocumentSize: true };

const printHtmlDocument = (html: PrintableHtml, printer?: string, page?: PageSpec): Promise<PrintReply> =>
  print(html, printer, printPageOptions(page));

/** Labels on the roll in the printer; one that does not tell its size is taken to have rows of the given one. */
export const printOnRoll = (html: string, row: Paper, printer?: string): Promise<PrintReply> =>
  print(html, printer, { printBackground: true, assumedPaper: row });

/** One page of a receipt. */
export const printHtmlOnce = (html: string, printer?: string): Promise<PrintReply> =>
  print(html, printer, receiptPdfOptions);

/**
 * Prints on the printer that a request means: an absent name stands for the saved one of the kind, null or an empty
 * name asks the user. So does a printer that is not installed, which the reply then names.
 */
export async function onTarget(
  kind: PrintKind,
  requested: string | null | undefined,
  printOn: (printer?: string) => Promise<PrintReply>,
): Promise<PrintReply> {
  const { printer, missing } = await resolvePrinterTarget(kind, requested);
  const reply = await printOn(printer);
  return missing ? { ...reply, missingPrinter: missing } : reply;
}

export const printToTarget = (html: PrintableHtml, kind: PrintKind, requested?: string | null, page?: PageSpec) =>
  onTarget(kind, requested, (printer) => printHtmlDocument(html, printer, page));
