/*
 * Switches staff logins on and off and manages the users behind them. The session says whether
 * logins are enabled, and that decides between the user list and an invitation to turn them on.
 * Users and roles are loaded together and shared by the list and the dialog. The list only names a
 * user to edit or delete; the dialog or the confirmation then does the work, and both end in
 * showChange, which brings session and list up to date.
 */
import Add from '@mui/icons-material/Add';
import PeopleOutlined from '@mui/icons-material/PeopleOutlined';
import Button from '@mui/material/Button';
import FormControlLabel from '@mui/material/FormControlLabel';
import Stack from '@mui/material/Stack';
import Switch from '@mui/material/Switch';
import Tooltip from '@mui/material/Tooltip';
import { borvik } from '@renderer/bridge';
import { ConfirmModal } from '@renderer/foundation/lists/confirm-modal';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { reloadUtilitySettings } from '@renderer/foundation/settings/load-settings';
import { settingsSaveFailure } from '@renderer/foundation/settings/save-settings';
import type { Role, UserRow } from '@shared/ipc/operations/users';
import { PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { readRoles } from './roles';
import { UserDialog } from './user-dialog';
import { UserList } from './user-list';

async function readStaff(): Promise<{ users: UserRow[]; roles: Role[] }> {
  // Both requests run at the same time, and if one fails the whole load fails, so the list is not
  // shown with users but without their roles.
  const [answer, roles] = await Promise.all([borvik.db.URP_USERS_GET_LIST(), readRoles()]);
  // Deleted users still come in the core's answer with a mark, and are left out here.
  return { users: (accepted(answer).data ?? []).filter((user) => !user.user_is_deleted), roles };
}

export function UserManagement() {
  const { t } = useTranslation('settings');
  const navigate = useNavigate();
  const { urpEnabled, user: me, refresh } = useUrpSession();
  const { value: staff, loading, error, reload } = useLoaded(readStaff, t('users.loadFailed'));
  // Undefined means that no dialog is open, an empty object opens it for a new user, and an object
  // with a user opens it for editing.
  const [edited, setEdited] = useState<{ user?: UserRow }>();
  // The user whose deletion waits for an answer; nothing is deleted until the question is
  // confirmed.
  const [doomed, setDoomed] = useState<UserRow>();
  const { busy, run, runFor } = useAction();

  // The switch shows urpEnabled from the session and not a state of its own. A refused change
  // throws before the refresh, so the switch stays where it was.
  const toggle = (on: boolean) =>
    run(t('users.toggleFailed'), async () => {
      const failure = settingsSaveFailure(await borvik.db.URP_TOGGLE(on), t('users.toggleFailed'));
      if (failure) throw new Error(failure);
      // From now on the core answers only someone who is signed in, and the settings are read after the sign-in.
      await refresh();
      // Switching off is followed by no sign-in that would read the settings, so they are read
      // again here.
      if (!on) await reloadUtilitySettings();
    });

  /** Whoever changes himself gets his new menus at once, and may have lost the right to this list. */
  const showChange = async (userId?: number) => {
    // When user 5 changes himself, the refreshed session decides, since his old role may no longer
    // hold. When he changes user 7, his own session is still right and no refresh is needed.
    const admin = userId === me?.userId ? await refresh() : me;
    if (admin?.roleId === PRIMARY_ADMIN_ROLE_ID) await reload();
  };

  // The question closes before the request starts, so it cannot be confirmed a second time. The
  // action runs under the user's id, and an answer other than the success code is raised as an
  // error.
  const remove = ({ user_id }: UserRow) => {
    setDoomed(undefined);
    return runFor(user_id, t('users.deleteFailed'), async () => {
      const { data } = accepted(await borvik.db.URP_USER_DELETE(user_id));
      if (data !== ErrorCode.ERROR_URP_USER_DEL_SUCCESS) throw new Error(data);
      await showChange(user_id);
    });
  };

  return (
    <Stack id="settings-users" sx={{ gap: 1 }}>
      <Stack direction="row" sx={{ alignItems: 'center', flexWrap: 'wrap', gap: 1 }}>
        <FormControlLabel
          label={<b>{t('users.staffLogins')}</b>}
          checked={urpEnabled}
          onChange={(_event, on) => toggle(on)}
          control={<Switch id="settings-staff-logins" />}
          sx={{ marginInlineStart: 0, marginInlineEnd: 'auto' }}
        />
        <Button size="small" onClick={() => navigate('/settings/users/roles')}>
          {t('users.openRoles')}
        </Button>
        <Tooltip describeChild title={!urpEnabled && t('users.addHint')}>
          <span>
            <Button
              size="small"
              variant="contained"
              startIcon={<Add />}
              disabled={!urpEnabled}
              onClick={() => setEdited({})}
            >
              {t('users.add')}
            </Button>
          </span>
        </Tooltip>
      </Stack>
      {urpEnabled ? (
        <UserList
          {...staff}
          loading={loading}
          error={error}
          onRetry={reload}
          onEdit={(user) => setEdited({ user })}
          onDelete={setDoomed}
        />
      ) : (
        <EmptyState
          icon={<PeopleOutlined />}
          title={t('users.off')}
          description={t('users.offText')}
          action={
            <Button size="small" variant="contained" disabled={busy} onClick={() => toggle(true)}>
              {t('users.turnOn')}
            </Button>
          }
        />
      )}
      {edited && (
        <UserDialog
          user={edited.user}
          roles={staff?.roles ?? []}
          onSaved={() => showChange(edited.user?.user_id)}
          onClose={() => setEdited(undefined)}
        />
      )}
      <ConfirmModal
        destructive
        open={Boolean(doomed)}
        title={t('users.deleteTitle')}
        message={t('users.deleteQuestion')}
        onConfirm={() => doomed && remove(doomed)}
        onCancel={() => setDoomed(undefined)}
      />
    </Stack>
  );
}
