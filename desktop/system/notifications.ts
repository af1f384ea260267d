import type { NotificationOptions } from '../types';
import { notify as notifyOnLinux } from './linux/notifications';
import { hasSessionBus } from './linux/session-bus';
import { run, runPowerShell } from './run';
import showNotification from './windows/notify.ps1?raw';

const APPLE_SCRIPT = `on run argv
  display notification (item 2 of argv) with title (item 1 of argv) sound name "default"
end run`;

export const notificationsSupported = (): boolean => process.platform !== 'linux' || hasSessionBus;

/** On macOS a script's notification knows no click. */
export async function notify(notification: NotificationOptions): Promise<void> {
  const { title, body, icon, click } = notification;
  if (process.platform === 'linux') {
    await notifyOnLinux(notification);
  } else if (process.platform === 'darwin') {
    await run('osascript', ['-e', APPLE_SCRIPT, title, body]);
  } else {
    const values = { BORVIK_ICON: icon, BORVIK_TITLE: title, BORVIK_BODY: body };
    const answer = await runPowerShell(showNotification, values);
    if (answer.includes('click')) click?.();
  }
}
