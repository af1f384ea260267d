import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { PasscodeField } from '@renderer/foundation/forms/passcode-field';
import type { UrpSession } from '@shared/ipc/operations/users';
import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSignIn } from './use-sign-in';

/** Creates the administrator while the company has nobody who could sign in. */
export function FirstAdminForm({ onSignedIn }: { onSignedIn: (user: UrpSession) => void }) {
  const { t } = useTranslation('auth');
  const [name, setName] = useState('admin');
  const [passcode, setPasscode] = useState('');
  const [repeated, setRepeated] = useState('');
  const { error, setError, running, signIn } = useSignIn(t('firstAdmin.failed'), onSignedIn);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (passcode !== repeated) setError(t('firstAdmin.mismatch'));
    else void signIn(() => borvik.db.URP_FIRST_ADMIN_CREATE(name, passcode));
  };

  return (
    <Stack component="form" onSubmit={submit} noValidate sx={{ gap: 2 }}>
      <Alert severity="info">{t('firstAdmin.hint')}</Alert>
      {error && <Alert severity="error">{error}</Alert>}
      <TextField
        label={t('firstAdmin.name')}
        value={name}
        disabled={running}
        onChange={({ target }) => setName(target.value)}
      />
      <PasscodeField
        label={t('firstAdmin.passcode')}
        value={passcode}
        onChange={setPasscode}
        disabled={running}
        autoFocus
      />
      <PasscodeField label={t('firstAdmin.repeat')} value={repeated} onChange={setRepeated} disabled={running} />
      <Button type="submit" variant="contained" disabled={running}>
        {running ? t('firstAdmin.running') : t('firstAdmin.submit')}
      </Button>
    </Stack>
  );
}
