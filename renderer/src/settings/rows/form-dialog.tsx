import Alert from '@mui/material/Alert';
import { Modal, type ModalProps } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useTranslation } from 'react-i18next';

interface FormDialogProps extends Pick<ModalProps, 'title' | 'size' | 'children'> {
  form: { message: string | null; saving: boolean };
  saveLabel?: string;
  saveDisabled?: boolean;
  onSave: () => void;
  onSaveAndNew?: () => void;
  onClose: () => void;
}

/** The dialog of a small form, open for as long as it is drawn. A failed save stands above the fields. */
export function FormDialog({
  form,
  saveLabel,
  saveDisabled,
  onSave,
  onSaveAndNew,
  size = 'form-s',
  children,
  onClose,
  ...modal
}: FormDialogProps) {
  const { t } = useTranslation('settings');
  const disabled = form.saving || saveDisabled;
  return (
    <Modal
      {...modal}
      open
      onClose={() => form.saving || onClose()}
      size={size}
      primaryAction={{ label: saveLabel ?? t('common:actions.save'), onClick: onSave, disabled, shortcut: 'CTRL_S' }}
      secondaryAction={
        onSaveAndNew && { label: t('firm.saveAndNew'), onClick: onSaveAndNew, disabled, shortcut: 'CTRL_N' }
      }
    >
      <DialogFormBody>
        {form.message && <Alert severity="error">{form.message}</Alert>}
        {children}
      </DialogFormBody>
    </Modal>
  );
}
