import { hashPasscode } from '@main/access/passcodes';
import { clearCurrentLoggedUser, currentUserId, setCurrentLoggedUser } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import type { NewUser, Role, UrpSession, UserRow, UserUpdate } from '@shared/ipc/operations/users';
import { PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';

/** Primary administrators, then whoever is active, then those without a role, then the rest. */
export const LIST_ORDER = `
  CASE
    WHEN user_role_id = ${PRIMARY_ADMIN_ROLE_ID} THEN 1
    WHEN user_role_id IS NOT NULL AND user_is_active = 1 THEN 2
    WHEN user_role_id IS NULL AND user_sync_started = 1 THEN 3
    WHEN user_role_id IS NULL AND user_sync_started = 0 THEN 4
    ELSE 5
  END, user_role_id, name_key(user_name)`;

/** The users of the management screen; their passcodes stay in the core. */
export const getURPUsers = (db: DataSource): UserRow[] =>
  db.all<UserRow>(
    `SELECT user_id, user_name, user_role_id, user_phone_or_emaill, user_is_active, user_is_deleted,
       user_sync_enabled, user_sync_started, coalesce(user_passcode, '') <> '' AS has_passcode
     FROM urp_users WHERE coalesce(user_is_deleted, 0) <> 1 ORDER BY ${LIST_ORDER}`,
  );

/** All users, including deleted ones, since any of them may have entered records. */
export const getReportFilterUsers = (db: DataSource): UrpSession[] =>
  db.all<UrpSession>(
    `SELECT user_id AS userId, user_name AS userName, user_role_id AS roleId FROM urp_users ORDER BY ${LIST_ORDER}`,
  );

export const getURPRoles = (db: DataSource): Role[] =>
  db.all<Role>('SELECT role_id AS roleId, role_name AS roleName FROM urp_role');

/** A user who may be signed in, as the row stands now. */
export const findActiveUser = (db: DataSource, userId: number): UrpSession | undefined =>
  db.get<UrpSession>(
    `SELECT user_id AS userId, user_name AS userName, user_role_id AS roleId FROM urp_users
     WHERE user_id = ? AND user_is_active = 1 AND coalesce(user_is_deleted, 0) <> 1`,
    userId,
  );

/** One without a passcode cannot sign in, and so takes nobody's place. */
function isLastActivePrimaryAdmin(db: DataSource, userId: number): boolean {
  const admins = db.all<{ id: number; canSignIn: number | null }>(
    `SELECT user_id AS id, user_passcode <> '' AS canSignIn FROM urp_users
     WHERE user_role_id = ${PRIMARY_ADMIN_ROLE_ID} AND user_is_active = 1 AND coalesce(user_is_deleted, 0) = 0`,
  );
  const isOnlyOf = (users: { id: number }[]) => users.length === 1 && users[0]?.id === userId;
  return isOnlyOf(admins) || isOnlyOf(admins.filter(({ canSignIn }) => canSignIn));
}

/** What was changed in the signed-in user's row holds from the next request on. */
export function followSignedInUser(db: DataSource): void {
  const userId = currentUserId();
  if (userId === undefined) return;
  const user = findActiveUser(db, userId);
  if (user) setCurrentLoggedUser(user);
  else clearCurrentLoggedUser();
}

const rowOf = (user: NewUser | UserUpdate) => ({
  user_name: user.userName,
  user_role_id: user.userRoleId ?? null,
  user_phone_or_emaill: user.userPhoneOrEmail || '',
  user_is_active: user.userIsActive ?? 1,
  user_sync_enabled: user.userSyncEnabled || 0,
  user_sync_started: user.userSyncStarted || 0,
});

/** The names are all that the sign-in tells users apart by. */
function checkUserName(db: DataSource, name: string, userId = 0): void {
  const holder = db.get(
    `SELECT 1 FROM urp_users
     WHERE name_key(user_name) = name_key(@name) AND user_id <> @userId AND coalesce(user_is_deleted, 0) <> 1
       AND @name IS NOT (SELECT user_name FROM urp_users WHERE user_id = @userId)`,
    { name, userId },
  );
  if (holder) throw new Refusal('CONFLICT', `There is already a user named ${name}. Please choose another name.`);
}

export async function addURPUser(db: DataSource, user: NewUser): Promise<void> {
  const passcode = user.passcode && (await hashPasscode(user.passcode));
  db.transaction(() => {
    checkUserName(db, user.userName);
    insertRow(db, 'urp_users', { ...rowOf(user), user_passcode: passcode });
  });
}

/** Answers what the user is told. Without a passcode the old one stays. */
export async function updateURPUser(db: DataSource, user: UserUpdate): Promise<string> {
  const { userId } = user;
  const row = { ...rowOf(user), ...(user.passcode && { user_passcode: await hashPasscode(user.passcode) }) };
  const staysAdmin = row.user_role_id === PRIMARY_ADMIN_ROLE_ID && row.user_is_active === 1;
  const outcome = db.transaction(() => {
    checkUserName(db, user.userName, userId);
    if (!staysAdmin && isLastActivePrimaryAdmin(db, userId)) return ErrorCode.ERROR_URP_USER_LAST_ADMIN;
    return updateRow(db, 'urp_users', row, { user_id: userId })
      ? ErrorCode.ERROR_URP_USER_UPDATE_SUCCESS
      : ErrorCode.ERROR_URP_USER_UPDATE_FAILED;
  });
  followSignedInUser(db);
  return outcome;
}

/** Only marks the user as deleted, because records still refer to the row. */
export function deleteURPUser(db: DataSource, userId: number): string {
  const outcome = db.transaction(() => {
    if (isLastActivePrimaryAdmin(db, userId)) return ErrorCode.ERROR_URP_USER_LAST_ADMIN;
    return updateRow(db, 'urp_users', { user_is_deleted: 1 }, { user_id: userId })
      ? ErrorCode.ERROR_URP_USER_DEL_SUCCESS
      : ErrorCode.ERROR_URP_USER_DEL_FAILED;
  });
  followSignedInUser(db);
  return outcome;
}
