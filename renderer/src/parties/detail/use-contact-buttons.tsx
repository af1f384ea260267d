/*
 * Works out which contact buttons a party gets and supplies the dialogs behind them. Call and
 * email depend on the party's own data, the two reminders on its balance and the user's rights.
 * The caller has to render dialogs as well as buttons, or the reminders would have nowhere to
 * appear.
 */
import Alarm from '@mui/icons-material/AlarmOutlined';
import Call from '@mui/icons-material/CallOutlined';
import Email from '@mui/icons-material/EmailOutlined';
import { borvik } from '@renderer/bridge';
import type { ContactButton } from '@renderer/foundation/page/screens';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { WhatsAppIcon } from '@renderer/messaging/whatsapp-icon';
import { SetPaymentReminderDialog } from '@renderer/payment-reminders/set-payment-reminder-dialog';
import type { Party } from '@shared/ipc/operations/parties';
import { mailtoUri, telUri } from '@shared/messaging-links';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { canRemindParty } from '../balance';
import { useWhatsAppReminder } from './use-whatsapp-reminder';

/** The ways to reach a party, and to remind one that owes money. */
export function useContactButtons(
  party: Party,
  mayRemind: boolean,
  onPhoneSaved: () => void,
): { buttons: ContactButton[]; dialogs: ReactNode } {
  const { t } = useTranslation('parties');
  const { run } = useAction();
  const { canCall } = useUrpSession();
  const reminder = useWhatsAppReminder(party, onPhoneSaved);
  // Whether the reminder dialog is open; the dialog is given the party while this is true and null
  // otherwise.
  const [settingDate, setSettingDate] = useState(false);

  // The id is also the translation key of the label, so a new button needs a text of the same name
  // under detail.actions.
  const button = (id: string, icon: ReactNode, onClick: () => void): ContactButton => ({
    id,
    label: t(`detail.actions.${id}`),
    icon,
    onClick,
  });
  // Returns a click handler and opens nothing yet. The request carries the kind and the plain
  // value, not the link that the checks below build; a refused reply is reported under the
  // contactFailed text.
  const opener = (kind: 'tel' | 'mailto', value: string) => () =>
    run(t('detail.contactFailed'), async () => void accepted(await borvik.db.PARTY_CONTACT_OPEN({ kind, value })));

  const { phoneNumber, email } = party;
  const buttons: ContactButton[] = [];
  // The link is built here only as a test: a number that gives none gets no button, and the same
  // goes for the email.
  if (phoneNumber && telUri(phoneNumber)) buttons.push(button('call', <Call />, opener('tel', phoneNumber)));
  if (email && mailtoUri(email)) buttons.push(button('email', <Email />, opener('mailto', email)));
  // This condition governs both reminders. The WhatsApp one also needs its own right and is
  // disabled while one is in progress; setting a date needs nothing more.
  if (canRemindParty(party.amount, mayRemind)) {
    if (canCall('MESSAGING_SHARE_WHATSAPP'))
      buttons.push({ ...button('whatsAppReminder', <WhatsAppIcon />, reminder.start), disabled: reminder.busy });
    buttons.push(button('setReminder', <Alarm />, () => setSettingDate(true)));
  }

  const dialogs = (
    <>
      {reminder.dialogs}
      <SetPaymentReminderDialog party={settingDate ? party : null} onClose={() => setSettingDate(false)} />
    </>
  );
  return { buttons, dialogs };
}
