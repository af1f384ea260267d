import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import type { RolePermissionLine } from '@shared/ipc/operations/users';
import type { Payload } from '@shared/ipc/schemas';
import { type ResourceName, UrpResourceConstants } from '@shared/permissions/resources';
import { PermissionType, URP_NO_ROW_ALLOWED_ROLE_IDS } from '@shared/permissions/rights';

type Request = Payload<'URP_PERMISSIONS_SAVE'>;
type Rights = Request['permissions'][number];

/** What a role may do with a resource that it has no row for. */
function lineWithoutRow(roleId: number, resourceId: number, resourceName: ResourceName): RolePermissionLine {
  const right = URP_NO_ROW_ALLOWED_ROLE_IDS.has(roleId) ? PermissionType.TotalAllowed : PermissionType.NotAllowed;
  return {
    permissionId: -resourceId,
    permissionRoleId: roleId,
    permissionResourceId: resourceId,
    permissionView: right,
    permissionAdd: right,
    permissionModify: right,
    permissionDelete: right,
    permissionShare: right,
    resourceName,
    hasRow: false,
  };
}

const LINE_COLUMNS = `permission_id AS permissionId, permission_role_id AS permissionRoleId,
  coalesce(permission_resource_id, resource_id) AS permissionResourceId, permission_view AS permissionView,
  permission_add AS permissionAdd, permission_modify AS permissionModify, permission_delete AS permissionDelete,
  permission_share AS permissionShare, resource_name AS resourceName`;

const storedLines = (db: DataSource): RolePermissionLine[] =>
  db
    .all<Omit<RolePermissionLine, 'hasRow'>>(
      `SELECT ${LINE_COLUMNS} FROM urp_permissions LEFT JOIN urp_resources ON resource_id = permission_resource_id
       ORDER BY permission_id`,
    )
    .map((row) => ({ ...row, hasRow: true }));

/** The rights of a role on everything there is. Without a role, the stored rows of all roles. */
export function getUrpPermissionsInfo(db: DataSource, roleId?: number): RolePermissionLine[] {
  if (!roleId) return storedLines(db);
  const rows = db.all<Omit<RolePermissionLine, 'hasRow'> & { permissionId: number | null }>(
    `SELECT ${LINE_COLUMNS} FROM urp_resources
       LEFT JOIN urp_permissions ON permission_resource_id = resource_id AND permission_role_id = ?
       ORDER BY resource_id, permission_id`,
    roleId,
  );
  const lines = new Map<number, RolePermissionLine>();
  for (const row of rows) {
    const { permissionId, permissionResourceId: id, resourceName } = row;
    // Where a resource has several rows, the oldest one shows.
    if (lines.has(id)) continue;
    lines.set(id, permissionId === null ? lineWithoutRow(roleId, id, resourceName) : { ...row, hasRow: true });
  }
  const names = new Set([...lines.values()].map(({ resourceName }) => resourceName));
  for (const { id, name } of UrpResourceConstants.getList()) {
    if (!lines.has(id) && !names.has(name)) lines.set(id, lineWithoutRow(roleId, id, name));
  }
  return [...lines.values()];
}

/** A company file may lack a resource that the program knows. */
function ensureResource(db: DataSource, resourceId: number): void {
  if (db.get('SELECT 1 FROM urp_resources WHERE resource_id = ?', resourceId)) return;
  const resource = UrpResourceConstants.getList().find(({ id }) => id === resourceId);
  if (!resource) throw new Error(`unknown URP resource ${resourceId}`);
  const { name, category } = resource;
  const stored = db.get<{ id: number }>('SELECT resource_id AS id FROM urp_resources WHERE resource_name = ?', name);
  if (stored) throw new Error(`URP resource ${name} is stored as id ${stored.id}, not ${resourceId}`);
  insertRow(db, 'urp_resources', { resource_id: resourceId, resource_name: name, resource_category: category });
}

function saveRights(db: DataSource, roleId: number, { resourceId, view, add, modify, delete: remove, share }: Rights) {
  const rights = {
    permission_view: view,
    permission_add: add,
    permission_modify: modify,
    permission_delete: remove,
    permission_share: share,
  };
  const key = { permission_role_id: roleId, permission_resource_id: resourceId };
  if (updateRow(db, 'urp_permissions', rights, key)) return;
  ensureResource(db, resourceId);
  insertRow(db, 'urp_permissions', { ...key, ...rights });
}

/** Saves all of the rights or none. */
export function saveUrpPermissions(db: DataSource, { roleId, permissions }: Request): void {
  db.transaction(() => {
    const isKnown = db.get(
      'SELECT 1 FROM urp_role WHERE role_id = @roleId UNION SELECT 1 FROM urp_users WHERE user_role_id = @roleId',
      { roleId },
    );
    if (!isKnown) throw new Error(`unknown URP role ${roleId}`);
    for (const rights of permissions) saveRights(db, roleId, rights);
  });
}
