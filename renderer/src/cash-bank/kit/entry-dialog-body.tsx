import { DialogBody } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';

export interface EntryDialogProps {
  open: boolean;
  /** Also called after a save, unless that was "Save & New". */
  onClose: () => void;
  /** Called after every save. */
  onSaved: () => void;
}

interface EntryDialogBodyProps {
  /** A stored entry has no "Save & New". */
  isNew: boolean;
  form: { saving: boolean; round: number };
  saveLabel?: string;
  /** For a user who may only look. */
  readOnly?: boolean;
  onSave: (andNew: boolean) => unknown;
  children: ReactNode;
}

/** The fields and buttons of a dialog that saves one entry. */
export function EntryDialogBody({ isNew, form, saveLabel, readOnly, onSave, children }: EntryDialogBodyProps) {
  const { t } = useTranslation(['common', 'forms']);
  return (
    <DialogBody
      secondaryAction={
        isNew
          ? {
              label: t('forms:shell.split.new'),
              onClick: () => onSave(true),
              disabled: form.saving || readOnly,
              shortcut: 'CTRL_N',
            }
          : undefined
      }
      primaryAction={{
        label: saveLabel ?? t(isNew ? 'actions.save' : 'actions.update'),
        onClick: () => onSave(false),
        loading: form.saving,
        disabled: readOnly,
        shortcut: 'CTRL_S',
      }}
    >
      {/* The fields are drawn anew for the next entry, which puts the focus back in the first. */}
      <DialogFormBody key={form.round}>{children}</DialogFormBody>
    </DialogBody>
  );
}
