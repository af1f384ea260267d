/*
 * Lists, saves and deletes the categories that expenses and other income are booked on. One set of
 * functions serves both, steered by a CategoryKind that carries the name type, the kind of entry
 * and the messages. Since the rows share kb_names with the parties, reads and checks filter by
 * name type, and writes first refuse any other kind. Saving and deleting do their checks, the
 * change and the activity log entry in one transaction, so a refusal leaves nothing half done.
 */
import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { KbNames } from '@main/db/records/party-and-item-records';
import { selectList } from '@main/db/records/record-type';
import { insertRow, updateRow } from '@main/db/rows';
import { asSeen } from '@shared/format/as-seen';
import { nowDateTime } from '@shared/format/stored-days';
import {
  type CategoryOption,
  type CategorySavePayload,
  EXPENSE_TYPE_DIRECT,
  EXPENSE_TYPE_INDIRECT,
  type ExpenseCategoryRow,
  type ExpenseType,
} from '@shared/ipc/operations/expenses';
import { UDFFieldsConstant as Udf } from '@shared/vocabulary/additional-fields';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { NameType } from '@shared/vocabulary/statuses';
import { ENTRY_CATEGORY_SQL, type EntryKind, EXPENSE, entryCreator, INCOME } from '../expenses/kinds';
import { reservedLoanNames } from '../expenses/loan-rows';
import { Refusal } from '../refusal';
import { ActivityLogHelper } from '../users/activity-log';

/** Categories are names, kept in one table with the parties. */
export interface CategoryKind {
  /**
   * The name_type of its rows in kb_names, which tells them from parties and from the other kind.
   */
  nameType: number;
  /**
   * The entries booked on such a category: their transaction type, and whether they are expenses.
   */
  entries: EntryKind;
  label: string;
  nameTaken: string;
  nameEmpty: string;
  /**
   * The refusal when a category to be deleted still has something booked on it.
   */
  inUse: string;
}

export const EXPENSE_CATEGORY: CategoryKind = {
  nameType: NameType.NAME_TYPE_EXPENSE,
  entries: EXPENSE,
  label: 'expense category',
  nameTaken: ErrorCode.ERROR_EXPENSE_NAME_EXISTS,
  nameEmpty: ErrorCode.ERROR_EXPENSE_EMPTY,
  inUse: ErrorCode.ERROR_EXPENSE_DELETE_FAILED,
};

export const INCOME_CATEGORY: CategoryKind = {
  nameType: NameType.NAME_TYPE_INCOME,
  entries: INCOME,
  label: 'income category',
  nameTaken: ErrorCode.ERROR_INCOME_NAME_EXISTS,
  nameEmpty: 'Income category name can not be empty',
  inUse: ErrorCode.ERROR_INCOME_DELETE_FAILED,
};

export const ExpenseIncomeCategoryRepository = {
  getExpenseCategories: (db: DataSource) => getCategories(db, EXPENSE_CATEGORY),
  getIncomeCategories: (db: DataSource) => getCategories(db, INCOME_CATEGORY),
  saveCategory,
  deleteCategory,
};

/** Only expense categories are direct or indirect. */
function expenseTypeOf(kind: CategoryKind, value: unknown): ExpenseType | null {
  const type = String(value).trim();
  // Anything else gives null: a missing value, an unknown text, and whatever an income category
  // holds.
  return kind.entries.isExpense && (type === EXPENSE_TYPE_DIRECT || type === EXPENSE_TYPE_INDIRECT) ? type : null;
}

/** The categories for a form to pick from. */
export const listCategoryOptions = (db: DataSource, kind: CategoryKind): CategoryOption[] =>
  db.all(`SELECT ${selectList(KbNames)} FROM kb_names WHERE name_type = ? ORDER BY name_key(full_name)`, kind.nameType);

/** The categories with what is booked on them. */
function getCategories(db: DataSource, kind: CategoryKind): ExpenseCategoryRow[] {
  const { txnType, isExpense } = kind.entries;
  // An expense counts in full, an income only as far as it is paid. Entries with 300 in cash, 200
  // in balance and 150 still open show an amount of 500 and a balance of 150 for an expense, but
  // 300 and 0 for an income. The left join keeps categories without entries, with zeros. When
  // entryCreator gives a user, only the entries of that user are summed; null sums all.
  return db
    .all<ExpenseCategoryRow>(
      `SELECT name_id AS nameId, ifnull(full_name, '') AS fullName, name_expense_type AS expenseType,
         ifnull(paid + iif(@isExpense, unpaid, 0), 0) AS amount, iif(@isExpense, ifnull(open, 0), 0) AS balance
       FROM kb_names LEFT JOIN (
         SELECT ${ENTRY_CATEGORY_SQL} AS categoryId, total(txn_cash_amount) AS paid, total(txn_balance_amount) AS unpaid,
           total(txn_current_balance) AS open
         FROM kb_transactions WHERE txn_type = @txnType AND (@creator IS NULL OR created_by = @creator) GROUP BY 1
       ) ON categoryId = name_id
       WHERE name_type = @nameType ORDER BY name_key(full_name), name_id`,
      { nameType: kind.nameType, txnType, isExpense: Number(isExpense), creator: entryCreator(kind.entries) },
    )
    .map((row) => ({ ...row, fullName: row.fullName.trim(), expenseType: expenseTypeOf(kind, row.expenseType) }));
}

