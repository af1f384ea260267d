/*
 * Listens for one-way messages from the windows and passes each to the main window, a shell
 * service or the log. No reply is sent, so a failure here is not reported back to the page. The
 * window is looked up anew for each message, because it may be absent or replaced between two of
 * them.
 */
import { logger } from '@main/logger';
import { setAutoLaunchFromValue } from '@main/services/auto-launch';
import { localStorageBridge } from '@main/services/local-storage';
import { openPaymentReminderWindow } from '@main/shell/reminder-notices';
import { getMainWindow } from '@main/shell/state';
import { grantLeave, setPageHasUnsavedWork } from '@main/shell/unsaved-work';
import { checkForUpdates } from '@main/shell/updates';
import { pushNotice } from '@main/support/push-notice';
import { onWindowMessage } from '../channel';

/** What the window tells the core without waiting for an answer; no guard stands before these. */
export function registerWindowEvents(): void {
  onWindowMessage('changeURL', (page) => {
    const window = getMainWindow();
    if (window) pushNotice(window, 'changeURL', page);
  });
  onWindowMessage('reload', () => void getMainWindow()?.reload());
  onWindowMessage('pressKeys', (strokes) => getMainWindow()?.pressKeys(strokes));
  onWindowMessage('unsavedWork', setPageHasUnsavedWork);
  onWindowMessage('leaveGranted', grantLeave);
  onWindowMessage('screenFailed', (error) => logger.error(`screen failed: ${error}`));
  onWindowMessage('openWindowOnnotificationClicked', () => void openPaymentReminderWindow());
  // The system setting is started but not awaited, and the choice is stored at once whatever its
  // outcome. Only '0' is stored as off; any other value becomes '1'.
  onWindowMessage('enableDisableAutoLaunch', (value) => {
    void setAutoLaunchFromValue(value);
    localStorageBridge.setValue('autoLaunch', value === '0' ? '0' : '1');
  });
  onWindowMessage('checkForUpdates', async () => logger.info(`checkForUpdates: ${await checkForUpdates()}`));
  // This message is only logged; no window is closed here.
  onWindowMessage('TerminateBrowserWindow', () => logger.info('TerminateBrowserWindow'));
}
