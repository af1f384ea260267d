import { getCurrentLoggedUser } from '@main/access/signed-in-user';
import { getDataSource } from '@main/db/data-source';
import { isActionAllowedForSession, isURPEnabled } from '@main/repositories/users/permission-check';
import type { UrpSession } from '@shared/ipc/operations/users';
import type { ResourceName } from '@shared/permissions/resources';
import { type PermissionAction, PRIMARY_ADMIN_ROLE_ID, SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { IPC_PERMISSION_POLICY } from './access-policy';
import type { ChannelRule, ResourceRule, Right } from './access-rules';
import { TXN_DELETE_CHANNELS } from './operation-sets';
import { fieldOf } from './request-resources';

/** On whose behalf a request is made. */
interface AccessContext {
  isUrpEnabled(): boolean;
  session?: UrpSession;
  isActionAllowed(resource: ResourceName, action: PermissionAction): boolean;
}

export interface AccessDecision {
  allowed: boolean;
  /** For the log. */
  reason?: string;
  /** The right that decided. */
  resource?: string;
  action?: PermissionAction;
  /** For the user. */
  message?: string;
  /** Why the rights could not be read, for the user. */
  fileTrouble?: string;
}

const ALLOWED: AccessDecision = { allowed: true };
const refused = (reason: string): AccessDecision => ({ allowed: false, reason });

/** Everything is read when it is asked for, so a changed right holds from the next request on. */
const contextOf = (session: UrpSession | undefined): AccessContext => ({
  isUrpEnabled: () => isURPEnabled(getDataSource()),
  session,
  isActionAllowed: (resource, action) => isActionAllowedForSession(getDataSource(), session, resource, action),
});

export const liveContext = (): AccessContext => contextOf(getCurrentLoggedUser());

/** Decides later requests for the user who is signed in now, even after that user has signed out. */
export function rightsOfCurrentUser() {
  const context = liveContext();
  return (name: string, args: readonly unknown[]) => evaluateChannelAccess(name, args, context);
}

function ruleOf(name: string): ChannelRule | undefined {
  return Object.hasOwn(IPC_PERMISSION_POLICY, name)
    ? IPC_PERMISSION_POLICY[name as keyof typeof IPC_PERMISSION_POLICY]
    : undefined;
}

/**
 * Whether the request may be made. Raises only when the user roles switch cannot be read. Public requests skip that
 * read, so that the user can still leave a damaged company for another one.
 */
export function evaluateChannelAccess(name: string, args: readonly unknown[], context: AccessContext): AccessDecision {
  const rule = ruleOf(name);
  if (rule?.access === 'public' || !context.isUrpEnabled()) return ALLOWED;
  if (!rule) return refused('unclassified channel (fail closed)');
  if (!context.session) return refused('sign-in required');
  if (rule.access === 'session') return ALLOWED;
  const { roleId } = context.session;
  if (rule.access !== 'resource') return roleId === PRIMARY_ADMIN_ROLE_ID ? ALLOWED : refused('primary admin only');
  if (roleId === SALESMAN_ROLE_ID && TXN_DELETE_CHANNELS.has(name)) {
    return {
      ...refused('a salesman may not delete transactions (v8 URPCache.hasRestrcitedAccess)'),
      message: ErrorCode.ERROR_URP_ACCESS_DELETE_ERROR,
    };
  }
  return decideByRights(rule, args, context);
}

function decideByRights(rule: ResourceRule, args: readonly unknown[], context: AccessContext): AccessDecision {
  const resources = resourcesOf(rule, args);
  if (resources.length === 0) return refused('could not determine the resource for this request (fail closed)');
  const action = actionOf(rule, args);
  const isHeld = ([resource, wanted]: Right) => context.isActionAllowed(resource, wanted);
  const denied = ([resource, wanted]: Right): AccessDecision => ({
    ...refused('permission denied'),
    resource,
    action: wanted,
  });

  const holdsAll = (wanted: PermissionAction) => resources.every((resource) => isHeld([resource, wanted]));
  const used = [action, rule.or ?? action].find(holdsAll);
  if (!used) return denied([resources.find((resource) => !isHeld([resource, action]))!, action]);
  if (rule.also && !isHeld(rule.also)) return denied(rule.also);
  return { allowed: true, resource: resources.join('+'), action: used };
}

function resourcesOf({ resource }: ResourceRule, args: readonly unknown[]): readonly ResourceName[] {
  if (typeof resource === 'string') return [resource];
  try {
    return resource(args);
  } catch {
    return [];
  }
}

function actionOf({ action, idFields = [] }: ResourceRule, [record]: readonly unknown[]): PermissionAction {
  if (action !== 'save') return action;
  const ids = idFields.map((field) => fieldOf(record, field));
  return ids.every((id) => id === undefined || id === null || id === 0 || id === '') ? 'add' : 'modify';
}
