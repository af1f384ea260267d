import { pushNotice } from '@main/ipc/channel';
import { getMainWindow } from './state';

/** Brings the window up and lets it open the payment reminders, those of one party when it is given. */
export async function openPaymentReminderWindow(partyId: number | null = null): Promise<void> {
  const window = getMainWindow();
  if (!window) return;
  const { visible, fullScreen } = await window.state();
  if (!visible) await window.show();
  if (!fullScreen) await window.maximize();
  await window.focus();
  pushNotice(window, 'openPaymentReminderWindow', { partyId, wasHidden: !visible });
}
