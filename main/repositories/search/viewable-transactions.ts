/*
 * Splits the transaction types that the signed-in user may view into those he sees in full and
 * those where he sees only his own entries. While user roles are off both lists are empty, so
 * callers have to look at everyType first.
 */
import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { isActionAllowed, isLimitedViewable, isURPEnabled } from '@main/repositories/users/permission-check';
import { TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';

interface ViewableTransactions {
  /** True while user roles are off. */
  everyType: boolean;
  types: number[];
  /** Of these the user sees only what he entered himself. */
  ownTypes: number[];
  userId?: number;
}

export function viewableTransactions(db: DataSource): ViewableTransactions {
  if (!isURPEnabled(db)) return { everyType: true, types: [], ownTypes: [] };
  const viewable = [...TXN_TYPE_URP_RESOURCE].filter(([, resource]) => isActionAllowed(db, resource, 'view'));
  // Splits the viewable types by one test, so each of them lands in exactly one of the two lists.
  const typesWhere = (isLimited: boolean) =>
    viewable.filter(([, resource]) => isLimitedViewable(db, resource) === isLimited).map(([type]) => type);
  return { everyType: false, types: typesWhere(false), ownTypes: typesWhere(true), userId: currentUserId() };
}
