import { type DataSource, getRequiredDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import {
  deletePaymentReminder,
  getPaymentReminderStatus,
  listPaymentReminderParties,
  setPaymentReminder,
} from '@main/repositories/payment-reminders/payment-reminders';
import { errorText } from '@main/support/error-text';
import type { Answer } from '@shared/ipc/operations';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { defineArea } from '../area';

const area = defineArea({
  PAYMENT_REMINDER_GET_LIST: () => listPaymentReminderParties(getRequiredDataSource()),
  PAYMENT_REMINDER_GET_STATUS: (partyId) => getPaymentReminderStatus(getRequiredDataSource(), partyId),
  PAYMENT_REMINDER_SET: (request) => changeDates('set', (db) => setPaymentReminder(db, request)),
  PAYMENT_REMINDER_DELETE: (partyId) => changeDates('delete', (db) => deletePaymentReminder(db, partyId)),
});

export const IMPLEMENTED_PAYMENT_REMINDER_CHANNELS = area.channels;
export const registerPaymentReminderIpcHandlers = area.register;

function changeDates(what: string, change: (db: DataSource) => boolean): Answer<'PAYMENT_REMINDER_SET'> {
  try {
    if (change(getRequiredDataSource())) return { ok: true };
  } catch (error) {
    logger.error(`payment reminder ${what}: ${errorText(error)}`);
  }
  return { ok: false, message: ErrorCode.ERROR_PAYMENT_ALERT_DATE_SAVE_FAILURE };
}
