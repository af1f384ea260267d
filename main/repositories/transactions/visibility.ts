import type { DataSource } from '@main/db/data-source';
import { TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';
import { reportCreatedBy, visibleCreator } from '../users/own-records';
import { isActionAllowed, isURPEnabled } from '../users/permission-check';

/** A type without a right of its own is shown only where users are not told apart. */
export function mayViewType(db: DataSource, txnType: number): boolean {
  const resource = TXN_TYPE_URP_RESOURCE.get(txnType);
  return resource ? isActionAllowed(db, resource, 'view') : !isURPEnabled(db);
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
