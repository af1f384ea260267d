import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { getTrayIconPath } from './icons';

/** Shows a message outside the window; a click on it runs the action. Answers whether the desktop took it. */
export async function sendNotification(message: string, click?: () => void): Promise<boolean> {
  try {
    if (!getDesktop().notificationsSupported()) return false;
    await getDesktop().notify({ title: 'Borvik', body: message, icon: getTrayIconPath(), click });
    return true;
  } catch (error) {
    logger.error(error);
    return false;
  }
}
