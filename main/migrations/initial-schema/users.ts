import type { SqliteConnection } from '@main/db/data-source';
import { resources } from '@shared/permissions/resource-list';
import { exec, insertRows } from '../helpers';
import { startingRights } from './permission-rows';
import { activityTable, permissionsTable, resourcesTable, roleTable, usersTable } from './user-tables';

/** Creates the tables of users, roles and permissions with their first rows; a table that exists keeps what it has. */
export function createUserTables(db: SqliteConnection): void {
  exec(db, roleTable);
  insertRows(
    db,
    'urp_role',
    ['role_id', 'role_name'],
    [
      [1, 'Primary Admin'],
      [2, 'Secondary Admin'],
      [3, 'Sales'],
    ],
  );
  exec(db, resourcesTable);
  insertRows(
    db,
    'urp_resources',
    ['resource_id', 'resource_name', 'resource_category'],
    resources.map(({ id, name, category }) => [id, name, category]),
  );
  exec(db, usersTable);
  exec(db, permissionsTable);
  insertRows(
    db,
    'urp_permissions',
    [
      'permission_id',
      'permission_role_id',
      'permission_resource_id',
      'permission_view',
      'permission_add',
      'permission_modify',
      'permission_delete',
      'permission_share',
    ],
    [1, 2, 3].flatMap((role) =>
      startingRights.map(([resource, ...rights], index) => [
        (role - 1) * startingRights.length + index + 1,
        role,
        resource,
        ...rights[role - 1]!,
      ]),
    ),
  );
  exec(db, activityTable);
}
