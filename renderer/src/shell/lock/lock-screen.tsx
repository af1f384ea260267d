import LockOutlined from '@mui/icons-material/LockOutlined';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { ThemeProvider } from '@mui/material/styles';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { PasscodeField } from '@renderer/foundation/forms/passcode-field';
import { GateCard } from '@renderer/foundation/page/gate-card';
import { ipcFailure } from '@renderer/foundation/requests/failures';
import { mediumFields } from '@renderer/theme/default-sizes';
import { type FormEvent, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { abovePage } from '../chrome/above-page';

const MAX_WIDTH = 380;
const PASSCODE_LENGTH = 64;

/** Takes the passcode that unlocks the application; everything else of the page is out of reach meanwhile. */
export function LockScreen({ onUnlocked }: { onUnlocked: () => Promise<void> }) {
  const { t } = useTranslation('auth');
  const [passcode, setPasscode] = useState('');
  const [error, setError] = useState('');
  const [running, setRunning] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  useInertPage(field);

  const unlock = async (event: FormEvent) => {
    event.preventDefault();
    setRunning(true);
    setError('');
    try {
      const reply = await borvik.db.APP_LOCK_VERIFY(passcode);
      const failure = ipcFailure(reply, t('appLock.failed'));
      setPasscode('');
      if (!failure) await onUnlocked();
      else if ('retryAfterMs' in reply && reply.retryAfterMs)
        setError(`${failure} (${Math.ceil(reply.retryAfterMs / 1000)}s)`);
      else setError(failure);
    } catch {
      setError(t('appLock.failedRetry'));
    }
    setRunning(false);
  };

  return createPortal(
    <GateCard fixed maxWidth={MAX_WIDTH} rootProps={{ component: 'form', onSubmit: unlock }}>
      <ThemeProvider theme={mediumFields}>
        <Stack sx={{ alignItems: 'center', gap: 2 }}>
          <LockOutlined color="primary" fontSize="large" />
          <Typography component="h1" variant="detailTitle">
            {t('appLock.title')}
          </Typography>
          <Typography variant="secondary">{t('appLock.hint')}</Typography>
          {error && (
            <Alert severity="error" sx={{ width: '100%' }}>
              {error}
            </Alert>
          )}
          <PasscodeField
            label={t('appLock.passcode')}
            value={passcode}
            onChange={setPasscode}
            maxLength={PASSCODE_LENGTH}
            inputRef={field}
          />
          <Button type="submit" variant="contained" fullWidth disabled={running || passcode === ''}>
            {t('appLock.unlock')}
          </Button>
        </Stack>
      </ThemeProvider>
    </GateCard>,
    abovePage,
  );
}

/** Makes the whole page inert, open dialogs included, and restores it afterwards. */
function useInertPage(field: RefObject<HTMLInputElement | null>) {
  const [focused] = useState(() => document.activeElement);
  useLayoutEffect(() => {
    document.body.inert = true;
    // Only after the page is inert, or an open dialog would take the focus back.
    field.current?.focus();
    return () => {
      document.body.inert = false;
      if (focused instanceof HTMLElement) focused.focus();
    };
  }, [field, focused]);
}
