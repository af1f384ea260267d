import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import type { PaymentReminderStatus } from '@shared/ipc/operations/payment-reminders';
import type { Payload } from '@shared/ipc/schemas';
import {
  dailyReminderBounds,
  type PaymentReminderParty,
  paymentReminderDays,
  reminderDay,
} from '@shared/payment-reminders/reminder-days';
import { featureKeys, isFeatureStoredOn } from '@shared/settings/feature-switches';
import { Queries } from '@shared/settings/keys';
import { IS_PARTY } from '../parties/party-sql';
import { readSettings } from '../settings/settings-store';
import { visibleCreator } from '../users/own-records';

/** The parties that owe money, by name. The previous generation wrote "null" for no date. */
export const listPaymentReminderParties = (db: DataSource): PaymentReminderParty[] =>
  db.all<PaymentReminderParty>(
    `SELECT name_id AS nameId, ifnull(full_name, '') AS fullName, ifnull(phone_number, '') AS phoneNumber, amount,
       nullif(date_remindon, 'null') AS remindOn, nullif(date_ignoretill, 'null') AS ignoreTill,
       nullif(date_sendsmson, 'null') AS sendSmsOn,
       (SELECT max(txn_date) FROM kb_transactions WHERE txn_name_id = name_id) AS lastTxnDate
     FROM kb_names
     WHERE ${IS_PARTY} AND round(amount, 2) > 0 AND (@creator IS NULL OR created_by = @creator)
     ORDER BY name_key(full_name)`,
    { creator: visibleCreator(db, 'PARTY') },
  );

export const getPaymentReminderStatus = (db: DataSource, partyId: number): PaymentReminderStatus =>
  db.get<PaymentReminderStatus>(
    `SELECT name_id AS nameId, nullif(date_remindon, 'null') AS remindOnDate,
       nullif(date_sendsmson, 'null') AS sendSmsOnDate, nullif(date_ignoretill, 'null') AS ignoreTillDate
     FROM kb_names WHERE name_id = ?`,
    partyId,
  ) ?? { nameId: partyId, remindOnDate: null, sendSmsOnDate: null, ignoreTillDate: null };

const storedDay = (value?: string | null): string | null => {
  const day = reminderDay(value);
  return day && `${day} 00:00:00`;
};

/**
 * Sets or clears the day to remind of a party and the day until which the daily summary leaves it out. Answers whether
 * there is such a party.
 */
export const setPaymentReminder = (
  db: DataSource,
  { nameId, remindOn, ignoreTill }: Payload<'PAYMENT_REMINDER_SET'>,
): boolean => {
  const days = { date_remindon: storedDay(remindOn), date_ignoretill: storedDay(ignoreTill) };
  return updateRow(db, 'kb_names', days, { name_id: nameId });
};

/**
 * Sets the day to remind or the day to send a message, which ends a snooze; or forgets every date of the party. Answers
 * how many parties that changed.
 */
export const updatePaymentReminderAlertDates = (
  db: DataSource,
  partyId: number,
  date: string | null,
  kind: 'remindon' | 'sendsms' | 'none',
): number =>
  db.run(
    `UPDATE kb_names SET date_ignoretill = NULL,
       date_remindon = CASE @kind WHEN 'remindon' THEN @date WHEN 'sendsms' THEN date_remindon END,
       date_sendsmson = CASE @kind WHEN 'sendsms' THEN @date WHEN 'remindon' THEN date_sendsmson END
     WHERE name_id = @partyId`,
    { partyId, kind, date: storedDay(date) },
  ).changes;

export interface PaymentReminderNotice {
  text: string;
  /** The party whose day has come; none for the daily summary. */
  partyId: number | null;
}

/** What there is to be reminded of today: one summary of the parties that have been quiet, and each party of the day. */
export function collectPaymentReminderNotices(db: DataSource, now: Date): PaymentReminderNotice[] {
  const settings = readSettings(db, ...featureKeys('payment_reminder_enabled'), Queries.SETTING_PAYMENT_REMINDER_DAYS);
  const text =
    isFeatureStoredOn(settings, 'payment_reminder_enabled') && dailySummary(db, paymentReminderDays(settings), now);
  return [...(text ? [{ text, partyId: null }] : []), ...remindOnNotices(db, dailyReminderBounds(0, now).endOfToday)];
}

/** Names the debtors that have had no transaction for so many days, if there are any. */
export function dailySummary(db: DataSource, days: number, now: Date): string | null {
  const { idleSince, endOfToday } = dailyReminderBounds(days, now);
  const [first, ...others] = dailyReminderDebtorNames(db, idleSince, endOfToday);
  if (first === undefined) return null;
  return `You need to collect payment from ${first}${others.length > 0 ? ` and ${others.length} others.` : ''}`;
}

const dailyReminderDebtorNames = (db: DataSource, idleSince: string, endOfToday: string): string[] =>
  db
    .all<{ name: string }>(
      `SELECT ifnull(full_name, '') AS name FROM kb_names
       WHERE round(amount, 2) > 0
         AND (SELECT max(txn_date) FROM kb_transactions WHERE txn_name_id = name_id) <= @idleSince
         AND ifnull(nullif(date_remindon, 'null'), '') < @endOfToday
         AND ifnull(nullif(date_sendsmson, 'null'), '') < @endOfToday
         AND ifnull(nullif(date_ignoretill, 'null'), '') < @endOfToday`,
      { idleSince, endOfToday },
    )
    .map(({ name }) => name);

const remindOnNotices = (db: DataSource, endOfToday: string): PaymentReminderNotice[] =>
  db.all<PaymentReminderNotice>(
    `SELECT 'You have to collect payment from ' || ifnull(full_name, '') AS text, name_id AS partyId FROM kb_names
     WHERE round(amount, 2) > 0 AND nullif(date_remindon, 'null') < ?`,
    endOfToday,
  );

/** To be called once the user has seen the notice; a day that was set in the meantime stays. */
export function clearRaisedReminder(db: DataSource, partyId: number, now: Date): void {
  db.run(
    'UPDATE kb_names SET date_remindon = NULL, date_ignoretill = NULL WHERE name_id = ? AND date_remindon < ?',
    partyId,
    dailyReminderBounds(0, now).endOfToday,
  );
}
