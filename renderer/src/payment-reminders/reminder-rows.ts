import { isInPhone } from '@shared/parties/contact-texts';
import { dailyReminderBounds, type PaymentReminderParty, reminderDay } from '@shared/payment-reminders/reminder-days';

type ReminderState = { kind: 'remindOn' | 'snoozed'; day: string } | { kind: 'none' };

/** A reminder day as the user reads it: dd/mm/yyyy. */
export const reminderDayText = (day: string): string => day.split('-').reverse().join('/');

export function reminderState(
  { remindOn, ignoreTill }: Pick<PaymentReminderParty, 'remindOn' | 'ignoreTill'>,
  now: Date,
): ReminderState {
  const remindDay = reminderDay(remindOn);
  if (remindDay) return { kind: 'remindOn', day: remindDay };
  const snoozeDay = reminderDay(ignoreTill);
  const { endOfToday } = dailyReminderBounds(0, now);
  return snoozeDay && `${snoozeDay} 00:00:00` >= endOfToday ? { kind: 'snoozed', day: snoozeDay } : { kind: 'none' };
}

export const reminderStatusOf = (row: PaymentReminderParty, now = new Date()): ReminderState => reminderState(row, now);

/** The rows whose name holds the search text, or whose phone number holds its digits when there are at least three. */
export function filterReminderRows<Row extends Pick<PaymentReminderParty, 'fullName' | 'phoneNumber'>>(
  rows: readonly Row[],
  search: string,
): Row[] {
  const wanted = search.trim().toUpperCase();
  const digits = wanted.replace(/\D/g, '');
  return rows.filter(
    ({ fullName, phoneNumber }) =>
      fullName.toUpperCase().includes(wanted) || (digits.length >= 3 && isInPhone(phoneNumber, digits)),
  );
}

/** The row that the address parameter names. */
export function rowForPartyParam<Row extends Pick<PaymentReminderParty, 'nameId'>>(
  rows: readonly Row[],
  partyId: string | null | undefined,
): Row | undefined {
  const id = Number(partyId || 0);
  return Number.isInteger(id) && id > 0 ? rows.find(({ nameId }) => nameId === id) : undefined;
}
