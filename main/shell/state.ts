import type { DesktopWindow } from '@desktop/types';

/** What the window, the tray and the way out of the program share. */
export const shellState = {
  /** The one window that hosts the user interface. */
  mainWindow: undefined as DesktopWindow | undefined,
  /** A quit chosen from the tray is under way: the window closes without asking. */
  quitFromTray: false,
  /** The window has been told of its first showing, which happens once per run. */
  eventsLaunchedOnScreenFocus: false,
  /** The user wants to see the program; until then a start at login keeps its window hidden. */
  isAwaited: false,
  /** Aborted, and made anew, when the program is started again before it has its window. */
  nextCall: new AbortController(),
};

export function noteCall(): void {
  shellState.isAwaited = true;
  shellState.nextCall.abort();
  shellState.nextCall = new AbortController();
}

export const getMainWindow = (): DesktopWindow | undefined => shellState.mainWindow;
