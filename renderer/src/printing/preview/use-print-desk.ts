/*
 * Joins settings, mode, printer and rendering into what a screen needs: the drawn document or
 * receipt, the props of the panel and the picker, and two actions. The settings already include
 * edits whose save is still running, and the same object feeds the preview, the print and the PDF.
 */
import { borvik } from '@renderer/bridge';
import { texts } from '@renderer/texts/texts';
import type { InvoicePrintData } from '@shared/printing/print-data';
import type { PrintKind } from '@shared/printing/print-target';
import { usePrintMode } from '../print-settings';
import { usePrintTarget } from '../printers/printer-state';
import { type PrintAnswer, type PrintNotice, replyOf, requestDocumentPrint } from '../printers/run-print';
import { usePreviewSettings } from './use-preview-settings';
import { useRenderedPrint } from './use-rendered-print';

/** Nothing when the user closed the save dialog. */
function pdfOutcome({ success, canceled, message }: PrintAnswer): PrintNotice | undefined {
  // An empty message counts as none and gives way to the general text.
  if (success) return { kind: 'success', text: message || texts.t('printing:preview.pdfSaved') };
  return canceled ? undefined : { kind: 'error', text: message || texts.t('printing:preview.pdfFailed') };
}

/** One document with the settings, the kind and the printer of a screen: what it shows is what it prints and saves. */
export function usePrintDesk(invoiceData: InvoicePrintData, firstMode?: PrintKind) {
  const { settings, change } = usePreviewSettings();
  const [mode, setMode] = usePrintMode(settings, firstMode);
  const choice = usePrintTarget(mode);
  return {
    ...useRenderedPrint(invoiceData, settings, mode),
    mode,
    panel: { settings, mode, onMode: setMode, onChange: change },
    picker: { kind: mode, choice },
    // Uses the printer state and pick of the latest render. It can be called without an argument,
    // and is then not quiet.
    print: ({ quiet = false } = {}) =>
      requestDocumentPrint(mode, { invoiceData, settings }, { state: choice.state, requested: choice.picked, quiet }),
    // Resolves to a notice to show, or to undefined after a cancel.
    savePdf: () =>
      replyOf(
        () => borvik.db.PRINT_INVOICE_PDF({ invoiceData, settings, mode }),
        texts.t('printing:preview.pdfFailed'),
      ).then(pdfOutcome),
  };
}
