/*
 * Reads the roles from the core, with an absent list counting as empty, and turns them into
 * choices whose values are ids as text.
 */
import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import type { Role } from '@shared/ipc/operations/users';
import type { Choice } from '../rows/choice-row';

export const readRoles = async (): Promise<Role[]> => accepted(await borvik.db.URP_ROLES_GET_LIST()).data ?? [];

export const roleChoices = (roles: readonly Role[]): Choice[] =>
  roles.map(({ roleId, roleName }) => ({ value: String(roleId), label: roleName }));
