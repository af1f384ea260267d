import { getDataSource, getRequiredDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import {
  clearRaisedReminder,
  collectPaymentReminderNotices,
  type PaymentReminderNotice,
} from '@main/repositories/payment-reminders/payment-reminders';
import { isActionAllowed } from '@main/repositories/users/permission-check';
import { errorText } from '@main/support/error-text';
import { isCloseBookRunning } from './close-book-state';
import { localStorageBridge } from './local-storage';

const REMINDER_FIRST_CHECK_DELAY_MS = 3000;
const REMINDER_CHECK_INTERVAL_MS = 180_000;
/** From then on the notices of a new day may come. */
const REMINDER_NOTIFY_HOUR = 10;
const LAST_SENT_KEY = 'lastNotifications';

/** Shows a notice and answers whether the desktop took it. */
type Notify = (notice: PaymentReminderNotice) => Promise<boolean>;

/** When each company was last checked, in milliseconds since 1970, by the path of its file. */
function lastSentTimes(): Record<string, unknown> {
  try {
    const times: unknown = JSON.parse(localStorageBridge.getValue(LAST_SENT_KEY) || '{}');
    return typeof times === 'object' && times ? { ...times } : {};
  } catch {
    return {};
  }
}

const companyLastSentStore = (path: string) => ({
  read: () => lastSentTimes()[path],
  write: (time: Date) => localStorageBridge.setValue(LAST_SENT_KEY, { ...lastSentTimes(), [path]: time.getTime() }),
});

/** Once a day, not before ten; at once when a day was missed. */
function shouldSendReminderNotifications(lastSent: unknown, now: Date): boolean {
  const today = new Date(now.getFullYear(), now.getMonth(), now.getDate());
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1);
  if (typeof lastSent !== 'number' || lastSent < yesterday.getTime()) return true;
  return lastSent < today.getTime() && now.getHours() >= REMINDER_NOTIFY_HOUR;
}

/**
 * Raises what is due in the open company. What could not be shown is kept for the next check, and all of it until
 * somebody who may see it is signed in.
 */
export async function runPaymentReminderCheck(notify: Notify, now = new Date()): Promise<number> {
  const lastSent = companyLastSentStore(getDataSource()?.path ?? '');
  if (isCloseBookRunning() || !shouldSendReminderNotifications(lastSent.read(), now)) return 0;
  try {
    const db = getRequiredDataSource();
    if (!isActionAllowed(db, 'PAYMENT_REMINDER', 'view')) return 0;
    const notices = collectPaymentReminderNotices(db, now);
    const shown = await Promise.all(
      notices.map(async (notice) => {
        const isShown = await notify(notice);
        if (isShown && notice.partyId !== null) clearRaisedReminder(db, notice.partyId, now);
        return isShown;
      }),
    );
    if (!shown.includes(false)) lastSent.write(now);
    return shown.filter(Boolean).length;
  } catch (error) {
    logger.error(`payment reminder check: ${errorText(error)}`);
    return 0;
  }
}

let isStarted = false;

/** Checks for as long as the program runs, without keeping it from quitting. Answers whether this call started it. */
export function startPaymentReminderScheduler(notify: Notify): boolean {
  if (isStarted) return false;
  isStarted = true;
  const check = () => void runPaymentReminderCheck(notify);
  setTimeout(() => {
    check();
    setInterval(check, REMINDER_CHECK_INTERVAL_MS).unref();
  }, REMINDER_FIRST_CHECK_DELAY_MS).unref();
  return true;
}
