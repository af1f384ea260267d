import { getDesktop } from '@main/desktop';
import { collectDiagnostics } from '@main/services/diagnostics/collect';
import { createSupportBundle } from '@main/services/diagnostics/support-bundle';
import type { SupportBundleResult } from '@shared/ipc/operations/diagnostics';
import { defineArea } from '../area';
import { dataReply, orAnswer } from '../result';

const area = defineArea({
  DIAGNOSTICS_GET: () => dataReply(collectDiagnostics),
  SUPPORT_BUNDLE_CREATE: () => orAnswer(saveSupportBundle, (message) => ({ success: false, message })),
});

export const IMPLEMENTED_DIAGNOSTICS_CHANNELS = area.channels;
export const registerDiagnosticsIpcHandlers = area.register;

async function saveSupportBundle(): Promise<SupportBundleResult> {
  const stamp = new Date().toISOString().replace(/[:T]/g, '-').slice(0, 19);
  const path = await getDesktop().chooseSavePath({
    title: 'Save support bundle',
    proposedName: `Borvik-support-${stamp}.zip`,
    type: { name: 'Zip Archive', extensions: ['zip'] },
  });
  if (!path) return { success: false, message: 'Canceled' };
  const { place } = await createSupportBundle(path);
  return { success: true, message: 'Support bundle created.', path: place };
}
