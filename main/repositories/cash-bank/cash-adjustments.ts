/*
 * Adds, changes and deletes adjustments of the cash in hand. Whatever touches an existing row
 * first refuses the opening cash, inside the same transaction as the write. There are two ways to
 * edit: one answers false when the row is missing, while the other also adds new rows, throws when
 * the id is unknown and answers the row as read back.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { CashAdjustment, CashAdjustmentErrorCode, CashAdjustmentInput } from '@shared/ipc/operations/cash-bank';
import type { Payload } from '@shared/ipc/schemas';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { Refusal } from '../refusal';
import { ActivityLogHelper } from '../users/activity-log';

const OPENING_CASH_LOCKED =
  'The opening cash in hand is carried forward by Close Books and cannot be edited or deleted.';

/**
 * Answers the first complaint, or null when the input can be saved. The opening balance type is
 * not accepted, so no adjustment can be turned into one by saving.
 */
function validateCashAdjustmentInput({ type, amount, date }: CashAdjustmentInput): string | null {
  if (type !== Type.TXN_TYPE_CASH_ADJ_ADD && type !== Type.TXN_TYPE_CASH_ADJ_REDUCE) {
    return 'Invalid adjustment type. Must be Add (19) or Reduce (20).';
  }
  // The finite check is needed for NaN and Infinity, neither of which is caught by `amount <= 0`.
  if (!Number.isFinite(amount) || amount <= 0) return 'Amount must be a finite number greater than zero.';
  // Tests the shape only: '2024-03-05' passes and '2024-3-5' does not.
  return /^\d{4}-\d\d-\d\d$/.test(date) ? null : 'Date must be in YYYY-MM-DD format.';
}

/**
 * Has to run before the write, because an update replaces the type by which the opening cash is
 * recognised. An unknown id passes, so callers deal with missing rows themselves.
 */
export function refuseOpeningCash(db: DataSource, id: number): void {
  const openingCash = 'SELECT 1 FROM kb_cash_adjustments WHERE cash_adj_id = ? AND cash_adj_type = ?';
  if (db.get(openingCash, id, Type.TXN_TYPE_CASH_OPENINGBALANCE)) throw new Refusal('VALIDATION', OPENING_CASH_LOCKED);
}

/** Answers whether there is such an adjustment. Without a description the stored one stays. */
export function updateCashAdjustment(db: DataSource, update: Payload<'CASH_ADJUSTMENT_UPDATE'>): boolean {
  const { adjId, adjType, adjAmount, adjDate, adjDescription } = update;
  return db.transaction(() => {
    refuseOpeningCash(db, adjId);
    // A null description clears the stored one, unlike undefined, which leaves the column out of
    // the update.
    const row = {
      cash_adj_type: adjType,
      cash_adj_amount: adjAmount,
      cash_adj_date: txnDateTime(adjDate),
      ...(adjDescription !== undefined && { cash_adj_description: adjDescription ?? '' }),
    };
    const isThere = updateRow(db, 'kb_cash_adjustments', row, { cash_adj_id: adjId });
    if (isThere) ActivityLogHelper.insert(db, [adjId], ActivityLogHelper.updateOperation, ActivityLogHelper.Cash);
    return isThere;
  });
}

/** Changes the adjustment that `id` names, else adds one. Answers it as it is stored. */
export function saveCashAdjustment(db: DataSource, input: CashAdjustmentInput): CashAdjustment {
  const invalid = validateCashAdjustmentInput(input);
  if (invalid) throw new Refusal('VALIDATION', invalid, { code: 'VALIDATION_ERROR' satisfies CashAdjustmentErrorCode });
  return db.transaction(() => {
    // The write happens inside this call: writeCashAdjustment is evaluated first as the argument,
    // and the query then reads the row by the id it answers.
    const saved = db.get<CashAdjustment>(
      `SELECT cash_adj_id AS id, cash_adj_type AS type, cash_adj_amount AS amount, cash_adj_date AS date,
         cash_adj_description AS description FROM kb_cash_adjustments WHERE cash_adj_id = ?`,
      writeCashAdjustment(db, input),
    );
    if (saved) {
      const { saveOperation, updateOperation, Cash } = ActivityLogHelper;
      // An id of 0 counts as none, here and in writeCashAdjustment, so both treat it as a new
      // adjustment.
      ActivityLogHelper.insert(db, [saved.id], input.id ? updateOperation : saveOperation, Cash);
      return saved;
    }
    const code: CashAdjustmentErrorCode = 'PERSISTENCE_ERROR';
    throw new Refusal('DB_FAILURE', 'Adjustment was not found after save.', { code });
  });
}

/** Answers its id. */
function writeCashAdjustment(db: DataSource, { id, type, amount, date, description }: CashAdjustmentInput): number {
  // A missing description is stored as '' even when an existing row is changed, whereas
  // updateCashAdjustment would keep the old text.
  const row = {
    cash_adj_type: type,
    cash_adj_amount: amount,
    cash_adj_date: txnDateTime(date),
    cash_adj_description: description ?? '',
  };
  // Only a new row gets a creation time; an edit leaves the stored one as it was.
  if (!id) return insertRow(db, 'kb_cash_adjustments', { ...row, cash_adj_date_created: nowDateTime() });
  refuseOpeningCash(db, id);
  if (updateRow(db, 'kb_cash_adjustments', row, { cash_adj_id: id })) return id;
  throw new Refusal('NOT_FOUND', `Adjustment with ID ${id} not found.`);
}

/** Answers whether there was such an adjustment. */
export function deleteCashAdjustment(db: DataSource, id: number): boolean {
  return db.transaction(() => {
    refuseOpeningCash(db, id);
    ActivityLogHelper.insert(db, [id], ActivityLogHelper.delOperation, ActivityLogHelper.Cash);
    // The number of deleted rows is 0 for an unknown id, which answers false instead of throwing.
    return db.run('DELETE FROM kb_cash_adjustments WHERE cash_adj_id = ?', id).changes > 0;
  });
}
