/*
 * Keeps the users in urp_users and tells what the signed-in user may do. Adding, updating and the
 * bulk changes log an error and answer with a failure code, while the plain reads let it pass to
 * the caller. The bulk changes share changeUsers, which runs one statement and then calls
 * followSignedInUser. The permission helpers fetch the data source at each call, so they hold none
 * from an earlier one.
 */
import { getDataSource, getRequiredDataSource, type Row } from '@main/db/data-source';
import { logger } from '@main/logger';
import { isActionAllowed, isLimitedViewable, isURPEnabled } from '@main/repositories/users/permission-check';
import { addURPUser, followSignedInUser, getURPRoles, LIST_ORDER, updateURPUser } from '@main/repositories/users/users';
import { errorText } from '@main/support/error-text';
import type { ResourceName } from '@shared/permissions/resources';
import { type PermissionAction, PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import type { Model } from './operations';
import { ErrorCode } from './vocabulary/status-messages';

/** Leaves out those without a role too. */
const IS_STAFF = `user_role_id <> ${PRIMARY_ADMIN_ROLE_ID}`;

/**
 * Success comes first and failure second, since changeUsers takes the pair apart by position.
 */
const UPDATED = [ErrorCode.ERROR_URP_USER_UPDATE_SUCCESS, ErrorCode.ERROR_URP_USER_UPDATE_FAILED] as const;
const DELETED = [ErrorCode.ERROR_URP_USER_DEL_SUCCESS, ErrorCode.ERROR_URP_USER_DEL_FAILED] as const;

type UserModel = Model<
  Record<'getUsername' | 'getPasscode' | 'getContact', string> &
    Record<'getUserId' | 'getRoleId', number> &
    Record<'getActive' | 'getSyncEnabled' | 'getSyncStarted', 0 | 1>
>;

/**
 * A getter that is missing or returns null or undefined gives the default: a new user is active,
 * without a role and not synced. An explicit 0 from getActive is kept, so an inactive user stays
 * inactive.
 */
const fieldsOf = (user: UserModel) => ({
  userName: user.getUsername?.() ?? '',
  passcode: user.getPasscode?.() ?? '',
  userPhoneOrEmail: user.getContact?.() ?? '',
  userRoleId: user.getRoleId?.() ?? null,
  userIsActive: user.getActive?.() ?? 1,
  userSyncEnabled: user.getSyncEnabled?.() ?? 0,
  userSyncStarted: user.getSyncStarted?.() ?? 0,
});

export class URPDataLoader {
  /**
   * Answers with 1 or 0, where updateURPUser answers with a status text.
   */
  async addURPUser(user: UserModel): Promise<0 | 1> {
    try {
      await addURPUser(getRequiredDataSource(), fieldsOf(user));
      return 1;
    } catch (error) {
      logger.error(`Insertion error: ${errorText(error)}`);
      return 0;
    }
  }

  async updateURPUser(user: UserModel): Promise<string> {
    try {
      // The await matters: without it a rejected update would skip the catch below and reach the
      // caller.
      return await updateURPUser(getRequiredDataSource(), { ...fieldsOf(user), userId: user.getUserId?.() ?? 0 });
    } catch (error) {
      logger.error(`update urp user failed with error :${errorText(error)}`);
      return ErrorCode.ERROR_URP_USER_UPDATE_FAILED;
    }
  }

  /**
   * Both sides go through name_key, so names match by their key and not by their exact spelling.
   */
  async getUserByName(name: string): Promise<Row | null> {
    return getRequiredDataSource().get('SELECT * FROM urp_users WHERE name_key(user_name) = name_key(?)', name) ?? null;
  }

  async getURPRoles() {
    return getURPRoles(getRequiredDataSource());
  }

  async getUsers(): Promise<Row[]> {
    return getRequiredDataSource().all(`SELECT * FROM urp_users ORDER BY ${LIST_ORDER}`);
  }

  async getPrimaryAdmin(): Promise<Row[]> {
    return getRequiredDataSource().all('SELECT * FROM urp_users WHERE user_role_id = ?', PRIMARY_ADMIN_ROLE_ID);
  }

  /**
   * Without a role id the permissions of all roles are listed. The left join keeps a permission
   * that has no matching resource, with empty resource columns.
   */
  async getUrpPermissionsInfo(roleId: number | null = null): Promise<Row[]> {
    return getRequiredDataSource().all(
      `SELECT * FROM urp_permissions LEFT JOIN urp_resources ON resource_id = permission_resource_id
       WHERE @roleId IS NULL OR permission_role_id = @roleId ORDER BY permission_id`,
      { roleId },
    );
  }

  /**
   * With syncCheck the flag is 1 and both sync columns drop to 0; otherwise they keep their
   * values. Users deactivated that way no longer match the two methods below, which look for
   * user_sync_enabled = 1.
   */
  async deactivateUrpUsers(syncCheck = false): Promise<string> {
    return changeUsers(
      UPDATED,
      `UPDATE urp_users SET user_is_active = 0, user_sync_enabled = iif(@stopsSync, 0, user_sync_enabled),
         user_sync_started = iif(@stopsSync, 0, user_sync_started) WHERE ${IS_STAFF}`,
      { stopsSync: Number(syncCheck) },
    );
  }

  async deleteURPRoleId(): Promise<string> {
    return changeUsers(UPDATED, `UPDATE urp_users SET user_role_id = NULL WHERE user_sync_enabled = 1 AND ${IS_STAFF}`);
  }

  /**
   * Removes only synced users whose role is already empty, so deleteURPRoleId has to run first for
   * those that still have one.
   */
  async deleteSyncUsersFromURP(): Promise<string> {
    return changeUsers(DELETED, 'DELETE FROM urp_users WHERE user_sync_enabled = 1 AND user_role_id IS NULL');
  }

  async isURPEnabled(): Promise<boolean> {
    return isURPEnabled(getDataSource());
  }
}

export const URPDataLoaderObject = new URPDataLoader();

const can = (action: PermissionAction) => (resource: ResourceName) =>
  isActionAllowed(getDataSource(), resource, action);

/** The rights of the signed-in user. */
export const UrpRoleAccessHelper = {
  ITEM: 'ITEM',
  ITEM_CATEGORY: 'ITEM_CATEGORY',
  ITEM_UNIT: 'ITEM_UNIT',
  PARTY: 'PARTY',
  PARTY_GROUP: 'PARTY_GROUP',
  SALE: 'SALE',
  canView: can('view'),
  canAdd: can('add'),
  canModify: can('modify'),
  canDel: can('delete'),
  canShare: can('share'),
  isLimitedViewable: (resource: ResourceName) => isLimitedViewable(getDataSource(), resource),
} as const;

/**
 * The failure text covers an error in any of the three steps. A statement that matches no user
 * still counts as done.
 */
function changeUsers([done, failed]: readonly [string, string], sql: string, ...values: unknown[]): string {
  try {
    const db = getRequiredDataSource();
    db.run(sql, ...values);
    followSignedInUser(db);
    return done;
  } catch (error) {
    logger.error(`${failed}: ${errorText(error)}`);
    return failed;
  }
}
