import { join } from 'node:path';
import type { DesktopWindow, PageSource, WindowEvents, WindowOptions } from '@desktop/types';
import { appDir, devServerAddress } from '@main/app-folders';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { startsHidden } from '@main/services/auto-launch';
import { pushNotice } from '@main/support/push-notice';
import { MenuType } from '@shared/ipc/menu-type';
import { registerSecurityHardening } from './content-security';
import { registerContextMenu } from './context-menu';
import { watchCrashes, watchUnresponsive } from './crash-dialogs';
import { tellFailure } from './failure';
import { getAppIconPath } from './icons';
import { storeInstallArguments } from './install-arguments';
import { buildAppMenu } from './menus';
import { confirmClose } from './quit-question';
import { registerMainShortcuts } from './shortcuts';
import { getMainWindow, noteCall, shellState } from './state';
import { setPageHasUnsavedWork } from './unsaved-work';
import { mainWindowOutline } from './window-outline';
import { loadWindowState, restoreBounds, trackWindowState } from './window-state';

/** A made-up address: the desktop answers it with the built page, without a network. */
const START_PAGE = 'https://borvik.localhost/';

function startPage(devServer: string | undefined): Omit<PageSource, 'headers'> {
  return {
    address: devServer ?? START_PAGE,
    folder: devServer ? undefined : join(appDir, 'build', 'renderer'),
  };
}

/** Creates the one main window, hidden. The channel carries its requests to the core. */
export async function createWindow(channel: WindowOptions['channel']): Promise<void> {
  const state = loadWindowState();
  const devServer = devServerAddress();
  const window = getDesktop().createWindow({
    ...(await mainWindowOutline()),
    fitToDisplays: (workAreas) => restoreBounds(state, workAreas, workAreas[0]),
    icon: getAppIconPath(),
    channel,
    ...registerSecurityHardening(startPage(devServer), devServer),
  });
  shellState.mainWindow = window;

  const saveState = trackWindowState(window);
  registerFullScreenPush(window);
  registerContextMenu(window);
  buildAppMenu(window, MenuType.HELP_MENU);
  registerAppCommands(window);
  registerMainShortcuts(window);
  onFirstLoad(window, storeInstallArguments);
  watchUnresponsive(window);
  watchCrashes(window);
  window.on('crashed', () => setPageHasUnsavedWork(false));
  window.on('close', (event) => {
    // The main window is cleared once the program is quitting; then it closes without a question.
    if (getMainWindow() !== window) return;
    event.hold();
    void saveState().then(() => confirmClose(window));
  });
  window.on('closed', () => {
    if (getMainWindow() === window) shellState.mainWindow = undefined;
  });
}

function onFirstLoad(window: DesktopWindow, action: () => void): void {
  let done = false;
  window.on('load', () => {
    if (!done) action();
    done = true;
  });
}

/** The page's frame looks different in full screen, also after it was loaded anew. */
function registerFullScreenPush(window: DesktopWindow): void {
  const push = (fullScreen: boolean) =>
    pushNotice(window, 'menuAction', { action: 'windowFullScreen', arg: fullScreen });
  window.on('fullScreen', push);
  window.on('load', async () => {
    if ((await window.state()).fullScreen) push(true);
  });
}

const appCommandAction = (command: WindowEvents['command'][0]) =>
  command === 'browser-backward' ? 'navigateBack' : 'navigateForward';

function registerAppCommands(window: DesktopWindow): void {
  window.on('command', (command) => pushNotice(window, 'menuAction', { action: appCommandAction(command) }));
}

/** Tells the window that it is seen for the first time in this run. */
function appLaunchEvents(checkForPassCode = false): void {
  const window = getMainWindow();
  if (window) pushNotice(window, 'launchEventsOnScreenFocus', checkForPassCode);
}

/** Shows the new window as it was left; after a start at login it waits for the tray or a second start. */
export async function showAtStart(): Promise<void> {
  const window = getMainWindow();
  if (!window || (startsHidden() && !shellState.isAwaited)) return;
  if (!shellState.eventsLaunchedOnScreenFocus) {
    shellState.eventsLaunchedOnScreenFocus = true;
    onFirstLoad(window, appLaunchEvents);
  }
  if (loadWindowState().isMaximized) await window.maximize();
  if (await openWindow(window)) return;
  // Without a window the user could neither use nor quit the program, so it exits, unless a second start has opened one
  // meanwhile.
  if (!(await window.state()).visible) await getDesktop().exit(1);
}

/** Opens the hidden window, or tells the user why it cannot be seen. */
export async function openWindow(window: DesktopWindow): Promise<boolean> {
  try {
    await window.show();
  } catch (error) {
    if ((await window.state()).visible) logger.error(error);
    else {
      await tellFailure(error);
      return false;
    }
  }
  return true;
}

/** Raises the window for a click on the tray icon or a second start of the program. */
export async function restoreAndFocusMainWindow(): Promise<void> {
  const window = getMainWindow();
  if (!window) return noteCall();
  const { maximized, fullScreen, visible, focused } = await window.state();
  if (!maximized && !fullScreen) await window.maximize();
  if (!visible && !(await openWindow(window))) return;
  if (!focused) await window.focus();
  if (shellState.eventsLaunchedOnScreenFocus) return;
  appLaunchEvents(true);
  shellState.eventsLaunchedOnScreenFocus = true;
}
