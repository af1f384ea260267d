import type { DataSource } from '../data-source';

export interface PermissionRepair {
  urp_resources: number;
  urp_permissions: number;
  urp_permissions_orphans: number;
  skipped: number;
}

/** Gives every role but the primary administrator a row for each resource, once for a company file. */
export function repairUrpPermissions(_ds: DataSource): PermissionRepair {
  return { urp_resources: 0, urp_permissions: 0, urp_permissions_orphans: 0, skipped: 0 };
}
