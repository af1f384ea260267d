import type { ResourceName } from '../../permissions/resources';
import type { DataReply } from '../answers';
import type { Payload } from '../schemas';

/** The signed-in user. */
export interface UrpSession {
  userId: number;
  roleId: number | null;
  userName: string;
}

/** One user for the lists of user management, under the names of its columns. */
export interface UserRow {
  user_id: number;
  user_name: string;
  user_role_id: number | null;
  user_phone_or_emaill: string | null;
  user_is_active: number;
  user_is_deleted: number;
  user_sync_enabled: number;
  user_sync_started: number;
  /** 1 when the user has a passcode and so can sign in. */
  has_passcode: 0 | 1;
}

interface UserExtras {
  userPhoneOrEmail?: string | null;
  userSyncEnabled?: number | null;
  userSyncStarted?: number | null;
}
export type NewUser = Payload<'URP_USER_SAVE'> & UserExtras;
export type UserUpdate = Payload<'URP_USER_UPDATE'> & UserExtras;

export interface Role {
  roleId: number;
  roleName: string;
}

/** The rights of a role on one resource, as values of `PermissionType`. */
export interface RolePermissionLine {
  permissionId: number;
  permissionRoleId: number;
  permissionResourceId: number;
  permissionView: number;
  permissionAdd: number;
  permissionModify: number;
  permissionDelete: number;
  permissionShare: number;
  resourceName: ResourceName;
  /** False where no row is stored, and the line shows what goes without one. */
  hasRow: boolean;
}

export type ActivityFilters = Payload<'URP_ACTIVITY_LOG_GET'> & {
  userId?: number;
  /** Only what came before this entry. */
  lastActivityId?: number;
  limit?: number;
  offset?: number;
};

export interface ActivityEntry {
  activityId: number;
  resourceId: number | null;
  operation: string;
  activityCode: number | null;
  /** What the record was called at that time: its name, or the number of a document. */
  recordName: string | null;
  userId: number;
  activityTime: string;
  activityCreationTime: number;
  userName: string | null;
  userRoleId: number | null;
}

export type SignInReply = { success: true; user: UrpSession } | { success: false; message: string };

export interface UserOperations {
  URP_USERS_GET_LIST(): DataReply<UserRow[]>;
  URP_ROLES_GET_LIST(): DataReply<Role[]>;
  /** Answers 1, or 0 when the user was not added. */
  URP_USER_SAVE(user: NewUser): DataReply<0 | 1>;
  URP_USER_UPDATE(user: UserUpdate): DataReply<string>;
  URP_USER_DELETE(userId: number): DataReply<string>;
  URP_PERMISSIONS_GET(roleId: number): DataReply<RolePermissionLine[]>;
  URP_PERMISSIONS_SAVE(request: Payload<'URP_PERMISSIONS_SAVE'>): DataReply<string>;
  URP_ACTIVITY_LOG_GET(filters?: ActivityFilters): DataReply<ActivityEntry[]>;
  URP_IS_ENABLED(): DataReply<boolean>;
  URP_TOGGLE(on: boolean): DataReply<string>;
  URP_LOGIN(userId: number, passcode: string): SignInReply;
  /** Whether the signed-in user may make each of these requests. */
  URP_CAN_CALL(names: string[]): { data: Record<string, boolean> };
  /** The answers are named by resource and action, joined by a colon. */
  URP_CAN_ACCESS(rights: Payload<'URP_CAN_ACCESS'>): { data: Record<string, boolean> };
  URP_FIRST_ADMIN_CREATE(userName: string, passcode: string): SignInReply;
  URP_LOGIN_USERS_GET(): DataReply<UrpSession[]>;
  URP_REPORT_USERS_GET(): DataReply<UrpSession[]>;
  URP_LOGOUT(): { success: true };
  URP_CURRENT_SESSION(): { data: UrpSession | null };
}
