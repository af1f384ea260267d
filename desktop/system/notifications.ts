import type { NotificationOptions } from '../types';
import { notify as notifyOnLinux } from './linux/notifications';
import { hasSessionBus } from './linux/session-bus';
import { run, startPowerShell } from './run';
import showNotification from './windows/notify.ps1?raw';

const APPLE_SCRIPT = `on run argv
  display notification (item 2 of argv) with title (item 1 of argv) sound name "default"
end run`;

export const notificationsSupported = (): boolean => process.platform !== 'linux' || hasSessionBus;

/** Resolves once the notification is shown; the script keeps running to report a click. */
function notifyOnWindows({ title, body, icon, click }: NotificationOptions): Promise<void> {
  return new Promise((resolve, reject) => {
    const values = { BORVIK_ICON: icon, BORVIK_TITLE: title, BORVIK_BODY: body };
    startPowerShell(showNotification, values, (line) => (line === 'click' ? click?.() : resolve()))
      .on('error', reject)
      .on('close', () => reject(new Error('Windows did not show the notification.')));
  });
}

/** On macOS a notification shown by a script cannot report clicks. */
export async function notify(notification: NotificationOptions): Promise<void> {
  const { title, body } = notification;
  if (process.platform === 'linux') {
    await notifyOnLinux(notification);
  } else if (process.platform === 'darwin') {
    await run('osascript', ['-e', APPLE_SCRIPT, title, body]);
  } else {
    await notifyOnWindows(notification);
  }
}
