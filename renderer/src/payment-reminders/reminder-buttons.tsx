import Alarm from '@mui/icons-material/AlarmOutlined';
import type { TFunction } from 'i18next';
import { ActionIcon } from '../foundation/action-icon';
import { WhatsAppIcon } from '../messaging/whatsapp-icon';

interface ReminderButtonsProps {
  t: TFunction<'parties'>;
  onSend: () => void;
  onSetReminder: () => void;
}

/** In the row of a party that owes money: reminds the party, or the user. */
export const ReminderButtons = ({ t, onSend, onSetReminder }: ReminderButtonsProps) => (
  <>
    <ActionIcon label={t('reminder.actions.whatsApp')} color="success" icon={<WhatsAppIcon />} onClick={onSend} />
    <ActionIcon label={t('reminder.actions.setReminder')} icon={<Alarm />} onClick={onSetReminder} />
  </>
);
