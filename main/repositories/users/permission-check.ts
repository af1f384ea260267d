import { getCurrentLoggedUser } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import type { UrpSession } from '@shared/ipc/operations/users';
import type { ResourceName } from '@shared/permissions/resources';
import { type PermissionAction, PermissionType, URP_NO_ROW_ALLOWED_ROLE_IDS } from '@shared/permissions/rights';
import { Queries } from '@shared/settings/keys';

let lastAnswer = false;

/**
 * Whether user roles are on. Read afresh every time; a failed read raises, because "off" would allow everything. For
 * the same reason a company that is closed for a restore or restart keeps its last answer.
 */
export function isURPEnabled(db: DataSource | undefined): boolean {
  if (!db) return false;
  if (!db.isInitialized) return lastAnswer;
  const row = db.getFirst<{ value: string }>(
    'SELECT setting_value AS value FROM kb_settings WHERE setting_key = ?',
    Queries.SETTING_URP_ENABLED,
  );
  lastAnswer = row?.value === '1';
  return lastAnswer;
}

const ACTION_COLUMN: Readonly<Record<PermissionAction, string>> = {
  view: 'permission_view',
  add: 'permission_add',
  modify: 'permission_modify',
  delete: 'permission_delete',
  share: 'permission_share',
};

/** The right as stored; nothing where no row decides or the row cannot be read. */
function storedRight(
  db: DataSource | undefined,
  { roleId }: UrpSession,
  resource: ResourceName,
  action: PermissionAction,
): number | undefined {
  try {
    return db?.get<{ stored: number }>(
      `SELECT ${ACTION_COLUMN[action]} AS stored
       FROM urp_permissions JOIN urp_resources ON resource_id = permission_resource_id
       WHERE permission_role_id = ? AND resource_name = ?`,
      roleId,
      resource,
    )?.stored;
  } catch {
    return undefined;
  }
}

/** When no stored row decides, only administrator roles are allowed. */
const isTrusted = ({ roleId }: UrpSession): boolean => roleId !== null && URP_NO_ROW_ALLOWED_ROLE_IDS.has(roleId);

/** Whether this user has the right: in full or, where that is accepted, limited to his own records. */
function checkPermission(
  db: DataSource | undefined,
  user: UrpSession | undefined,
  resource: ResourceName,
  action: PermissionAction,
  acceptsRestricted: boolean,
): boolean {
  if (!isURPEnabled(db)) return true;
  if (!user) return false;
  const right = storedRight(db, user, resource, action);
  if (right === undefined) return isTrusted(user);
  return right === PermissionType.TotalAllowed || (acceptsRestricted && right === PermissionType.Restricted);
}

/** A limited right is enough to view. */
export const isActionAllowedForSession = (
  db: DataSource | undefined,
  user: UrpSession | undefined,
  resource: ResourceName,
  action: PermissionAction,
): boolean => checkPermission(db, user, resource, action, action === 'view');

/** Whether the signed-in user has the right. */
export const isActionAllowed = (
  db: DataSource | undefined,
  resource: ResourceName,
  action: PermissionAction,
): boolean => isActionAllowedForSession(db, getCurrentLoggedUser(), resource, action);

/** Whether the signed-in user may view only what he entered himself. */
export function isLimitedViewable(db: DataSource | undefined, resource: ResourceName): boolean {
  const user = getCurrentLoggedUser();
  if (!user || !isURPEnabled(db)) return false;
  const right = storedRight(db, user, resource, 'view');
  return right === undefined ? !isTrusted(user) : right === PermissionType.Restricted;
}
