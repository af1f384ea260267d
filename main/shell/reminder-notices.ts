import { startPaymentReminderScheduler } from '@main/services/payment-reminder-scheduler';
import { pushNotice } from '@main/support/push-notice';
import { openWindow } from './main-window';
import { sendNotification } from './notifications';
import { getMainWindow } from './state';

/** Brings the window up and lets it open the payment reminders, those of one party when it is given. */
export async function openPaymentReminderWindow(partyId: number | null = null): Promise<void> {
  const window = getMainWindow();
  if (!window) return;
  const { visible, fullScreen } = await window.state();
  if (!visible && !(await openWindow(window))) return;
  if (!fullScreen) await window.maximize();
  await window.focus();
  pushNotice(window, 'openPaymentReminderWindow', { partyId, wasHidden: !visible });
}

/** Each reminder is shown outside the window; a click on it opens the reminders. */
export const startPaymentReminderNotifications = (): boolean =>
  startPaymentReminderScheduler(({ text, partyId }) =>
    sendNotification(text, () => void openPaymentReminderWindow(partyId)),
  );
