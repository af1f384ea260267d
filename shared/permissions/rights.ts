export const PermissionType = {
  /** The right does not exist for the resource. */
  NotApplicable: -1,
  NotAllowed: 0,
  TotalAllowed: 1,
  /** A limited view: own records only. */
  Restricted: 2,
} as const;

export type PermissionAction = 'view' | 'add' | 'modify' | 'delete' | 'share';

export const PRIMARY_ADMIN_ROLE_ID = 1;
export const SECONDARY_ADMIN_ROLE_ID = 2;
export const SALESMAN_ROLE_ID = 3;

/** Roles that are allowed an action when no stored row decides. */
export const URP_NO_ROW_ALLOWED_ROLE_IDS: ReadonlySet<number> = new Set([
  PRIMARY_ADMIN_ROLE_ID,
  SECONDARY_ADMIN_ROLE_ID,
]);