/** The parties lie in the same table, and must not be renamed or deleted from here. */
function assertCategoryKind({ nameType }: CategoryKind): void {
  if (nameType !== EXPENSE_CATEGORY.nameType && nameType !== INCOME_CATEGORY.nameType)
    throw new Refusal('VALIDATION', 'Not an expense or income category.');
}

/** Adds a category, or gives a stored one another name or type. Answers its id. */
function saveCategory(db: DataSource, kind: CategoryKind, input: CategorySavePayload): number {
  assertCategoryKind(kind);
  // A bare text is the name of a new category; only the object form can carry an id or a type.
  const sent = typeof input === 'string' ? { name: input } : input;
  const name = sent?.name?.trim();
  if (!name) throw new Refusal('VALIDATION', kind.nameEmpty);
  const type = expenseTypeOf(kind, sent.expenseType);
  // Refuses only a type that was sent and not understood. A missing or empty one passes, and is
  // filled in below.
  if (kind.entries.isExpense && sent.expenseType && !type)
    throw new Refusal('VALIDATION', 'The expense type must be Direct or Indirect.');

  return db.transaction(() => {
    checkName(db, kind, name, sent.nameId);
    // Without a usable type in the input, a stored category keeps its own and a new expense
    // category becomes indirect. The read also refuses an id that is gone or belongs to another
    // kind, so it is needed even when a type was sent.
    const formerType = sent.nameId ? readCategory(db, kind, sent.nameId).type : EXPENSE_TYPE_INDIRECT;
    const now = nowDateTime();
    const userId = currentUserId() ?? null;
    const row = {
      full_name: name,
      name_expense_type: type ?? expenseTypeOf(kind, formerType),
      date_modified: now,
      updated_by: userId,
    };
    const { saveOperation, updateOperation, Name } = ActivityLogHelper;
    if (sent.nameId) {
      updateRow(db, 'kb_names', row, { name_id: sent.nameId });
      ActivityLogHelper.insert(db, [sent.nameId], updateOperation, Name);
      return sent.nameId;
    }
    // Set on insert only, so that an update leaves the creator, the creation date and the amount
    // alone.
    const first = { name_type: kind.nameType, amount: 0, date_created: now, created_by: userId };
    const nameId = insertRow(db, 'kb_names', { ...row, ...first });
    ActivityLogHelper.insert(db, [nameId], saveOperation, Name);
    return nameId;
  });
}

/**
 * Names are compared by their asSeen form, not letter by letter. An expense category may not take
 * a name reserved for loans either.
 */
function checkName(db: DataSource, kind: CategoryKind, name: string, ownId?: number | null): void {
  const key = asSeen(name);
  const reserved = kind.entries.isExpense && reservedLoanNames(db).some((loan) => asSeen(loan) === key);
  const taken = db.get(
    `SELECT 1 FROM kb_names WHERE name_type = @type AND name_key(full_name) = @key AND name_id IS NOT @ownId
       AND @name IS NOT (SELECT full_name FROM kb_names WHERE name_id = @ownId)`,
    { type: kind.nameType, key, ownId: ownId ?? null, name },
  );
  if (reserved || taken) throw new Refusal('CONFLICT', kind.nameTaken);
}

/**
 * Matches the kind as well as the id, so the id of a party or of the other kind counts as not
 * found.
 */
function readCategory(db: DataSource, kind: CategoryKind, nameId: number): { type: unknown } {
  const stored = db.get<{ type: unknown }>(
    'SELECT name_expense_type AS type FROM kb_names WHERE name_id = ? AND name_type = ?',
    nameId,
    kind.nameType,
  );
  if (!stored) throw new Refusal('NOT_FOUND', `This ${kind.label} no longer exists.`);
  return stored;
}

/** Only a category that nothing is booked on can go; what the close of a book left of an entry still counts. */
function deleteCategory(db: DataSource, kind: CategoryKind, nameId: number): undefined {
  assertCategoryKind(kind);
  // Written as a negation so that undefined and NaN are refused too; nameId <= 0 would let them
  // pass.
  if (!(nameId > 0)) throw new Refusal('VALIDATION', `The ${kind.label} id is required.`);
  db.transaction(() => {
    readCategory(db, kind, nameId);
    // Looks at both columns, as an entry can refer to the id as its name or as its category. The
    // closed rows are searched because the close deletes the transactions they stand for.
    const inUse = db.get(
      `SELECT 1 FROM kb_transactions WHERE txn_name_id = @nameId OR txn_category_id = @nameId
       UNION ALL SELECT 1 FROM kb_closed_link_txn_table
       WHERE @nameId IN (txn_links_closed_txn_name_id, txn_links_closed_txn_category_id)`,
      { nameId },
    );
    if (inUse) throw new Refusal('CONFLICT', kind.inUse);
    ActivityLogHelper.insert(db, [nameId], ActivityLogHelper.delOperation, ActivityLogHelper.Name);
    // The category's own field values go with it. They are stored under the party field type, as
    // categories share the parties' table.
    db.run(`DELETE FROM kb_udf_values WHERE udf_ref_id = ? AND udf_value_field_type = ${Udf.FIELD_TYPE_PARTY}`, nameId);
    db.run('DELETE FROM kb_names WHERE name_id = ?', nameId);
  });
}
