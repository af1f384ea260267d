import Alert from '@mui/material/Alert';
import Stack from '@mui/material/Stack';
import { ThemeProvider } from '@mui/material/styles';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { GateCard } from '@renderer/foundation/page/gate-card';
import { ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import { mediumFields } from '@renderer/theme/default-sizes';
import { MenuType } from '@shared/ipc/menu-type';
import type { UrpSession } from '@shared/ipc/operations/users';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useMenuNavigation } from '../navigation/menu-navigation';
import { FirstAdminForm } from './first-admin-form';
import { LoginForm } from './login-form';
import { SlowCircle } from './slow-circle';

const MAX_WIDTH = 400;

interface LoginScreenProps {
  onSignedIn: (user: UrpSession) => void;
}

/** Stands in the place of the application frame until a user of the company has signed in. */
export function UrpLoginScreen({ onSignedIn }: LoginScreenProps) {
  const { t } = useTranslation('auth');
  const [users, setUsers] = useState<readonly UrpSession[]>();
  const [failure, setFailure] = useState<string | null>(null);
  // Whoever cannot sign in here must still reach the other companies.
  useMenuNavigation();

  useEffect(() => {
    const fallback = t('signIn.usersFailed');
    borvik.db.URP_LOGIN_USERS_GET().then(
      (reply) => {
        setFailure(ipcFailure(reply, fallback));
        setUsers(('data' in reply && reply.data) || []);
      },
      (error) => {
        setFailure(ipcErrorMessage(error, fallback));
        setUsers([]);
      },
    );
  }, [t]);

  const form = () => {
    if (!users) return <SlowCircle label={t('signIn.loadingUsers')} />;
    if (users.length === 0 && !failure) return <FirstAdminForm onSignedIn={onSignedIn} />;
    return <LoginForm users={users} onSignedIn={onSignedIn} />;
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
