import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import { texts } from '@renderer/texts/texts';
import type { PrintReply } from '@shared/ipc/operations/printing';
import type { InvoicePrintData } from '@shared/printing/print-data';
import type { PrintSettings } from '@shared/printing/print-settings';
import { type PrintKind, resolvePrintTarget, savedPrinterFor } from '@shared/printing/print-target';
import { loadPrinterState, type PrinterState } from './printer-state';

/** A refusal of the core has only some of a reply's fields. */
export type PrintAnswer = Partial<PrintReply>;

export interface PrintNotice {
  kind: 'success' | 'info' | 'error';
  text: string;
}

interface RunPrintOptions {
  /** What the screen has loaded already. */
  state?: PrinterState;
  /** The `printerName` of the request: absent for the default printer, empty or null for the print dialog. */
  requested?: string | null;
  /** The screen shows the outcome itself. */
  quiet?: boolean;
  failure?: string;
}

const printingFailed = (): string => texts.t('printing:print.failed');

export const kindLabel = (kind: PrintKind): string => texts.t(`printing:printer.kind.${kind}`);

function missingPrinterFor(kind: PrintKind, { printers, saved }: PrinterState, requested?: string | null) {
  const wanted = requested === undefined ? saved && savedPrinterFor(kind, saved) : requested;
  return resolvePrintTarget(wanted, printers).missing;
}

export const missingPrinterNotice = (name: string, kind: PrintKind): string =>
  texts.t('printing:printer.missingNotice', { name, kind: kindLabel(kind) });

export function printOutcomeToast(reply: PrintAnswer, failure = printingFailed()): PrintNotice {
  const { success, message, printer, canceled } = reply;
  if (success)
    return {
      kind: 'success',
      text: message || texts.t(printer ? 'printing:print.sentTo' : 'printing:print.sent', { printer }),
    };
  if (canceled) return { kind: 'info', text: texts.t('printing:print.cancelled') };
  return { kind: 'error', text: ipcFailure(reply, failure) ?? failure };
}

/** The reply of a request for a print or a file; what the request raises becomes a failed reply. */
export async function replyOf(send: () => Promise<unknown>, failure: string): Promise<PrintAnswer> {
  try {
    const reply = await send();
    return typeof reply === 'object' && reply !== null ? reply : { success: false, message: failure };
  } catch (error) {
    return { success: false, message: ipcErrorMessage(error, failure) };
  }
}

/** Sends one print: warns of a printer that is gone, and tells how it ended. Never raises. */
export async function runPrint(
  kind: PrintKind,
  send: () => Promise<unknown>,
  options: RunPrintOptions = {},
): Promise<PrintAnswer> {
  const { state, requested, quiet, failure = printingFailed() } = options;
  const warnOf = (name: string) =>
    showToast.warning(missingPrinterNotice(name, kind), texts.t('printing:printer.notFound'));

  const missing = missingPrinterFor(kind, state?.saved ? state : await loadPrinterState(), requested);
  if (missing) warnOf(missing);
  const reply = await replyOf(send, failure);
  if (reply.missingPrinter && reply.missingPrinter !== missing) warnOf(reply.missingPrinter);
  if (!quiet) {
    const outcome = printOutcomeToast(reply, failure);
    showToast[outcome.kind](outcome.text);
  }
  return reply;
}

/** Prints one document on sheets or as a receipt. */
export function requestDocumentPrint(
  kind: PrintKind,
  document: { invoiceData: InvoicePrintData; settings: PrintSettings },
  options: RunPrintOptions = {},
): Promise<PrintAnswer> {
  const request = { ...document, ...(options.requested !== undefined && { printerName: options.requested }) };
  const operation = kind === 'thermal' ? 'PRINT_THERMAL_RECEIPT' : 'PRINT_INVOICE_DOCUMENT';
  return runPrint(kind, () => borvik.db[operation](request), options);
}
