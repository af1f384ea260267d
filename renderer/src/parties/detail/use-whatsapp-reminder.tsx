import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { partyNameOf } from '@renderer/foundation/parties/party-name';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { getSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { AddPartyPhoneDialog } from '@renderer/messaging/add-party-phone-dialog';
import { shareOnWhatsApp } from '@renderer/messaging/share-on-whatsapp';
import { reminderMessageFor } from '@renderer/payment-reminders/reminder-message';
import type { Party } from '@shared/ipc/operations/parties';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { DuplicatePhoneDialog, duplicatePhoneQuestion } from '../duplicate-phone';
import { phoneCheckNeeded } from '../phone-numbers';

/** Sends the company's payment reminder to the party, after asking for a number if it has none. */
export function useWhatsAppReminder(
  party: Party,
  onPhoneSaved: () => void,
): { start: () => void; busy: boolean; dialogs: ReactNode } {
  const { t, i18n } = useTranslation('parties');
  const canSave = useUrpSession().canCall('parties:update');
  const sending = useAction();
  const saving = useAction();
  const [askingPhone, setAskingPhone] = useState(false);
  const [duplicate, setDuplicate] = useState<{ phone: string; question: string }>();
  const storedPhone = party.phoneNumber?.trim() ?? '';
  const name = partyNameOf(party);

  const send = (phone: string) => {
    setAskingPhone(false);
    void sending.run(t('reminder.send.failed'), async () => {
      const amount = Math.abs(party.amount ?? 0);
      await shareOnWhatsApp(phone, reminderMessageFor(getSettingsSnapshot(), { amount, fullName: name }));
      showToast.success(t('detail.reminder.sent', { name }));
    });
  };

  const saveAndSend = (phone: string, duplicateAccepted = false) =>
    saving.run(t('detail.reminder.phoneFailed'), async () => {
      const checked = !duplicateAccepted && phoneCheckNeeded('edit', phone, storedPhone);
      const question = checked && (await duplicatePhoneQuestion(phone, party.nameId, t, i18n.language));
      if (question) return setDuplicate({ phone, question });
      accepted(await borvik.parties.update(party.nameId, { phoneNumber: phone }));
      onPhoneSaved();
      send(phone);
    });

  const answer = (saveAnyway: boolean) => {
    setDuplicate(undefined);
    if (saveAnyway && duplicate) void saveAndSend(duplicate.phone, true);
  };

  const busy = sending.busy || saving.busy;
  const dialogs = (
    <>
      <AddPartyPhoneDialog
        party={askingPhone ? party : null}
        canSave={canSave}
        busy={busy}
        onCancel={() => setAskingPhone(false)}
        onSubmit={canSave ? saveAndSend : send}
      />
      <DuplicatePhoneDialog question={duplicate?.question} onAnswer={answer} />
    </>
  );
  return { start: () => (storedPhone ? send(storedPhone) : setAskingPhone(true)), busy, dialogs };
}
