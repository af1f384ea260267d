import Alert from '@mui/material/Alert';
import TextField from '@mui/material/TextField';
import { atMost } from '@renderer/foundation/forms/at-most';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useForm } from '@renderer/foundation/forms/use-form';
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';

const GROUP_NAME_MAX = 200;

interface GroupNameFormProps {
  /** What the field is called. */
  label: string;
  initialName?: string;
  /** What the user reads when the group cannot be saved and the core gives no reason. */
  failed: string;
  /** Offers to save one group after another. */
  severalInTurn?: boolean;
  /** Called with the trimmed name; what it raises is told in the dialog. */
  onSave: (name: string, how: { andNew: boolean }) => Promise<void>;
  onClose: () => void;
}

/** Names a new or an existing party group. */
export function GroupNameDialog({ open, title, ...form }: GroupNameFormProps & { open: boolean; title: string }) {
  return (
    <Modal open={open} onClose={form.onClose} title={title} size="form-s" rawContent>
      <GroupNameForm {...form} />
    </Modal>
  );
}

function GroupNameForm({ label, initialName = '', failed, severalInTurn, onSave, onClose }: GroupNameFormProps) {
  const { t } = useTranslation('parties');
  const form = useForm({
    initial: { name: initialName },
    validate: ({ name }) => (name.trim() ? null : t('groups.nameEmpty')),
  });
  const field = useRef<HTMLInputElement>(null);

  const save = (andNew: boolean) => {
    // The buttons are off while it saves, and a correction or the next name is typed here.
    field.current?.focus();
    return form.save(failed, async ({ name }) => {
      await onSave(name.trim(), { andNew });
      if (andNew) form.reset({ name: '' });
      else onClose();
    });
  };

  return (
    <DialogBody
      cancelLabel={t('groups.cancel')}
      secondaryAction={
        severalInTurn
          ? { label: t('groups.saveNew'), onClick: () => save(true), disabled: form.saving, shortcut: 'CTRL_N' }
          : undefined
      }
      primaryAction={{
        label: t(form.saving ? 'groups.saving' : 'groups.save'),
        onClick: () => save(false),
        loading: form.saving,
        shortcut: 'CTRL_S',
      }}
    >
      <DialogFormBody>
        {form.message && (
          <Alert severity="error" onClose={form.clearMessage}>
            {form.message}
          </Alert>
        )}
        <TextField autoFocus inputRef={field} label={label} {...form.field('name')} {...atMost(GROUP_NAME_MAX)} />
      </DialogFormBody>
    </DialogBody>
  );
}
