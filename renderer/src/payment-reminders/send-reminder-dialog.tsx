import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { getSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { useLast } from '@renderer/foundation/state/use-last';
import { shareOnWhatsApp, whatsAppRecipient } from '@renderer/messaging/share-on-whatsapp';
import { WhatsAppIcon } from '@renderer/messaging/whatsapp-icon';
import type { PaymentReminderParty } from '@shared/payment-reminders/reminder-days';
import { useTranslation } from 'react-i18next';
import { reminderMessageFor } from './reminder-message';

/** Whom to remind, at which number. */
export interface ReminderRecipient {
  party: PaymentReminderParty;
  phone: string;
}

interface SendReminderDialogProps {
  /** None closes the dialog. */
  recipient: ReminderRecipient | null;
  onClose: () => void;
}

/** Shows the company's reminder, filled in for the party, and hands it to the messenger. */
export function SendReminderDialog({ recipient, onClose }: SendReminderDialogProps) {
  const { t } = useTranslation('parties');
  const shown = useLast(recipient);
  return (
    <Modal open={recipient !== null} onClose={onClose} title={t('reminder.send.title')} size="form-m" rawContent>
      {shown && <MessageForm recipient={shown} onClose={onClose} />}
    </Modal>
  );
}

function MessageForm({ recipient: { party, phone }, onClose }: { recipient: ReminderRecipient; onClose: () => void }) {
  const { t } = useTranslation('parties');
  const form = useForm({
    initial: () => ({ message: reminderMessageFor(getSettingsSnapshot(), party) }),
    onFailure: showToast.error,
  });
  const mayShare = useUrpSession().canCall('MESSAGING_SHARE_WHATSAPP');
  const name = party.fullName;

  const send = () =>
    form.save(t('reminder.send.failed'), async ({ message }) => {
      await shareOnWhatsApp(phone, message);
      showToast.success(t('detail.reminder.sent', { name }));
      onClose();
    });

  return (
    <DialogBody
      primaryAction={{
        label: t('reminder.sendWhatsApp'),
        icon: <WhatsAppIcon />,
        color: 'success',
        onClick: send,
        disabled: !mayShare || form.values.message.trim() === '',
        disabledReason: t(mayShare ? 'reminder.send.empty' : 'reminder.send.noRight'),
        loading: form.saving,
      }}
    >
      <DialogFormBody>
        <Typography>{t('reminder.send.recipient', { name, phone: whatsAppRecipient(phone) })}</Typography>
        <TextField autoFocus multiline minRows={5} label={t('reminder.message')} {...form.field('message')} />
      </DialogFormBody>
    </DialogBody>
  );
}
