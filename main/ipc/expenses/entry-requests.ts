import { getRequiredDataSource } from '@main/db/data-source';
import type { EntryKind } from '@main/repositories/expenses/kinds';
import { deleteExpenseIncome, saveExpenseIncome } from '@main/repositories/expenses/write-entries';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { ok, orFailure } from '../result';

/** The writes that expenses and other income share. The guard has already asked for the passcode. */

export const saveEntry = (kind: EntryKind, entry: ExpenseSavePayload) =>
  orFailure(
    () => ok(saveExpenseIncome(getRequiredDataSource(), kind, entry)),
    `Failed to save the ${kind.label}. Please try again.`,
    `expense-income-write.save(${kind.txnType}): `,
  );

export const deleteEntry = (kind: EntryKind, txnId: number) =>
  orFailure(
    () => ok(deleteExpenseIncome(getRequiredDataSource(), kind, txnId)),
    `Failed to delete the ${kind.label}. Please try again.`,
    `expense-income-write.delete(${kind.txnType}): `,
  );
