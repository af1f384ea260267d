import { getDataSource } from '@main/db/data-source';
import { cleanupTempPdfs } from '@main/printing/temp-pdfs';
import { flushPendingWrites } from '@main/repositories/settings/pending-writes';
import { flushSettingsBroadcast } from '@main/repositories/settings/settings-broadcast';
import { shellState } from './state';
import { installDownloadedUpdate } from './updates';

/** The last steps before the program ends. Typed values are written first, while the company is still open. */
export function prepareToQuit(): void {
  flushPendingWrites(getDataSource());
  flushSettingsBroadcast();
  // The windows close now; none of them asks any more.
  shellState.mainWindow = undefined;
  cleanupTempPdfs();
  try {
    getDataSource()?.destroy();
  } catch {
    // The program is ending anyway.
  }
  installDownloadedUpdate();
}
