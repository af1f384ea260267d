/*
 * Draws print data as a sheet document or a receipt while React renders, and keeps the result
 * until the data, the settings or the kind changes. Data and settings are compared by identity, so
 * a caller that builds new objects on each render would draw each time.
 */
import type { InvoicePrintData } from '@shared/printing/print-data';
import type { PrintSettings } from '@shared/printing/print-settings';
import type { PrintKind } from '@shared/printing/print-target';
import {
  type RenderedDocument,
  type RenderedReceipt,
  renderInvoiceDocument,
  renderThermalReceipt,
} from '@shared/printing/render';
import { useMemo } from 'react';

/** One of the two, or neither while there is nothing to draw. */
interface RenderedPrint {
  doc?: RenderedDocument;
  receipt?: RenderedReceipt;
}

export function useRenderedPrint(
  data: InvoicePrintData | null | undefined,
  settings: PrintSettings,
  kind: PrintKind,
): RenderedPrint {
  return useMemo(() => {
    if (!data) return {};
    try {
      const job = { data, settings };
      return kind === 'thermal' ? { receipt: renderThermalReceipt(job) } : { doc: renderInvoiceDocument(job) };
    } catch (error) {
      // An error thrown during render would unmount the screen, so it ends here and the preview
      // stays empty.
      console.error('Print preview render failed', error);
      return {};
    }
  }, [data, settings, kind]);
}
