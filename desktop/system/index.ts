import { statfs } from 'node:fs/promises';
import type { Desktop, DesktopOptions } from '../types';
import { prefersDark } from './appearance';
import { showError } from './error-box';
import { takeInstanceLock } from './instance-lock';
import { notificationsSupported, notify } from './notifications';
import { openExternal, openPath, showInFolder, startDetached } from './open';
import { relaunch } from './relaunch';
import { setStartAtLogin } from './start-at-login';
import { createTray } from './tray';

async function freeSpace(folder: string): Promise<number> {
  const { bavail, bsize } = await statfs(folder);
  return bavail * bsize;
}

/** What the desktop offers besides windows, printers and documents. */
export function systemServices(options: DesktopOptions) {
  return {
    takeInstanceLock: (onSecondStart) => takeInstanceLock(options.dataDir, onSecondStart),
    setStartAtLogin: (enabled, args) => setStartAtLogin(options, enabled, args),
    relaunch,
    showError,
    createTray,
    notificationsSupported,
    notify,
    openExternal,
    openPath,
    showInFolder,
    startDetached,
    prefersDark,
    freeSpace,
  } satisfies Partial<Desktop>;
}
