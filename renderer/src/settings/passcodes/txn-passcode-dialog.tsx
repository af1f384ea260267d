import DialogContentText from '@mui/material/DialogContentText';
import Link from '@mui/material/Link';
import { PasscodeField } from '@renderer/foundation/forms/passcode-field';
import { useForm } from '@renderer/foundation/forms/use-form';
import { showToast } from '@renderer/foundation/page/toasts';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { fourChars } from '@renderer/foundation/transactions/passcode';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FormDialog } from '../rows/form-dialog';
import { useHasAppPasscode } from './app-lock-status';
import { EMPTY_PASSCODES, sendTxnPasscode, type TxnPasscodeMode, txnPasscodeFormError } from './txn-passcode-form';

const RESET_MAX_LENGTH = 64;

/** Sets, changes or removes the passcode that guards edits and deletes of transactions. */
export function TxnPasscodeDialog({ mode: firstMode, onClose }: { mode: TxnPasscodeMode; onClose: () => void }) {
  const { t } = useTranslation('settings');
  const [mode, setMode] = useState(firstMode);
  const { urpEnabled, canCall } = useUrpSession();
  const { hasPasscode } = useHasAppPasscode();
  /** The other passcode that proves who clears a forgotten one. */
  const proof = (urpEnabled && 'login') || (hasPasscode && 'application');
  const asksCurrent = mode === 'change' || mode === 'clear';
  const asksNew = mode === 'set' || mode === 'change';

  const form = useForm({
    initial: EMPTY_PASSCODES,
    validate: (typed) => {
      const problem = txnPasscodeFormError(mode, typed, Boolean(proof));
      return problem && t(problem);
    },
  });
  const save = () =>
    form.save(t('common:txnPasscode.codes.TXN_PASSCODE_SAVE_FAILED'), async (typed) => {
      await sendTxnPasscode(mode, typed);
      showToast.success(t(asksNew ? 'page.txnPasscode.saved' : 'page.txnPasscode.removed'));
      onClose();
    });
  const bound = (name: keyof typeof EMPTY_PASSCODES, cut = fourChars) => ({
    value: form.values[name],
    onChange: (text: string) => form.change({ [name]: cut(text) }),
  });

  return (
    <FormDialog
      title={t(`page.txnPasscode.titles.${mode}`)}
      form={form}
      saveLabel={asksNew ? undefined : t(`page.txnPasscode.buttons.${mode}`)}
      onSave={save}
      onClose={onClose}
    >
      {asksCurrent && <PasscodeField {...bound('current')} autoFocus label={t('passcode.current')} />}
      {asksNew && (
        <>
          <PasscodeField {...bound('passcode')} autoFocus={!asksCurrent} label={t('page.txnPasscode.new')} />
          <PasscodeField {...bound('repeated')} label={t('page.txnPasscode.repeat')} />
        </>
      )}
      {asksCurrent && canCall('TXN_PASSCODE_RESET') && (
        <Link
          component="button"
          variant="body2"
          sx={{ alignSelf: 'flex-start' }}
          onClick={() => {
            form.clearMessage();
            setMode('reset');
          }}
        >
          {t('page.txnPasscode.forgot')}
        </Link>
      )}
      {mode === 'reset' && <DialogContentText>{t(`page.txnPasscode.resetTexts.${proof || 'none'}`)}</DialogContentText>}
      {mode === 'reset' && proof && (
        <PasscodeField
          {...bound('loginPasscode', String)}
          autoFocus
          maxLength={RESET_MAX_LENGTH}
          label={t(`page.txnPasscode.resetFields.${proof}`)}
        />
      )}
    </FormDialog>
  );
}
