import { formatCurrency } from '@shared/format/currency';
import { getCurrencySymbol, MyDouble } from '@shared/format/my-double';
import type { PaymentReminderParty } from '@shared/payment-reminders/reminder-days';
import { Queries } from '@shared/settings/keys';
import type { SettingsMap } from '@shared/settings/stored-settings';
import { StringConstants } from '@shared/vocabulary/ui-strings';

export const PAYMENT_REMINDER_DAYS_MIN = 1;
export const PAYMENT_REMINDER_DAYS_MAX = 99;
export const PAYMENT_REMINDER_FOOTER_MAX = 200;
export const PAYMENT_REMINDER_MESSAGE_MAX = 1000;

export const PAYMENT_REMINDER_MESSAGE_920 =
  'Dear <party name>, your outstanding balance is <balance amount>. Please make payment at your earliest convenience. Thank you.';

/** The message with the party-name token, which the previous generation cannot read. */
const SETTING_MODERN_PAYMENT_REMINDER_MESSAGE = 'BORVIK.MODERNPAYMENTREMINDERMESSAGE';
const OLD_MESSAGE = Queries.SETTING_CUSTOM_PAYMENT_REMINDER_MESSAGE;

const PARTY_NAME_TOKEN = /<party name>/gi;
const BALANCE_TOKEN = new RegExp(StringConstants.balanceAmountRegex, 'gi');

/** The message as the previous generation of the program sends it. */
const oldCopyOf = (message: string) => message.replace(PARTY_NAME_TOKEN, 'Customer');

/** The message in force. */
export function paymentReminderMessage(settings: SettingsMap): string {
  const old = String(settings[OLD_MESSAGE] ?? '');
  const modern = String(settings[SETTING_MODERN_PAYMENT_REMINDER_MESSAGE] ?? '');
  // They differ when the previous generation has changed its message since.
  if (modern !== '' && old === oldCopyOf(modern)) return modern;
  const isUntouched = old === '' || old.trim() === StringConstants.DEFAULT_REMINDER_MESSAGE.trim();
  return isUntouched ? PAYMENT_REMINDER_MESSAGE_920 : old;
}

/** The settings to write for an edited message, so that both generations read it. */
export function paymentReminderMessagePatch(message: string): Record<string, string> {
  const trimmed = message.trim();
  const patch = (old: string, modern: string) => ({
    [OLD_MESSAGE]: old,
    [SETTING_MODERN_PAYMENT_REMINDER_MESSAGE]: modern,
  });
  if (trimmed === '' || trimmed === PAYMENT_REMINDER_MESSAGE_920) {
    return patch(StringConstants.DEFAULT_REMINDER_MESSAGE, '');
  }
  const old = oldCopyOf(message);
  return patch(old, old === message ? '' : message);
}

export function paymentReminderFooter(settings: SettingsMap): string {
  return String(settings[Queries.SETTING_PAYMENT_REMINDER_FOOTER] ?? '');
}

/** An amount as messages write it. */
const reminderAmountText = (amount: unknown): string =>
  getCurrencySymbol() + MyDouble.getAmountStringInPrintingFormat(Number(amount) || 0);

/** An amount as the reminder list shows it: like its total, and unlike a message. */
export const reminderListAmountText = (amount: unknown): string => formatCurrency(Number(amount));

function paymentReminderWhatsAppText(settings: SettingsMap, amountText: string, partyName: string): string {
  // Replacer functions, because a replacement text would treat "$&" in a name as a pattern.
  return paymentReminderMessage(settings)
    .replace(BALANCE_TOKEN, () => amountText)
    .replace(PARTY_NAME_TOKEN, () => partyName.trim());
}

export function reminderMessageFor(
  settings: SettingsMap,
  { amount, fullName }: Pick<PaymentReminderParty, 'amount' | 'fullName'>,
): string {
  return paymentReminderWhatsAppText(settings, reminderAmountText(amount), fullName);
}
