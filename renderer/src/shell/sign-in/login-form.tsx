import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { PasscodeField } from '@renderer/foundation/forms/passcode-field';
import type { UrpSession } from '@shared/ipc/operations/users';
import { type FormEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useSignIn } from './use-sign-in';

interface LoginFormProps {
  users: readonly UrpSession[];
  onSignedIn: (user: UrpSession) => void;
}

export function LoginForm({ users, onSignedIn }: LoginFormProps) {
  const { t } = useTranslation('auth');
  const [userId, setUserId] = useState<number | ''>(users.length === 1 ? users[0]!.userId : '');
  const [passcode, setPasscode] = useState('');
  const passcodeField = useRef<HTMLInputElement>(null);
  const { error, setError, running, signIn } = useSignIn(t('signIn.failed'), onSignedIn);

  const submit = async (event: FormEvent) => {
    event.preventDefault();
    if (userId === '' || passcode === '') return setError(t('signIn.incomplete'));
    const refused = await signIn(() => borvik.db.URP_LOGIN(userId, passcode));
    if (!refused) return;
    flushSync(() => setPasscode(''));
    passcodeField.current?.focus();
  };

  return (
    <Stack component="form" onSubmit={submit} noValidate sx={{ gap: 2 }}>
      {error && <Alert severity="error">{error}</Alert>}
      <TextField
        select
        autoFocus={userId === ''}
        label={t('signIn.user')}
        value={userId}
        disabled={running}
        onChange={({ target }) => setUserId(Number(target.value))}
      >
        {users.map(({ userId, userName }) => (
          <MenuItem key={userId} value={userId}>
            {userName}
          </MenuItem>
        ))}
      </TextField>
      <PasscodeField
        label={t('signIn.passcode')}
        value={passcode}
        onChange={setPasscode}
        disabled={running}
        autoFocus={userId !== ''}
        inputRef={passcodeField}
        numeric
      />
      <Button type="submit" variant="contained" disabled={running}>
        {running ? t('signIn.running') : t('signIn.submit')}
      </Button>
    </Stack>
  );
}
