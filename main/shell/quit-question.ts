import type { DesktopWindow } from '@desktop/types';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { localStorageBridge } from '@main/services/local-storage';
import { getTrayIconPath } from './icons';
import { shellState } from './state';

const CONFIRM_KEY = 'confirmBeforeQuit';

let asking = false;

async function userWantsToQuit(window: DesktopWindow): Promise<boolean> {
  const { button, checkboxChecked } = await getDesktop().ask(
    {
      kind: 'question',
      title: 'Borvik',
      message: 'Are you sure you want to quit the app?',
      buttons: ['Yes', 'No'],
      defaultButton: 0,
      cancelButton: 1,
      checkbox: { label: "Don't ask again", checked: false },
      icon: getTrayIconPath(),
    },
    window,
  );
  if (button !== 0) return false;
  localStorageBridge.setValue(CONFIRM_KEY, !checkboxChecked);
  return true;
}

/** Closing the main window ends the program, after a question unless the user wants none. */
export async function confirmClose(window: DesktopWindow): Promise<void> {
  if (asking) return;
  asking = true;
  try {
    const ask = localStorageBridge.getValue(CONFIRM_KEY) !== 'false' && !shellState.quitFromTray;
    if (ask && !(await userWantsToQuit(window))) return;
  } catch (error) {
    logger.error(error);
  } finally {
    asking = false;
  }
  shellState.mainWindow = undefined;
  getDesktop().quit();
}
