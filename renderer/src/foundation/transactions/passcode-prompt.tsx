import TextField from '@mui/material/TextField';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { fourChars, isCompletePasscode, type ProtectedCall, runWithTxnPasscode } from './passcode';

type PasscodeAction = 'save' | 'delete';

interface PasscodeFormProps {
  action: PasscodeAction;
  /** The code of a refusal, or its message. */
  error: string | null;
  onSubmit: (passcode: string) => void;
  onCancel: () => void;
}

/**
 * For a screen that changes or deletes transactions: `withPasscode` runs the request and asks for the passcode if the
 * core wants it; it answers null when the user cancels. The screen draws `dialog` once.
 */
export function useTxnPasscode() {
  const [prompt, setPrompt] = useState({
    open: false,
    action: 'delete' as PasscodeAction,
    error: null as string | null,
  });
  const waiting = useRef<(passcode: string | null) => void>(undefined);
  // A save that asks ends with its screen.
  useEffect(() => () => waiting.current?.(null), []);

  const withPasscode = useCallback(<Reply,>(call: ProtectedCall<Reply>, action: PasscodeAction = 'delete') => {
    const ask = (error: string | null) =>
      new Promise<string | null>((resolve) => {
        waiting.current = resolve;
        setPrompt({ open: true, action, error });
      });
    return runWithTxnPasscode(call, ask);
  }, []);

  const answer = (passcode: string | null) => {
    const run = waiting.current;
    waiting.current = undefined;
    setPrompt((shown) => ({ ...shown, open: false }));
    run?.(passcode);
  };

  return { withPasscode, dialog: <TxnPasscodePrompt {...prompt} onSubmit={answer} onCancel={() => answer(null)} /> };
}

function TxnPasscodePrompt({ open, ...form }: PasscodeFormProps & { open: boolean }) {
  const { t } = useTranslation();
  return (
    <Modal open={open} onClose={form.onCancel} title={t('txnPasscode.title')} size="form-s" rawContent>
      <PasscodeForm {...form} />
    </Modal>
  );
}

function PasscodeForm({ action, error, onSubmit }: PasscodeFormProps) {
  const { t } = useTranslation();
  const [passcode, setPasscode] = useState('');
  return (
    <DialogBody
      primaryAction={{
        label: t(`actions.${action}`),
        color: action === 'delete' ? 'error' : 'primary',
        disabled: !isCompletePasscode(passcode),
        onClick: () => {
          setPasscode('');
          onSubmit(passcode);
        },
      }}
    >
      <DialogFormBody>
        <TextField
          autoFocus
          type="password"
          autoComplete="off"
          label={t('txnPasscode.label')}
          value={passcode}
          onChange={({ target }) => setPasscode(fourChars(target.value))}
          error={error !== null}
          helperText={error?.startsWith('TXN_PASSCODE_') ? t(`txnPasscode.codes.${error}`) : error}
        />
      </DialogFormBody>
    </DialogBody>
  );
}
