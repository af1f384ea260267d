import type { DesktopWindow } from '@desktop/types';
import { getAppLock } from '@main/access/app-lock';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { localStorageBridge } from '@main/services/local-storage';
import { getTrayIconPath } from './icons';
import { quitAfterBackups } from './quit-after-backups';
import { shellState } from './state';
import { leavePage, pageHasUnsavedWork } from './unsaved-work';

const CONFIRM_KEY = 'confirmBeforeQuit';

let asking = false;

async function userWantsToQuit(window: DesktopWindow): Promise<boolean> {
  const { button, checkboxChecked } = await getDesktop().ask(
    {
      kind: 'question',
      title: 'Borvik',
      message: 'Are you sure you want to quit the app?',
      buttons: ['Yes', 'No'],
      defaultButton: pageHasUnsavedWork() ? 1 : 0,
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

/**
 * Closing the main window ends the program, after a question unless the user has turned that off. The page then asks
 * separately about unsaved work.
 */
export async function confirmClose(window: DesktopWindow): Promise<void> {
  if (asking) return;
  asking = true;
  // The lock screen would hide the page's question about unsaved work, so the quit question is asked instead.
  const isLocked = getAppLock().isLocked();
  try {
    const wanted = localStorageBridge.getValue(CONFIRM_KEY) !== 'false' || (isLocked && pageHasUnsavedWork());
    if (wanted && !shellState.quitFromTray && !(await userWantsToQuit(window))) return;
  } catch (error) {
    logger.error(error);
  } finally {
    asking = false;
  }
  if (isLocked || shellState.quitFromTray) await quitAfterBackups(window);
  else leavePage(window, () => void quitAfterBackups(window));
}
