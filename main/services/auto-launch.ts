import { isPackaged } from '@main/app-folders';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';

/** A start at login leaves the window hidden until the tray or a second start raises it. */
export const HIDDEN_ARGUMENT = '--hidden';

/** Registers the program to open when the user logs in; the text "0" removes the registration. */
export async function setAutoLaunchFromValue(value: string | undefined): Promise<void> {
  if (!isPackaged()) return;
  try {
    await getDesktop().setStartAtLogin(value !== '0', [HIDDEN_ARGUMENT]);
  } catch (error) {
    logger.error(error);
  }
}

export const initAutoLaunch = (stored: string | null): Promise<void> => setAutoLaunchFromValue(stored ?? '1');
