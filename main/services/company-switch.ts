import { inTurnWithBackups } from '@main/company-file/staging';
import { getDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { flushPendingWrites } from '@main/repositories/settings/pending-writes';
import { RELAUNCH_ARGUMENT } from './auto-launch';

/** Time for the answer to reach the window that asked. */
const RELAUNCH_DELAY_MS = 200;

/**
 * Writes what is still pending and closes the open company until the program starts again. The closed company
 * stays registered, so that its user roles keep guarding the requests that arrive until then.
 */
export function closeLiveDatabase(): void {
  flushPendingWrites(getDataSource());
  try {
    getDataSource()?.destroy();
  } catch (error) {
    logger.error(error);
  }
}

function relaunch(): void {
  getDesktop().relaunch([RELAUNCH_ARGUMENT]);
  getDesktop().exit(0).catch(logger.error);
}

/** Starts the program again, after a backup that is at work. It then opens the company that the pointer names. */
export function requestRelaunch(): void {
  setTimeout(() => void inTurnWithBackups(relaunch), RELAUNCH_DELAY_MS);
}
