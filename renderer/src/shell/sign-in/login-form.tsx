/*
 * Lets one of the given users be chosen, sends his id and passcode to the core and hands the user
 * from the reply to `onSignedIn`. `useForm` holds the values, the message and the saving state,
 * and the focus is led to whichever field has to be filled next.
 */
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { PasscodeField } from '@renderer/foundation/forms/passcode-field';
import { useForm } from '@renderer/foundation/forms/use-form';
import { accepted } from '@renderer/foundation/requests/failures';
import type { UrpSession } from '@shared/ipc/operations/users';
import { type FormEvent, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';

interface LoginFormProps {
  users: readonly UrpSession[];
  onSignedIn: (user: UrpSession) => void;
}

export function LoginForm({ users, onSignedIn }: LoginFormProps) {
  const { t } = useTranslation('auth');
  // A lone user is chosen from the start: one user with id 7 gives '7' and the focus begins in the
  // passcode, while two users give an empty choice and the focus begins in the list.
  const form = useForm({
    initial: { userId: users.length === 1 ? String(users[0]!.userId) : '', passcode: '' },
    validate: ({ userId, passcode }) => (userId && passcode ? null : t('signIn.incomplete')),
  });
  const { message, saving } = form;
  const { userId } = form.values;
  const passcodeField = useRef<HTMLInputElement>(null);
  // The field is disabled during an attempt, which takes the focus from it.
  const mayRetry = message !== null && !saving && userId !== '';
  // Since `saving` is part of `mayRetry`, the value falls during an attempt and rises again after
  // a failure, so the focus returns even if the same message comes twice.
  useEffect(() => {
    if (mayRetry) passcodeField.current?.focus();
  }, [mayRetry]);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    void form.save(t('signIn.failed'), async ({ userId, passcode }) => {
      const reply = await borvik.db.URP_LOGIN(Number(userId), passcode);
      // Emptied before `accepted` judges the reply, so that a refused passcode is cleared too. If
      // the request itself rejects, this is not reached and the passcode stays.
      form.change({ passcode: '' });
      onSignedIn(accepted(reply).user);
    });
  };

  return (
    <Stack component="form" onSubmit={submit} noValidate sx={{ gap: 2 }}>
      {message && <Alert severity="error">{message}</Alert>}
      <TextField select autoFocus={userId === ''} label={t('signIn.user')} {...form.field('userId')} disabled={saving}>
        {users.map(({ userId, userName }) => (
          <MenuItem key={userId} value={String(userId)}>
            {userName}
          </MenuItem>
        ))}
      </TextField>
      <PasscodeField
        label={t('signIn.passcode')}
        {...form.figure('passcode')}
        disabled={saving}
        autoFocus={userId !== ''}
        inputRef={passcodeField}
        numeric
      />
      <Button type="submit" variant="contained" disabled={saving}>
        {saving ? t('signIn.running') : t('signIn.submit')}
      </Button>
    </Stack>
  );
}
