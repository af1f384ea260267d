/*
 * Connects requests about stored texts, menus, the calculator, notifications and the title bar to
 * the shell's services. They form two areas with a registration each, and both are exported for
 * the caller to run. Where a request needs a window and none is there, it does nothing and reports
 * no error.
 */
import { localStorageBridge } from '@main/services/local-storage';
import { openCalculator } from '@main/shell/calculator';
import { buildAppMenu, popupAppMenu } from '@main/shell/menus';
import { sendNotification } from '@main/shell/notifications';
import { openPaymentReminderWindow } from '@main/shell/reminder-notices';
import { getMainWindow } from '@main/shell/state';
import { applyTitleBarTheme } from '@main/shell/title-bar';
import { callingWindow } from '@main/support/request-origin';
import { defineArea } from '../area';

/** The requests of the bridge itself: stored texts, menu, calculator, notifications. */
export const { register: registerBridgeOperations } = defineArea({
  getLocalStorageValue: localStorageBridge.getValue,
  setLocalStorageValue: localStorageBridge.setValue,
  removeLocalStorageValue: localStorageBridge.removeValue,
  getAllLocalStorageValues: localStorageBridge.getAll,
  buildAppMenu(menuType) {
    // The application menu belongs to the main window, whichever window asks.
    const window = getMainWindow();
    if (window) buildAppMenu(window, menuType);
  },
  openCalculator,
  sendNotification: async (message) => {
    // The second argument is a callback that opens the payment reminders; void drops its promise,
    // so nothing waits for that window.
    await sendNotification(message, () => void openPaymentReminderWindow());
  },
});

/** The requests of a window's title bar. */
export const { register: registerWindowChromeIpcHandlers } = defineArea({
  async popupAppMenu(x, y) {
    // A popup must appear in the window that asked; the main window is only the fallback when the
    // caller cannot be determined.
    const window = callingWindow() ?? getMainWindow();
    if (window) await popupAppMenu(window, x, y);
  },
  async setTitleBarTheme(theme) {
    const window = callingWindow() ?? getMainWindow();
    if (window) await applyTitleBarTheme(window, theme);
  },
});
