import type { DesktopWindow } from '@desktop/types';

/** What the window, the tray and the way out of the program share. */
export const shellState = {
  /** The one window that hosts the user interface. */
  mainWindow: undefined as DesktopWindow | undefined,
  /** A quit chosen from the tray is under way: the window closes without asking. */
  quitFromTray: false,
  /** The window has been told of its first showing, which happens once per run. */
  eventsLaunchedOnScreenFocus: false,
};

export const getMainWindow = (): DesktopWindow | undefined => shellState.mainWindow;
