/*
 * Takes a name and a passcode typed twice, creates the first administrator and hands the user from
 * the reply to `onSignedIn`, so that no separate sign-in has to follow. `useForm` holds the
 * values, the message and the saving state, which disables the fields and the button during the
 * request.
 */
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { PasscodeField } from '@renderer/foundation/forms/passcode-field';
import { useForm } from '@renderer/foundation/forms/use-form';
import { accepted } from '@renderer/foundation/requests/failures';
import type { UrpSession } from '@shared/ipc/operations/users';
import type { FormEvent } from 'react';
import { useTranslation } from 'react-i18next';

/** Creates the administrator while the company has nobody who could sign in. */
export function FirstAdminForm({ onSignedIn }: { onSignedIn: (user: UrpSession) => void }) {
  const { t } = useTranslation('auth');
  const form = useForm({
    initial: { name: 'admin', passcode: '', repeated: '' },
    // The repeated entry serves this comparison alone and is not sent to the core: 1234 and 1243
    // give the mismatch message, equal entries give null.
    validate: ({ passcode, repeated }) => (passcode === repeated ? null : t('firstAdmin.mismatch')),
  });
  const { message, saving } = form;

  const submit = (event: FormEvent) => {
    // Without this the browser would submit the form by itself and load the page anew.
    event.preventDefault();
    void form.save(t('firstAdmin.failed'), async ({ name, passcode }) =>
      onSignedIn(accepted(await borvik.db.URP_FIRST_ADMIN_CREATE(name, passcode)).user),
    );
  };

  return (
    <Stack component="form" onSubmit={submit} noValidate sx={{ gap: 2 }}>
      <Alert severity="info">{t('firstAdmin.hint')}</Alert>
      {message && <Alert severity="error">{message}</Alert>}
      <TextField label={t('firstAdmin.name')} {...form.field('name')} disabled={saving} />
      <PasscodeField label={t('firstAdmin.passcode')} {...form.figure('passcode')} disabled={saving} autoFocus />
      <PasscodeField label={t('firstAdmin.repeat')} {...form.figure('repeated')} disabled={saving} />
      <Button type="submit" variant="contained" disabled={saving}>
        {saving ? t('firstAdmin.running') : t('firstAdmin.submit')}
      </Button>
    </Stack>
  );
}
