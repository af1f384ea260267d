import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { resourceOfLinks, TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';
import { reportCreatedBy, visibleCreator } from './own-records';
import { isActionAllowed, isURPEnabled } from './permission-check';

/** A type without a right of its own is shown only where users are not told apart. */
export function mayViewType(db: DataSource, txnType: number): boolean {
  const resource = TXN_TYPE_URP_RESOURCE.get(txnType);
  return resource ? isActionAllowed(db, resource, 'view') : !isURPEnabled(db);
}

/** The same for what can be linked, where opening balances and transfers have their rights too. */
export function mayViewLinkable(db: DataSource, txnType: number): boolean {
  const resource = resourceOfLinks(txnType, 'view');
  return !resource || isActionAllowed(db, resource, 'view');
}

/** Whose transactions of a type the signed-in user is shown, or null for everybody's. */
export function shownCreator(db: DataSource, txnType: number): number | null {
  const resource = TXN_TYPE_URP_RESOURCE.get(txnType);
  return reportCreatedBy(null) || (resource ? visibleCreator(db, resource) : null);
}

/** A request by id may name any transaction, whatever right its channel asks for. */
export function mayViewTxn(db: DataSource, txn: { txn_type: number; created_by: number | null }): boolean {
  const creator = shownCreator(db, txn.txn_type);
  return mayViewType(db, txn.txn_type) && (creator === null || creator === txn.created_by);
}

/** The same for a payment history, which opening balances and transfers between parties have as well. */
export function mayViewLinks(db: DataSource, txn: { txn_type: number; created_by: number | null }): boolean {
  const resource = resourceOfLinks(txn.txn_type, 'view');
  if (!resource) return mayViewTxn(db, txn);
  const creator = reportCreatedBy(null) || visibleCreator(db, resource);
  return isActionAllowed(db, resource, 'view') && (creator === null || creator === txn.created_by);
}

interface ViewableTransactions {
  /** True while user roles are off. */
  everyType: boolean;
  types: number[];
  /** Of these the user sees only what he entered himself. */
  ownTypes: number[];
  userId?: number;
}

/** The same limits for a list that mixes all types. */
export function viewableTransactions(db: DataSource): ViewableTransactions {
  if (!isURPEnabled(db)) return { everyType: true, types: [], ownTypes: [] };
  const viewable = [...TXN_TYPE_URP_RESOURCE.keys()].filter((type) => mayViewType(db, type));
  const ownTypes = viewable.filter((type) => shownCreator(db, type) !== null);
  const types = viewable.filter((type) => !ownTypes.includes(type));
  return { everyType: false, types, ownTypes, userId: currentUserId() };
}

/** Whether one of these transactions was entered by somebody else, and the signed-in user is limited to his own. */
export function namesOthersTxn(db: DataSource, txnIds: readonly unknown[]): boolean {
  const userId = currentUserId();
  if (userId === undefined) return false;
  return db
    .all<{ type: number }>(
      `SELECT DISTINCT txn_type AS type FROM kb_transactions
       WHERE txn_id IN (SELECT value FROM json_each(?)) AND created_by IS NOT ?`,
      JSON.stringify(txnIds),
      userId,
    )
    .some(({ type }) => shownCreator(db, type) !== null);
}
