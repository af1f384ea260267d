import { writeFile } from 'node:fs/promises';
import { getDesktop } from '@main/desktop';
import { safeFileName } from '@main/printing/file-names';
import { errorText } from '@main/support/error-text';
import { writeBeside } from '@main/support/saved-files';
import { type EwayBillPayload, generateEWBJsonPayload } from '@shared/eway-bills/eway-bill';
import type { Answer } from '@shared/ipc/operations';
import type { EwayBillRequest } from '@shared/ipc/operations/eway-bills';
import { defineArea } from '../area';
import { notConfigured } from '../not-configured';
import { orAnswer } from '../result';

const area = defineArea({
  EWAY_BILL_GENERATE: ({ invoice, transportInfo }) =>
    orAnswer(
      () => ({ success: true, payload: generateEWBJsonPayload(invoice ?? {}, transportInfo) }),
      (message) => ({ success: false, message }),
    ),
  EWAY_BILL_EXPORT_JSON: exportEwayBill,
  EWAY_BILL_CANCEL: () =>
    notConfigured(
      'EWay Bill portal integration is not configured. Cancel this e-way bill directly on the government GST portal.',
    ),
});

export const IMPLEMENTED_EWAY_BILL_CHANNELS = area.channels;
export const registerEwayBillIpcHandlers = area.register;

async function exportEwayBill({ invoice, transportInfo }: EwayBillRequest): Promise<Answer<'EWAY_BILL_EXPORT_JSON'>> {
  const payload = generateEWBJsonPayload(invoice ?? {}, transportInfo);
  const filePath = await getDesktop().chooseSavePath({
    title: 'Export EWay Bill JSON',
    proposedName: safeFileName(`EWayBill-${invoice?.txnRefNumberChar || invoice?.txnId || 'Invoice'}.json`),
    type: { name: 'JSON File', extensions: ['json'] },
  });
  if (!filePath) return { success: false, canceled: true, message: 'Export canceled' };
  return exportEWBJsonFile(payload, filePath);
}

async function exportEWBJsonFile(payload: EwayBillPayload, filePath: string): Promise<Answer<'EWAY_BILL_EXPORT_JSON'>> {
  try {
    const text = JSON.stringify(payload, null, 2);
    const { path, place } = await writeBeside(filePath, (unfinished) => writeFile(unfinished, text));
    return { success: true, message: `EWay Bill JSON exported to ${place}`, filePath: path };
  } catch (error) {
    return { success: false, message: `Failed to export EWay Bill JSON: ${errorText(error)}` };
  }
}
