import { Modal } from '@renderer/foundation/forms/dialogs';
import { useTranslation } from 'react-i18next';
import { PartyForm, type PartyFormProps } from './party-form';

interface PartyFormDialogProps extends Omit<PartyFormProps, 'variant' | 'onCancel'> {
  open: boolean;
  onClose: () => void;
}

/** Adds or edits a party over the screen that needs it. Every opening starts afresh. */
export function PartyFormDialog({ open, onClose, onSaved, ...form }: PartyFormDialogProps) {
  const { t } = useTranslation('parties');
  const isNew = form.partyId === undefined;
  return (
    <Modal
      open={open}
      onClose={onClose}
      title={t(isNew ? 'form.createTitle' : 'form.editTitle')}
      size={isNew ? 'form-m' : 'wide'}
      rawContent
    >
      <PartyForm
        {...form}
        variant="dialog"
        onSaved={(party, how) => {
          onSaved(party, how);
          if (!how.andNew) onClose();
        }}
      />
    </Modal>
  );
}
