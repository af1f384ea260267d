import Alert from '@mui/material/Alert';
import TextField from '@mui/material/TextField';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { useRef, useState } from 'react';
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
  const [typed, setTyped] = useState(initialName);
  const [error, setError] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  const field = useRef<HTMLInputElement>(null);

  const save = async (andNew: boolean) => {
    const name = typed.trim();
    if (!name) return setError(t('groups.nameEmpty'));
    setError(null);
    setBusy(true);
    try {
      await onSave(name, { andNew });
      if (andNew) setTyped('');
      else onClose();
    } catch (error) {
      setError(ipcErrorMessage(error, failed));
    } finally {
      setBusy(false);
      field.current?.focus();
    }
  };

  return (
    <DialogBody
      onCancel={onClose}
      cancelLabel={t('groups.cancel')}
      secondaryAction={
        severalInTurn
          ? { label: t('groups.saveNew'), onClick: () => save(true), disabled: busy, shortcut: 'CTRL_N' }
          : undefined
      }
      primaryAction={{
        label: t(busy ? 'groups.saving' : 'groups.save'),
        onClick: () => save(false),
        loading: busy,
        shortcut: 'CTRL_S',
      }}
    >
      <DialogFormBody>
        {error && (
          <Alert severity="error" onClose={() => setError(null)}>
            {error}
          </Alert>
        )}
        <TextField
          autoFocus
          inputRef={field}
          label={label}
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
          slotProps={{ htmlInput: { maxLength: GROUP_NAME_MAX } }}
        />
      </DialogFormBody>
    </DialogBody>
  );
}
