import Alarm from '@mui/icons-material/AlarmOutlined';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { WhatsAppIcon } from '@renderer/messaging/whatsapp-icon';
import type { TFunction } from 'i18next';

interface ReminderButtonsProps {
  t: TFunction<'parties'>;
  onSend: () => void;
  onSetReminder: () => void;
}

/** In the row of a party that owes money: reminds the party, or the user. */
export function ReminderButtons({ t, onSend, onSetReminder }: ReminderButtonsProps) {
  const { canCall } = useUrpSession();
  return (
    <>
      {canCall('MESSAGING_SHARE_WHATSAPP') && (
        <ActionIcon label={t('reminder.actions.whatsApp')} color="success" icon={<WhatsAppIcon />} onClick={onSend} />
      )}
      <ActionIcon label={t('reminder.actions.setReminder')} icon={<Alarm />} onClick={onSetReminder} />
    </>
  );
}
