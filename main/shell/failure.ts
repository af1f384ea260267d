import { getDesktop } from '@main/desktop';
import { logger, resolveLogPath } from '@main/logger';
import { DISK_FULL } from '@main/support/disk-full';
import { errorText } from '@main/support/error-text';

/** Shows a start-up failure in a system box, since there is no window to show it in. */
export async function tellFailure(error: unknown): Promise<void> {
  logger.error(error);
  const advice = DISK_FULL.test(errorText(error)) ? ' The disk is full: free some space on it and start again.' : '';
  const text = `Borvik could not open.${advice}\n\n${errorText(error)}\n\nMore is written in ${resolveLogPath()}.`;
  await getDesktop()
    .showError('Borvik', text)
    .catch((reason) => logger.error(reason));
}
