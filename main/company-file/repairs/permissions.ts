import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { logger } from '@main/logger';
import { type Resource, UrpResourceConstants } from '@shared/permissions/resources';
import { PermissionType, PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { tablePresent } from './presence';

/** The setting that tells that the repair has run on a company file. */
const URP_FAIL_CLOSED_REPAIRED_KEY = 'BORVIK.URPFAILCLOSEDREPAIRED';

/** The last resource that every company file is sure to have. */
const URP_REPAIR_LAST_RESOURCE_ID = 229;

export const urpRepairResources = (): readonly Resource[] =>
  UrpResourceConstants.getList().filter(({ id }) => id <= URP_REPAIR_LAST_RESOURCE_ID);

/** What a role could do while a missing row still allowed: view its own records, and everything else. */
const URP_MISSING_ROW_EQUIVALENT = {
  permission_view: PermissionType.Restricted,
  permission_add: PermissionType.TotalAllowed,
  permission_modify: PermissionType.TotalAllowed,
  permission_delete: PermissionType.TotalAllowed,
  permission_share: PermissionType.TotalAllowed,
};

interface PermissionRepair {
  urp_resources: number;
  urp_permissions: number;
  urp_permissions_orphans: number;
  skipped: number;
}

interface StoredResource {
  id: number;
  name: string;
}

const storedResources = (ds: DataSource): StoredResource[] =>
  ds.all<StoredResource>('select resource_id as id, resource_name as name from urp_resources');

/** Resets rights stored under the id of a resource that the file did not have: they were not meant for it. */
function resetOrphans(ds: DataSource, { id, name }: Resource): number {
  const { changes } = ds.run(
    `update urp_permissions set permission_view = @permission_view, permission_add = @permission_add,
      permission_modify = @permission_modify, permission_delete = @permission_delete, permission_share = @permission_share
    where permission_resource_id = @id`,
    { ...URP_MISSING_ROW_EQUIVALENT, id },
  );
  if (changes > 0) {
    logger.warn(
      `repairUrpPermissions: ${changes} orphan permission row(s) of resource ${id} (${name}) set to the missing-row default`,
    );
  }
  return changes;
}

function addMissingResources(ds: DataSource, counts: PermissionRepair): void {
  const stored = storedResources(ds);
  const ids = new Set(stored.map(({ id }) => id));
  const names = new Set(stored.map(({ name }) => name));
  let highest = Math.max(0, ...ids);
  for (const resource of urpRepairResources()) {
    if (names.has(resource.name)) continue;
    let { id } = resource;
    if (ids.has(id)) {
      id = highest + 1;
      logger.warn(
        `repairUrpPermissions: urp_resources id ${resource.id} holds another name; ${resource.name} added as id ${id}`,
      );
    } else counts.urp_permissions_orphans += resetOrphans(ds, resource);
    highest = Math.max(highest, id);
    const { name, category } = resource;
    insertRow(ds, 'urp_resources', { resource_id: id, resource_name: name, resource_category: category });
    ids.add(id);
    names.add(name);
    counts.urp_resources += 1;
  }
}

/** Gives a role a row for each resource that it has none for; answers how many. */
function grantRoleDefaultPermissions(ds: DataSource, roleId: number): number {
  const idOf = new Map(storedResources(ds).map(({ id, name }) => [name, id]));
  const held = new Set(
    ds
      .all<{ id: number }>(
        'select permission_resource_id as id from urp_permissions where permission_role_id = ?',
        roleId,
      )
      .map(({ id }) => id),
  );
  const missing = urpRepairResources()
    .flatMap(({ name }) => idOf.get(name) ?? [])
    .filter((id) => !held.has(id));
  for (const id of missing) {
    const key = { permission_role_id: roleId, permission_resource_id: id };
    insertRow(ds, 'urp_permissions', { ...key, ...URP_MISSING_ROW_EQUIVALENT });
  }
  return missing.length;
}

/** The roles that exist or that a user has. */
function storedRoles(ds: DataSource): number[] {
  const fromUsers = tablePresent(ds, 'urp_users') ? 'union select user_role_id from urp_users' : '';
  return ds
    .all<{ id: unknown }>(`select role_id as id from urp_role ${fromUsers}`)
    .map(({ id }) => Number(id))
    .filter((id) => Number.isInteger(id) && id > 0)
    .sort((a, b) => a - b);
}

/**
 * Gives every role but the primary administrator a row for each resource, once for a company file: a missing row once
 * allowed what it now refuses.
 */
export function repairUrpPermissions(ds: DataSource): PermissionRepair {
  const counts: PermissionRepair = { urp_resources: 0, urp_permissions: 0, urp_permissions_orphans: 0, skipped: 0 };
  return ds.transaction(() => {
    if (!['urp_resources', 'urp_permissions', 'urp_role', 'kb_settings'].every((table) => tablePresent(ds, table))) {
      return counts;
    }
    const marker = ds.get<{ value: unknown }>(
      'select setting_value as value from kb_settings where setting_key = ?',
      URP_FAIL_CLOSED_REPAIRED_KEY,
    );
    if (String(marker?.value) === '1') return { ...counts, skipped: 1 };

    addMissingResources(ds, counts);
    for (const role of storedRoles(ds)) {
      if (role !== PRIMARY_ADMIN_ROLE_ID) counts.urp_permissions += grantRoleDefaultPermissions(ds, role);
    }
    ds.run('delete from kb_settings where setting_key = ?', URP_FAIL_CLOSED_REPAIRED_KEY);
    insertRow(ds, 'kb_settings', { setting_key: URP_FAIL_CLOSED_REPAIRED_KEY, setting_value: '1' });
    return counts;
  });
}
