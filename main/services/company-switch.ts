import { getDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { RELAUNCH_ARGUMENT } from './auto-launch';
import { flushPendingWritesWithin } from './pending-writes';

/** Time for the answer to reach the window that asked. */
const RELAUNCH_DELAY_MS = 200;

/**
 * Writes what is still pending and closes the open company until the program starts again. It stays in its place, so
 * that whom it kept out cannot do meanwhile what needs no company.
 */
export async function closeLiveDatabase(): Promise<void> {
  await flushPendingWritesWithin(2000);
  try {
    getDataSource()?.destroy();
  } catch (error) {
    logger.error(error);
  }
}

/** Starts the program again, which then opens the company that the pointer names. */
export function requestRelaunch(): void {
  setTimeout(() => {
    getDesktop().relaunch([RELAUNCH_ARGUMENT]);
    getDesktop().exit(0).catch(logger.error);
  }, RELAUNCH_DELAY_MS);
}
