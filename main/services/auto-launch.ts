import { isPackaged } from '@main/app-folders';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';

const HIDDEN_ARGUMENT = '--hidden';
/** Marks a start that follows on this run; the arguments of this run are passed on with it. */
export const RELAUNCH_ARGUMENT = '--relaunch';

/** A start at login leaves the window hidden until the tray or a second start raises it; one that the user asked for does not. */
export const startsHidden = (): boolean =>
  process.argv.includes(HIDDEN_ARGUMENT) && !process.argv.includes(RELAUNCH_ARGUMENT);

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
