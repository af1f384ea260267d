import LinearProgress from '@mui/material/LinearProgress';
import TextField from '@mui/material/TextField';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';

interface TypedConfirmationProps {
  open: boolean;
  title: string;
  /** Has to be typed exactly. */
  word: string;
  label: string;
  busy: boolean;
  onConfirm: () => void;
  onClose: () => void;
  children: ReactNode;
}

/** A question that no stray click or key can answer. It stays until the work has ended. */
export function TypedConfirmation({ open, title, onClose, ...question }: TypedConfirmationProps) {
  return (
    <Modal open={open} title={title} size="form-m" onClose={() => question.busy || onClose()} rawContent>
      <Question {...question} />
    </Modal>
  );
}

function Question({
  word,
  label,
  busy,
  onConfirm,
  children,
}: Omit<TypedConfirmationProps, 'open' | 'title' | 'onClose'>) {
  const { t } = useTranslation('utilities');
  const [typed, setTyped] = useState('');
  return (
    <DialogBody primaryAction={{ label, color: 'error', disabled: typed !== word, loading: busy, onClick: onConfirm }}>
      <DialogFormBody>
        {children}
        <TextField
          autoFocus
          autoComplete="off"
          label={t('closeBook.typeToConfirm', { word })}
          value={typed}
          disabled={busy}
          onChange={({ target }) => setTyped(target.value)}
        />
        {busy && <LinearProgress />}
      </DialogFormBody>
    </DialogBody>
  );
}
