/*
 * Types the requests that list parties for payment reminders and read, set or forget the dates of
 * one party.
 */
import type { PaymentReminderParty } from '../../payment-reminders/reminder-days';
import type { Payload } from '../schemas';

/** Stored dates, or nothing. */
export interface PaymentReminderStatus {
  nameId: number;
  remindOnDate: string | null;
  sendSmsOnDate: string | null;
  ignoreTillDate: string | null;
}

/**
 * Only a refusal carries `message`, so check `ok` before reading it; success returns no updated
 * dates.
 */
type ReminderReply = { ok: true } | { ok: false; message: string };

export interface PaymentReminderOperations {
  PAYMENT_REMINDER_GET_LIST(): PaymentReminderParty[];
  PAYMENT_REMINDER_GET_STATUS(partyId: number): PaymentReminderStatus;
  PAYMENT_REMINDER_SET(request: Payload<'PAYMENT_REMINDER_SET'>): ReminderReply;
  /** Forgets every reminder date of the party. */
  PAYMENT_REMINDER_DELETE(partyId: number): ReminderReply;
}
