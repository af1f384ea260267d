import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { logger } from '@main/logger';
import { calendarDay, nowDateTime } from '@shared/format/stored-days';
import type { ActivityEntry, ActivityFilters } from '@shared/ipc/operations/users';
import { type ResourceName, UrpResourceConstants } from '@shared/permissions/resources';
import { TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { isURPEnabled } from './permission-check';

const OPERATION_TYPE = {
  ACTION_ADD: 'action_add',
  ACTION_MODIFY: 'action_modify',
  ACTION_DELETE: 'action_delete',
} as const;

/** Both legs of a transfer are logged as the paid one. */
const TXN_TYPE_TO_ACTIVITY_RESOURCE = new Map<number, ResourceName>([
  ...TXN_TYPE_URP_RESOURCE,
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED, 'P2P_PAID'],
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID, 'P2P_PAID'],
]);

export type ActivityOperation = (typeof OPERATION_TYPE)[keyof typeof OPERATION_TYPE];
type AuthEvent = 'login' | 'login_failed' | 'login_locked' | 'logout';

const { ITEM, ITEM_STOCK, PARTY, CASH_IN_HAND, BANK_ACCOUNT, LOAN_ACCOUNTS, IMPORT_ITEMS, IMPORT_PARTIES } =
  UrpResourceConstants;

const ITEM_NAME = 'SELECT item_name AS name FROM kb_items WHERE item_id = ?';
const RECORD_NAMES = new Map<number, string>([
  [ITEM.id, ITEM_NAME],
  [ITEM_STOCK.id, ITEM_NAME],
  [PARTY.id, 'SELECT full_name AS name FROM kb_names WHERE name_id = ?'],
  [CASH_IN_HAND.id, 'SELECT cash_adj_description AS name FROM kb_cash_adjustments WHERE cash_adj_id = ?'],
  [BANK_ACCOUNT.id, 'SELECT paymentType_name AS name FROM kb_paymentTypes WHERE paymentType_id = ?'],
  [LOAN_ACCOUNTS.id, 'SELECT loan_account_name AS name FROM loan_accounts WHERE loan_account_id = ?'],
]);

/** A document goes by its number; one without, by whom or what it is for. */
const DOCUMENT_NAME = `
  SELECT iif(trim(txn_ref_number_char) <> '', ifnull(prefix_value, '') || txn_ref_number_char, full_name) AS name
  FROM kb_transactions LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
    LEFT JOIN kb_names ON name_id = coalesce(txn_category_id, txn_name_id)
  WHERE txn_id = ?`;

/** What a record is called at this moment: the log is read when it may have another name, or be gone. */
const nameOf = (db: DataSource, activityCode: number | null, recordId: number | null): string | null =>
  (activityCode &&
    recordId &&
    db.get<{ name: string | null }>(RECORD_NAMES.get(activityCode) ?? DOCUMENT_NAME, recordId)?.name) ||
  null;

function write(
  db: DataSource,
  actor: number,
  operation: ActivityOperation | `auth_${AuthEvent}`,
  activityCode: number | null,
  recordIds: readonly (number | null)[],
): void {
  const now = new Date();
  for (const recordId of recordIds) {
    insertRow(db, 'urp_activity', {
      activity_actor: actor,
      activity_operation: operation,
      activity_resource: activityCode,
      activity_resource_id: recordId,
      activity_time: nowDateTime(now),
      activity_creation_time: now.getTime(),
      activity_record_name: nameOf(db, activityCode, recordId),
    });
  }
}

/** A row that cannot be written does not fail the change that it records, unless the failure undid that change too. */
function attempt(db: DataSource, log: () => void): void {
  if (!db.isInitialized) return;
  const wasInTransaction = db.db.inTransaction;
  try {
    log();
  } catch (error) {
    if (wasInTransaction && !db.db.inTransaction) throw error;
    logger.error(error);
  }
}

export const ActivityLogHelper = {
  saveOperation: OPERATION_TYPE.ACTION_ADD,
  updateOperation: OPERATION_TYPE.ACTION_MODIFY,
  delOperation: OPERATION_TYPE.ACTION_DELETE,

  // The activity codes of what is no transaction. An adjustment of the stock goes by its item's id; an entry of a bank
  // or loan account is a change of that account.
  Item: ITEM.id,
  Stock: ITEM_STOCK.id,
  Name: PARTY.id,
  Cash: CASH_IN_HAND.id,
  Bank: BANK_ACCOUNT.id,
  Loan: LOAN_ACCOUNTS.id,
  ImportItems: IMPORT_ITEMS.id,
  ImportParties: IMPORT_PARTIES.id,

  /**
   * Logs what the signed-in user did to these records, while user roles are on. The code is the id of the records'
   * permission resource; without one, nothing is logged. Called in the transaction of the change, so that an undone one
   * leaves no entry; for a delete, while the records are still there.
   */
  insert: (
    db: DataSource,
    recordIds: readonly (number | null)[],
    operation: ActivityOperation,
    activityCode: number | undefined,
  ): void =>
    attempt(db, () => {
      const userId = currentUserId();
      const shouldLog = userId && activityCode && isURPEnabled(db);
      if (shouldLog) write(db, userId, operation, activityCode, recordIds);
    }),

  /** The same for a document of any type that has just been written. */
  txnSaved: (db: DataSource, txnId: number, txnType: number, isEdit: boolean): void =>
    ActivityLogHelper.insert(
      db,
      [txnId],
      isEdit ? OPERATION_TYPE.ACTION_MODIFY : OPERATION_TYPE.ACTION_ADD,
      ActivityLogHelper.getActivityCode(txnType),
    ),

  /** Logs sign-ins and sign-outs, including failed attempts. */
  logAuthEvent: (db: DataSource, userId: number, event: AuthEvent): void =>
    attempt(db, () => write(db, userId, `auth_${event}`, null, [0])),

  /** The activity code for a type of transaction; most types have none and are not logged. */
  getActivityCode(txnType: number): number | undefined {
    const resource = TXN_TYPE_TO_ACTIVITY_RESOURCE.get(txnType);
    return resource && UrpResourceConstants[resource].id;
  },
};

/** The newest entries first. */
export function getUrpUsersActivity(db: DataSource, filters: ActivityFilters = {}): ActivityEntry[] {
  const { fromDate, toDate } = filters;
  return db.all<ActivityEntry>(
    `SELECT activity_id AS activityId, activity_resource_id AS resourceId, activity_operation AS operation,
         activity_resource AS activityCode, activity_record_name AS recordName, activity_actor AS userId, activity_time AS activityTime,
         activity_creation_time AS activityCreationTime, user_name AS userName, user_role_id AS userRoleId
       FROM urp_activity LEFT JOIN urp_users ON user_id = activity_actor
       WHERE (@before = 0 OR activity_id < @before)
         AND (@from IS NULL OR activity_time >= @from) AND (@to IS NULL OR activity_time <= @to)
         AND (@userId <= 0 OR activity_actor = @userId)
       ORDER BY activity_creation_time DESC, activity_id DESC LIMIT @limit OFFSET @offset`,
    {
      before: filters.lastActivityId ?? 0,
      from: fromDate ? `${calendarDay(fromDate)} 00:00:00` : null,
      to: toDate ? `${calendarDay(toDate)} 23:59:59` : null,
      userId: filters.userId ?? 0,
      limit: filters.limit || -1,
      offset: (filters.limit && filters.offset) || 0,
    },
  );
}
