import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { getTrayIconPath } from './icons';

/** Shows a message outside the window; a click on it runs the action. */
export async function sendNotification(message: string, click?: () => void): Promise<void> {
  try {
    if (!getDesktop().notificationsSupported()) return;
    await getDesktop().notify({ title: 'Borvik', body: message, icon: getTrayIconPath(), click });
  } catch (error) {
    logger.error(error);
  }
}
