/*
 * Loads the documents one after another and returns either all of them or one message about those
 * that failed. A failure does not stop the loop, so the message can count every one.
 */
import { texts } from '@renderer/texts/texts';
import type { PrintCenterRow } from '@shared/ipc/operations/printing';
import type { InvoicePrintData } from '@shared/printing/print-data';
import type { InvoicePrintLoader } from '../print-data/loader';

const MOST_NAMED = 5;

type BatchRow = Pick<PrintCenterRow, 'id' | 'type' | 'refNo'>;

/** The documents of the rows, in their order; none at all if one of them cannot be read. */
export async function loadPrintBatch(
  rows: readonly BatchRow[],
  load: InvoicePrintLoader,
  onProgress?: (done: number) => void,
): Promise<{ ok: true; invoices: InvoicePrintData[] } | { ok: false; message: string }> {
  const invoices: InvoicePrintData[] = [];
  const failed: string[] = [];
  for (const { id, type, refNo } of rows) {
    try {
      invoices.push((await load(id)).data);
    } catch {
      // Without a reference number the id identifies the row, such as '#12'.
      failed.push(`${type} ${refNo || `#${id}`}`);
    }
    // Failures count as done too, so progress still reaches the total.
    onProgress?.(invoices.length + failed.length);
  }
  if (failed.length === 0) return { ok: true, invoices };
  // Seven failures give five labels and '...', while the count still says 7.
  const labels = (failed.length > MOST_NAMED ? [...failed.slice(0, MOST_NAMED), '...'] : failed).join(', ');
  return { ok: false, message: texts.t('printing:center.notLoaded', { failed: failed.length, labels }) };
}
