import Typography from '@mui/material/Typography';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { PhoneField } from '@renderer/foundation/forms/phone-field';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { type NamedParty, partyNameOf } from '@renderer/foundation/parties/party-name';
import { useLast } from '@renderer/foundation/state/use-last';
import { SHORTEST_PHONE } from '@shared/parties/contact-texts';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

interface PhoneFormProps {
  /** Whether the number stays with the party or serves for one message. */
  canSave: boolean;
  busy: boolean;
  onCancel: () => void;
  onSubmit: (phone: string) => void;
}

/** Asks for the number of a party that has none, when a message is to be sent. */
export function AddPartyPhoneDialog({ party, ...form }: PhoneFormProps & { party: NamedParty | null }) {
  const { t } = useTranslation('parties');
  const shown = useLast(party);
  return (
    <Modal
      open={party !== null}
      onClose={form.onCancel}
      title={t('detail.reminder.noPhoneTitle')}
      size="form-s"
      rawContent
    >
      <PhoneForm name={shown ? partyNameOf(shown) : ''} {...form} />
    </Modal>
  );
}

function PhoneForm({ name, canSave, busy, onSubmit }: PhoneFormProps & { name: string }) {
  const { t } = useTranslation('parties');
  const [typed, setTyped] = useState('');
  const phone = typed.trim();
  useUnsavedChanges(typed !== '');
  return (
    <DialogBody
      primaryAction={{
        label: t(canSave ? 'detail.reminder.saveAndSend' : 'detail.reminder.sendOnly'),
        color: 'success',
        onClick: () => onSubmit(phone),
        disabled: phone.length < SHORTEST_PHONE,
        disabledReason: t('common:errors.invalidPhone'),
        loading: busy,
      }}
    >
      <DialogFormBody>
        <Typography>{t('detail.reminder.noPhoneText', { name })}</Typography>
        <PhoneField autoFocus label={t('detail.reminder.phone')} value={typed} onChange={setTyped} />
      </DialogFormBody>
    </DialogBody>
  );
}
