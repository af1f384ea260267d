import { getDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { cleanupTempPdfs } from '@main/printing/temp-pdfs';
import { flushSettingsBroadcast } from '@main/repositories/settings/settings-broadcast';
import { flushPendingWritesWithin, hasPendingWrites } from '@main/services/pending-writes';
import { shellState } from './state';
import { installDownloadedUpdate } from './updates';

const FLUSH_LIMIT_MS = 2000;

let flush: 'none' | 'running' | 'done' = 'none';

async function flushAndQuit(): Promise<void> {
  flush = 'running';
  await flushPendingWritesWithin(FLUSH_LIMIT_MS);
  flushSettingsBroadcast();
  flush = 'done';
  getDesktop().quit();
}

/**
 * Runs at every request to quit and answers whether to hold it. Pending writes come first: while they are written every
 * quit is held, so that nothing closes the company file under them. Then the quit goes its way.
 */
export function holdQuit(): boolean {
  if (flush === 'running') return true;
  if (flush === 'none' && hasPendingWrites()) {
    void flushAndQuit();
    return true;
  }
  flush = 'none';
  // The windows close now; none of them asks any more.
  shellState.mainWindow = undefined;
  cleanupTempPdfs();
  try {
    getDataSource()?.destroy();
  } catch {
    // There is nobody left to tell.
  }
  installDownloadedUpdate();
  return false;
}
