import Alert from '@mui/material/Alert';
import {
  type DialogAction,
  DialogBody,
  Modal,
  type ModalProps,
  useOpenWhileSaving,
} from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';

interface FormBodyProps {
  form: { message: string | null; saving: boolean; dirty: boolean };
  saveLabel?: string;
  saveDisabled?: boolean;
  onSave: () => void;
  onSaveAndNew?: () => void;
  secondaryAction?: DialogAction;
  children: ReactNode;
}

interface FormDialogProps extends FormBodyProps, Pick<ModalProps, 'title' | 'size'> {
  onClose: () => void;
}

/** The dialog of a small form, open for as long as it is drawn. A failed save stands above the fields. */
export function FormDialog({ title, size = 'form-s', onClose, ...body }: FormDialogProps) {
  return (
    <Modal open title={title} size={size} onClose={onClose} rawContent>
      <FormBody {...body} />
    </Modal>
  );
}

function FormBody({ form, saveLabel, saveDisabled, onSave, onSaveAndNew, secondaryAction, children }: FormBodyProps) {
  const { t } = useTranslation('settings');
  // The form was made outside the dialog, and so does not know of it.
  useOpenWhileSaving(form.saving);
  useUnsavedChanges(form.dirty && !form.saving);
  const disabled = form.saving || saveDisabled;
  return (
    <DialogBody
      primaryAction={{ label: saveLabel ?? t('common:actions.save'), onClick: onSave, disabled, shortcut: 'CTRL_S' }}
      secondaryAction={
        onSaveAndNew
          ? { label: t('firm.saveAndNew'), onClick: onSaveAndNew, disabled, shortcut: 'CTRL_N' }
          : secondaryAction
      }
    >
      <DialogFormBody>
        {form.message && <Alert severity="error">{form.message}</Alert>}
        {children}
      </DialogFormBody>
    </DialogBody>
  );
}
