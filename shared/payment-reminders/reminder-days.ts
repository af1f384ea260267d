import { MyDate } from '../format/my-date';
import { Queries } from '../settings/keys';
import type { SettingsMap } from '../settings/stored-settings';

/** A party with money to collect, as the reminder list names it. Dates are stored texts or empty. */
export interface PaymentReminderParty {
  nameId: number;
  fullName: string;
  phoneNumber: string;
  amount: number;
  remindOn: string | null;
  ignoreTill: string | null;
  sendSmsOn: string | null;
  lastTxnDate: string | null;
}

/** How many days without a transaction make a party with a balance due for the daily reminder. */
export function paymentReminderDays(settings: SettingsMap): number {
  return Number(settings[Queries.SETTING_PAYMENT_REMINDER_DAYS] || 3);
}

/** The day "yyyy-mm-dd" of a stored reminder date, or none. */
export function reminderDay(value: unknown): string | null {
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : MyDate.getDate('y-m-d', value);
  return /^\d{4}-\d{2}-\d{2}/.exec(String(value ?? '').trim())?.[0] ?? null;
}

/** The stored times that bound the daily reminder: the start of the day so many days ago, and the end of today. */
export function dailyReminderBounds(days: number, now: Date): { idleSince: string; endOfToday: string } {
  const start = new Date(now.getFullYear(), now.getMonth(), now.getDate() - days);
  return {
    idleSince: `${MyDate.getDate('y-m-d', start)} 00:00:00`,
    endOfToday: `${MyDate.getDate('y-m-d', now)} 23:59:59`,
  };
}
