/*
 * Loads the users who can sign in and fills one card by the result: a circle while loading, the
 * form for the first administrator if there are no users, otherwise the sign-in form. Both forms
 * report their user through the same `onSignedIn`.
 */
import Alert from '@mui/material/Alert';
import Stack from '@mui/material/Stack';
import { ThemeProvider } from '@mui/material/styles';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { GateCard } from '@renderer/foundation/page/gate-card';
import { SlowCircle } from '@renderer/foundation/page/slow-circle';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { mediumFields } from '@renderer/theme/default-sizes';
import { MenuType } from '@shared/ipc/menu-type';
import type { UrpSession } from '@shared/ipc/operations/users';
import { useTranslation } from 'react-i18next';
import { Navigate } from 'react-router';
import { FirstAdminForm } from './first-admin-form';
import { LoginForm } from './login-form';

const MAX_WIDTH = 400;

const readUsers = async () => accepted(await borvik.db.URP_LOGIN_USERS_GET()).data ?? [];

interface LoginScreenProps {
  onSignedIn: (user: UrpSession) => void;
}

/** Stands in the place of the application frame until a user of the company has signed in. */
export function UrpLoginScreen({ onSignedIn }: LoginScreenProps) {
  const { t } = useTranslation('auth');
  const { rows: users, loading, error: failure } = useRows(readUsers, t('signIn.usersFailed'));

  // Called as a function, not used as a component: a component defined in here would be a new type
  // on each render, and the form below it would lose what was typed.
  const form = () => {
    if (loading) return <SlowCircle label={t('signIn.loadingUsers')} />;
    // The list may also be empty because loading failed, which must not pass for a company without
    // users. The sign-in form then stands below the alert.
    if (users.length === 0 && !failure) return <FirstAdminForm onSignedIn={onSignedIn} />;
    return (
      <>
        {/* The next user starts at home, not on a page that may be closed to him. */}
        <Navigate to="/" replace />
        <LoginForm users={users} onSignedIn={onSignedIn} />
      </>
    );
  };
  return (
    <GateCard maxWidth={MAX_WIDTH} menu={MenuType.LOGIN_MENU}>
      <ThemeProvider theme={mediumFields}>
        <Stack sx={{ gap: 2 }}>
          <Typography component="h1" variant="detailTitle">
            {t('signIn.title')}
          </Typography>
          <Typography variant="secondary">{t('signIn.hint')}</Typography>
          {failure && <Alert severity="error">{failure}</Alert>}
          {form()}
        </Stack>
      </ThemeProvider>
    </GateCard>
  );
}
