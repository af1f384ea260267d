import { currentUserId, getCurrentLoggedUser } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import type { ResourceName } from '@shared/permissions/resources';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { isLimitedViewable } from './permission-check';

/** The user id to which lists of this resource are limited, or null when all records are visible. */
export const visibleCreator = (db: DataSource, resource: ResourceName): number | null =>
  (isLimitedViewable(db, resource) && currentUserId()) || null;

type Filters = { createdBy?: unknown } | null | undefined;

const askedFor = (filters: Filters): number => Number(filters?.createdBy) || 0;

export const isSalesmanSession = (): boolean => getCurrentLoggedUser()?.roleId === SALESMAN_ROLE_ID;

/** Whose records a report shows, or 0 for everybody's: a salesman sees his own, whatever he asks for. */
export function reportCreatedBy(filters: Filters): number {
  const user = getCurrentLoggedUser();
  return user && isSalesmanSession() ? user.userId : askedFor(filters);
}

/** The same for sales, of which other roles may be limited to their own as well. */
export function saleLimitedCreatedBy(db: DataSource, filters: Filters): number {
  const user = getCurrentLoggedUser();
  return user && isLimitedViewable(db, 'SALE') ? user.userId : askedFor(filters);
}
