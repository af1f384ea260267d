import { pushNotice } from '@main/ipc/channel';
import { getMainWindow } from './state';

/** Brings the window up and lets it open the payment reminders, those of one party when it is given. */
export async function openPaymentReminderWindow(partyId: number | null = null): Promise<void> {
  const window = getMainWindow();
  if (!window) return;
  const wasHidden = !(await window.state()).visible;
  if (wasHidden) await window.show();
  await window.maximize();
  await window.focus();
  pushNotice(window, 'openPaymentReminderWindow', { partyId, wasHidden });
}
