/*
 * Holds back its children until the core has told whether user roles are on and who is signed in.
 * One status decides what is drawn: a circle while loading, an alert with a retry after a failure,
 * the sign-in screen if roles are on and nobody is signed in, otherwise the children. These get
 * the session by context, and its `refresh` and `logout` write the same status, so a logout leads
 * back to the sign-in screen.
 */
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { GateCard } from '@renderer/foundation/page/gate-card';
import { SlowCircle } from '@renderer/foundation/page/slow-circle';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import { UrpSessionContext, type UrpSessionState } from '@renderer/foundation/rights/session';
import { MenuType } from '@shared/ipc/menu-type';
import type { UrpSession } from '@shared/ipc/operations/users';
import { type ReactNode, useCallback, useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useCallableOperations } from './callable-operations';
import { UrpLoginScreen } from './login-screen';

type Status =
  | { kind: 'loading' }
  | { kind: 'ready'; urpEnabled: boolean; user: UrpSession | null }
  | { kind: 'error'; message: string };

/** Asks whether the company has user roles, and who is signed in: a sign-in outlives a reload of the window. */
async function readStatus(): Promise<Status> {
  try {
    const enabled = await borvik.db.URP_IS_ENABLED();
    const failure = ipcFailure(enabled);
    if (failure) return { kind: 'error', message: failure };
    const urpEnabled = 'data' in enabled && enabled.data === true;
    if (!urpEnabled) return { kind: 'ready', urpEnabled, user: null };
    const session = await borvik.db.URP_CURRENT_SESSION();
    if (!('data' in session)) return { kind: 'error', message: ipcFailure(session) ?? '' };
    // A null user is a good answer, not an error: with roles on it means that nobody is signed in
    // yet.
    return { kind: 'ready', urpEnabled, user: session.data };
  } catch (error) {
    return { kind: 'error', message: ipcErrorMessage(error) };
  }
}

/** In a company with user roles, shows the screens only after a sign-in. */
export function AuthGate({ children }: { children: ReactNode }) {
  const { t } = useTranslation('auth');
  const [status, setStatus] = useState<Status>({ kind: 'loading' });
  const ready = status.kind === 'ready' ? status : undefined;
  const urpEnabled = ready?.urpEnabled ?? false;
  const user = ready?.user ?? null;
  const canCall = useCallableOperations(user);

  const load = useCallback(async () => {
    setStatus({ kind: 'loading' });
    setStatus(await readStatus());
  }, []);
  useEffect(() => void load(), [load]);

  const session = useMemo<UrpSessionState>(
    () => ({
      urpEnabled,
      user,
      canCall,
      // Does not pass through `loading` as `load` does, since that would unmount the children and
      // lose their state. A failed read still puts the alert in their place, and the caller then
      // gets null, just as when nobody is signed in.
      refresh: async () => {
        const now = await readStatus();
        setStatus(now);
        return now.kind === 'ready' ? now.user : null;
      },
      logout: async () => {
        // A refusal and a rejected request both end up as a message here. The user is dropped only
        // if there is none; otherwise he stays signed in on the screen and sees the toast.
        const failure = await borvik.db.URP_LOGOUT().then((reply) => ipcFailure(reply), ipcErrorMessage);
        if (failure) showToast.error(failure);
        else setStatus({ kind: 'ready', urpEnabled, user: null });
      },
    }),
    [urpEnabled, user, canCall],
  );

  if (status.kind === 'loading') return <SlowCircle label={t('signIn.checking')} fullWindow />;
  if (status.kind === 'error') {
    return (
      // As at the sign-in, its menu leads to the other companies.
      <GateCard menu={MenuType.LOGIN_MENU}>
        <Alert
          severity="error"
          action={
            <Button color="inherit" size="small" onClick={load}>
              {t('common:actions.retry')}
            </Button>
          }
        >
          {t('signIn.statusFailed', { message: status.message })}
        </Alert>
      </GateCard>
    );
  }
  if (urpEnabled && !user) {
    return <UrpLoginScreen onSignedIn={(user) => setStatus({ kind: 'ready', urpEnabled, user })} />;
  }
  return <UrpSessionContext value={session}>{children}</UrpSessionContext>;
}
