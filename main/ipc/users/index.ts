import {
  clearCurrentLoggedUser,
  currentUserId,
  getCurrentLoggedUser,
  setCurrentLoggedUser,
} from '@main/access/signed-in-user';
import { type DataSource, getDataSource, getRequiredDataSource } from '@main/db/data-source';
import { runWithSettingsOrigin } from '@main/repositories/settings/setting-changes';
import { updateSetting } from '@main/repositories/settings/settings-store';
import { ActivityLogHelper, getUrpUsersActivity } from '@main/repositories/users/activity-log';
import { isActionAllowed, isURPEnabled } from '@main/repositories/users/permission-check';
import { getUrpPermissionsInfo, saveUrpPermissions } from '@main/repositories/users/role-permissions';
import { createFirstAdmin, getLoginUsers, loginWithPasscode } from '@main/repositories/users/sign-in';
import {
  addURPUser,
  deleteURPUser,
  getReportFilterUsers,
  getURPRoles,
  getURPUsers,
  updateURPUser,
} from '@main/repositories/users/users';
import { requestOrigin } from '@main/support/request-origin';
import type { DataReply } from '@shared/ipc/answers';
import type { SignInReply } from '@shared/ipc/operations/users';
import type { Payload } from '@shared/ipc/schemas';
import type { ResourceName } from '@shared/permissions/resources';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { defineArea } from '../area';
import { evaluateChannelAccess, liveContext } from '../guard/access-decision';
import { dataReply, orAnswer } from '../result';

const area = defineArea({
  URP_USERS_GET_LIST: () => dataReply(() => getURPUsers(getRequiredDataSource())),
  URP_ROLES_GET_LIST: () => dataReply(() => getURPRoles(getRequiredDataSource())),
  URP_USER_SAVE: (user) => dataOr<0 | 1>(0, (db) => addURPUser(db, user).then(() => 1), 'Insertion error: '),
  URP_USER_UPDATE: (user) =>
    dataOr<string>(
      ErrorCode.ERROR_URP_USER_UPDATE_FAILED,
      (db) => updateURPUser(db, user),
      'update urp user failed with error :',
    ),
  URP_USER_DELETE: (userId) =>
    dataOr<string>(
      ErrorCode.ERROR_URP_USER_DEL_FAILED,
      (db) => deleteURPUser(db, userId),
      'delete urp user failed with error :',
    ),
  URP_PERMISSIONS_GET: (roleId) => dataOr([], (db) => getUrpPermissionsInfo(db, roleId)),
  URP_PERMISSIONS_SAVE: savePermissions,
  URP_ACTIVITY_LOG_GET: (filters) => dataOr([], (db) => getUrpUsersActivity(db, filters)),
  URP_IS_ENABLED: () => dataReply(() => isURPEnabled(getDataSource())),
  // The window must not read its settings again of its own accord: nobody is signed in yet who may.
  URP_TOGGLE: (on) =>
    runWithSettingsOrigin(requestOrigin(), () =>
      dataReply(() => updateSetting(getRequiredDataSource(), { key: Queries.SETTING_URP_ENABLED, value: on })),
    ),
  URP_LOGIN: (userId, passcode) => signIn(() => loginWithPasscode(getRequiredDataSource(), userId, passcode)),
  URP_CAN_CALL: canCall,
  URP_CAN_ACCESS: canAccess,
  URP_FIRST_ADMIN_CREATE: (userName, passcode) =>
    signIn(() => createFirstAdmin(getRequiredDataSource(), userName, passcode)),
  URP_LOGIN_USERS_GET: () => dataReply(() => getLoginUsers(getRequiredDataSource())),
  URP_REPORT_USERS_GET: () => dataReply(() => getReportFilterUsers(getRequiredDataSource())),
  URP_LOGOUT: signOut,
  URP_CURRENT_SESSION: () => ({ data: getCurrentLoggedUser() ?? null }),
});

export const IMPLEMENTED_URP_CHANNELS = area.channels;
export const registerUrpIpcHandlers = area.register;

/** For the requests whose failure is a value of its own in `data`. A refusal answers its words as `error`. */
const dataOr = <Data>(failed: NoInfer<Data>, work: (db: DataSource) => Data | Promise<Data>, logAs?: string) =>
  orAnswer<DataReply<Data>, DataReply<Data>>(
    async () => ({ data: await work(getRequiredDataSource()) }),
    (message, refusal) => (refusal ? { error: message } : { data: failed }),
    logAs,
  );

function savePermissions(request: Payload<'URP_PERMISSIONS_SAVE'>): Promise<DataReply<string>> {
  return orAnswer(
    () => {
      saveUrpPermissions(getRequiredDataSource(), request);
      return { data: ErrorCode.SUCCESS };
    },
    () => ({ error: ErrorCode.FAILED }),
    'Error saving URP permissions: ',
  );
}

async function signIn(check: () => Promise<SignInReply>): Promise<SignInReply> {
  const reply = await orAnswer(check, (message) => ({ success: false, message }));
  if (reply.success) setCurrentLoggedUser(reply.user);
  return reply;
}

function signOut(): { success: true } {
  const userId = currentUserId();
  const db = getDataSource();
  if (db && userId !== undefined) ActivityLogHelper.logAuthEvent(db, userId, 'logout');
  clearCurrentLoggedUser();
  return { success: true };
}

function canCall(names: string[]): { data: Record<string, boolean> } {
  const context = liveContext();
  const answers = names.map((name) => [name, evaluateChannelAccess(name, [], context).allowed]);
  return { data: Object.fromEntries(answers) };
}

function canAccess(rights: Payload<'URP_CAN_ACCESS'>): { data: Record<string, boolean> } {
  const answers = rights.map(({ resource, action }) => [
    `${resource}:${action}`,
    isActionAllowed(getDataSource(), resource as ResourceName, action),
  ]);
  return { data: Object.fromEntries(answers) };
}
