import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { atMost } from '@renderer/foundation/forms/at-most';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { useForm } from '@renderer/foundation/forms/use-form';
import {
  PAYMENT_REMINDER_DAYS_MAX,
  PAYMENT_REMINDER_DAYS_MIN,
  PAYMENT_REMINDER_FOOTER_MAX,
  PAYMENT_REMINDER_MESSAGE_920,
  PAYMENT_REMINDER_MESSAGE_MAX,
  paymentReminderFooter,
  paymentReminderMessage,
  paymentReminderMessagePatch,
} from '@renderer/payment-reminders/reminder-message';
import { Queries } from '@shared/settings/keys';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useMayChange } from '../model/page-right';
import { usePageValue, useSettingsModel, useSwitch } from '../model/use-settings';
import { FormDialog } from '../rows/form-dialog';
import { NumberField } from '../rows/number-field';
import { RowButton } from '../rows/row-button';
import { SettingRow } from '../rows/setting-row';

const DAYS_ID = 'settings-reminder-days';
const DEFAULT_DAYS = '3';

export function PartyReminderSettings() {
  const { t } = useTranslation('settings');
  const isOn = useSwitch('payment_reminder_enabled');
  const disabled = !useMayChange(Queries.SETTING_PAYMENT_REMINDER_DAYS) || !isOn;
  const stored = usePageValue(Queries.SETTING_PAYMENT_REMINDER_DAYS);
  const [editing, setEditing] = useState(false);

  return (
    <>
      <SettingRow indent disabled={disabled} htmlFor={DAYS_ID} label={t('reminder.days')} controlWidth="auto">
        <Stack direction="row" sx={{ alignItems: 'center', gap: 1 }}>
          <NumberField
            id={DAYS_ID}
            disabled={disabled}
            setting={Queries.SETTING_PAYMENT_REMINDER_DAYS}
            value={stored || DEFAULT_DAYS}
            filter={NumericFilters.whole(PAYMENT_REMINDER_DAYS_MIN, PAYMENT_REMINDER_DAYS_MAX)}
            sx={{ width: 80 }}
          />
          <Typography variant="secondary">{t('reminder.daysUnit')}</Typography>
        </Stack>
      </SettingRow>
      <RowButton setting={Queries.SETTING_PAYMENT_REMINDER_FOOTER} disabled={!isOn} onClick={() => setEditing(true)}>
        {t('reminder.open')}
      </RowButton>
      {editing && <ReminderMessageDialog onClose={() => setEditing(false)} />}
    </>
  );
}

function ReminderMessageDialog({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation('settings');
  const { get, change } = useSettingsModel();
  const form = useForm({
    initial: () => ({ message: paymentReminderMessage(get().values), footer: paymentReminderFooter(get().values) }),
  });

  function save(): void {
    const { message, footer } = form.values;
    change({ ...paymentReminderMessagePatch(message), [Queries.SETTING_PAYMENT_REMINDER_FOOTER]: footer.trim() });
    onClose();
  }

  return (
    <FormDialog
      size="form-m"
      title={t('reminder.title')}
      form={form}
      onSave={save}
      onClose={onClose}
      secondaryAction={{
        label: t('reminder.reset'),
        onClick: () => form.change({ message: PAYMENT_REMINDER_MESSAGE_920, footer: '' }),
      }}
    >
      <TextField
        {...form.field('message')}
        autoFocus
        multiline
        minRows={3}
        label={t('reminder.message')}
        helperText={t('reminder.messageHelp')}
        {...atMost(PAYMENT_REMINDER_MESSAGE_MAX)}
      />
      <TextField
        {...form.field('footer')}
        multiline
        minRows={3}
        label={t('reminder.footer')}
        helperText={t('reminder.footerHelp')}
        {...atMost(PAYMENT_REMINDER_FOOTER_MAX)}
      />
    </FormDialog>
  );
}
