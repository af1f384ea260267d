import { getDesktop } from '@main/desktop';
import { getLogFilePath, logger } from '@main/logger';
import { errorText } from '@main/support/error-text';

/** Shows a start-up failure in a system box, since there is no window to show it in. */
export async function tellFailure(error: unknown): Promise<void> {
  logger.error(error);
  const text = `Borvik could not open.\n\n${errorText(error)}\n\nMore is written in ${getLogFilePath()}.`;
  await getDesktop()
    .showError('Borvik', text)
    .catch((reason) => logger.error(reason));
}
