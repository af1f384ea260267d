/*
 * Answers the requests about payment reminders from the repository, on the database of the open
 * company. Reads return what the repository gives, while both changes go through `changeDates`, so
 * they refuse with the same message.
 */
import { type DataSource, getRequiredDataSource } from '@main/db/data-source';
import {
  getPaymentReminderStatus,
  listPaymentReminderParties,
  setPaymentReminder,
  updatePaymentReminderAlertDates,
} from '@main/repositories/payment-reminders/payment-reminders';
import type { Answer } from '@shared/ipc/operations';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { defineArea } from '../area';
import { orFailure } from '../result';

const area = defineArea({
  PAYMENT_REMINDER_GET_LIST: () => listPaymentReminderParties(getRequiredDataSource()),
  PAYMENT_REMINDER_GET_STATUS: (partyId) => getPaymentReminderStatus(getRequiredDataSource(), partyId),
  PAYMENT_REMINDER_SET: (request) => changeDates((db) => setPaymentReminder(db, request), 'payment reminder set: '),
  // The repository's count must be exactly 1, so a party that does not exist becomes a refusal.
  PAYMENT_REMINDER_DELETE: (partyId) =>
    changeDates((db) => updatePaymentReminderAlertDates(db, partyId, null, 'none') === 1, 'payment reminder delete: '),
});

export const IMPLEMENTED_PAYMENT_REMINDER_CHANNELS = area.channels;
export const registerPaymentReminderIpcHandlers = area.register;

/**
 * A change that returns false and one that throws end in the same refusal; only `true` counts as
 * success.
 */
function changeDates(change: (db: DataSource) => boolean, logAs: string): Answer<'PAYMENT_REMINDER_SET'> {
  const message = ErrorCode.ERROR_PAYMENT_ALERT_DATE_SAVE_FAILURE;
  return orFailure(() => change(getRequiredDataSource()), message, logAs) === true
    ? { ok: true }
    : { ok: false, message };
}
