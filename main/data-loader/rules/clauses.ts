import { IS_OVERDUE } from '@main/repositories/overdue-sql';
import { IS_ENTERED_OPENING } from '@main/repositories/parties/party-sql';
import { TxnPaymentStatusConstants as Status, TransactionStatus } from '@shared/vocabulary/statuses';
import type { Period, Query } from './query';

/**
 * The conditions that reports share. Each begins with " AND", or is empty where its filter is not set, so that SQLite
 * plans for what is really asked. They hold no value, only the name under which the query is bound.
 */

/** Fits dates that are stored with a time and those without. */
export const buildDateRangeClause = ({ fromDate, toDate }: Period, column = 't.txn_date'): string =>
  (fromDate && ` AND ${column} >= @fromDate`) + (toDate && ` AND ${column} <= @toDate || ' 23:59:59'`);

export const idClause = <Key extends string>(query: Record<NoInfer<Key>, number>, key: Key, column: string): string =>
  query[key] > 0 ? ` AND ${column} = @${key}` : '';

const TXN_COLUMNS = { firmId: 't.txn_firm_id', nameId: 't.txn_name_id', createdBy: 't.created_by' };

/** For `kb_transactions AS t`: within the period, and of the firm, party or user where these are named and set. */
export const txnClause = <Id extends keyof typeof TXN_COLUMNS = never>(
  query: Query<NoInfer<Id>>,
  ...ids: Id[]
): string => buildDateRangeClause(query) + ids.map((id) => idClause<Id>(query, id, TXN_COLUMNS[id])).join('');

export const buildFirmClause = (query: { firmId: number }, column = TXN_COLUMNS.firmId): string =>
  idClause(query, 'firmId', column);

/**
 * For reports that follow the balance of a party: what it owed at first belongs to every firm. What a close of the books
 * brought forward is the bills of one.
 */
export const firmClause = ({ firmId }: { firmId: number }): string =>
  firmId > 0 ? ` AND (t.txn_firm_id = @firmId OR ${IS_ENTERED_OPENING})` : '';

export const partyGroupClause = (query: { partyGroupId: number }): string =>
  idClause(query, 'partyGroupId', 'name_group_id');

/** Leaves completed orders out; a row without a status stays. */
export const NOT_COMPLETED_CLAUSE = ` AND t.txn_status IS NOT ${TransactionStatus.TXN_ORDER_COMPLETE}`;

/** Leaves out a row without a status as well. */
export const HAS_OPEN_STATUS_CLAUSE = ` AND t.txn_status <> ${TransactionStatus.TXN_ORDER_COMPLETE}`;

/** Bind `paymentTypeIds` as JSON. */
export const paymentTypeClause = (paymentTypeIds: readonly number[], column = 't.txn_payment_type_id'): string =>
  paymentTypeIds.length > 0 ? ` AND ${column} IN (SELECT value FROM json_each(@paymentTypeIds))` : '';

/** Bind `paymentStatus` and `today`. */
export function paymentStatusClause(paymentStatus: number, rule: keyof typeof IS_OVERDUE = 'missingIsDue'): string {
  if (paymentStatus > 0) return ' AND t.txn_payment_status = @paymentStatus';
  return paymentStatus === Status.OVERDUE ? ` AND ${IS_OVERDUE[rule]}` : '';
}
