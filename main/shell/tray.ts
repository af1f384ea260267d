import { existsSync } from 'node:fs';
import { getAppLock } from '@main/access/app-lock';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { getTrayIconPath, getTrayImagePath } from './icons';
import { restoreAndFocusMainWindow } from './main-window';
import { quitAfterBackups } from './quit-after-backups';
import { shellState } from './state';
import { leavePage, pageHasUnsavedWork } from './unsaved-work';

async function quitFromTray(): Promise<void> {
  shellState.quitFromTray = await quitAfterBackups();
}

async function askAndQuit(): Promise<void> {
  const cancel = 1;
  const answer = await getDesktop()
    .ask({
      kind: 'info',
      title: 'Borvik',
      message: 'Are you sure you want to quit the app?',
      buttons: ['Ok', 'Cancel'],
      defaultButton: 0,
      cancelButton: cancel,
      icon: getTrayIconPath(),
    })
    // A box that cannot be shown does not keep the program from ending.
    .catch(() => undefined);
  if (answer?.button === cancel) return;
  const window = shellState.mainWindow;
  // The lock screen would hide the page's question about unsaved work.
  if (!window || !pageHasUnsavedWork() || getAppLock().isLocked()) return quitFromTray();
  await restoreAndFocusMainWindow();
  leavePage(window, () => void quitFromTray());
}

/** The program's icon in the system's tray; a desktop without a tray goes without. */
export function createTray(): void {
  const icon = getTrayImagePath(getDesktop().platform);
  if (!existsSync(icon)) {
    logger.error(`tray icon failed to load: ${icon}`);
    return;
  }
  getDesktop().createTray({
    icon,
    template: getDesktop().platform === 'darwin',
    tooltip: 'Borvik App',
    menu: [{ label: 'Exit', click: () => void askAndQuit() }],
    click: () => (shellState.mainWindow ? void restoreAndFocusMainWindow() : void quitFromTray()),
  });
}
