import { hashPasscode } from '@main/access/passcodes';
import { clearCurrentLoggedUser, currentUserId, setCurrentLoggedUser } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import type { NewUser, Role, UrpSession, UserRow, UserUpdate } from '@shared/ipc/operations/users';
import { PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';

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
  name: user.userName,
  role: user.userRoleId ?? null,
  contact: user.userPhoneOrEmail || '',
  active: user.userIsActive ?? 1,
  syncEnabled: user.userSyncEnabled || 0,
  syncStarted: user.userSyncStarted || 0,
});

export async function addURPUser(db: DataSource, user: NewUser): Promise<void> {
  db.run(
    `INSERT INTO urp_users (user_name, user_role_id, user_phone_or_emaill, user_is_active, user_sync_enabled,
         user_sync_started, user_passcode)
       VALUES (@name, @role, @contact, @active, @syncEnabled, @syncStarted, @passcode)`,
    { ...rowOf(user), passcode: user.passcode && (await hashPasscode(user.passcode)) },
  );
}

/** Answers what the user is told. Without a passcode the old one stays. */
export async function updateURPUser(db: DataSource, user: UserUpdate): Promise<string> {
  const row = { ...rowOf(user), id: user.userId, passcode: user.passcode ? await hashPasscode(user.passcode) : null };
  const staysAdmin = row.role === PRIMARY_ADMIN_ROLE_ID && row.active === 1;
  const outcome = db.transaction(() => {
    if (!staysAdmin && isLastActivePrimaryAdmin(db, row.id)) return ErrorCode.ERROR_URP_USER_LAST_ADMIN;
    const { changes } = db.run(
      `UPDATE urp_users SET user_name = @name, user_role_id = @role, user_phone_or_emaill = @contact,
           user_is_active = @active, user_sync_enabled = @syncEnabled, user_sync_started = @syncStarted,
           user_passcode = coalesce(@passcode, user_passcode)
         WHERE user_id = @id`,
      row,
    );
    return changes > 0 ? ErrorCode.ERROR_URP_USER_UPDATE_SUCCESS : ErrorCode.ERROR_URP_USER_UPDATE_FAILED;
  });
  followSignedInUser(db);
  return outcome;
}

/** Only marks the user as deleted, because records still refer to the row. */
export function deleteURPUser(db: DataSource, userId: number): string {
  const outcome = db.transaction(() => {
    if (isLastActivePrimaryAdmin(db, userId)) return ErrorCode.ERROR_URP_USER_LAST_ADMIN;
    const { changes } = db.run('UPDATE urp_users SET user_is_deleted = 1 WHERE user_id = ?', userId);
    return changes > 0 ? ErrorCode.ERROR_URP_USER_DEL_SUCCESS : ErrorCode.ERROR_URP_USER_DEL_FAILED;
  });
  followSignedInUser(db);
  return outcome;
}
