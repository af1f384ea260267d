import { getRequiredDataSource } from '@main/db/data-source';
import type { EntryKind } from '@main/repositories/expenses/kinds';
import { deleteExpenseIncome, saveExpenseIncome } from '@main/repositories/expenses/write-entries';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { handlerResult } from '../result';

/** The writes that expenses and other income share. The guard has already asked for the passcode. */

export const saveEntry = (kind: EntryKind, entry: ExpenseSavePayload) =>
  handlerResult(`expense-income-write.save(${kind.txnType}): `, `Failed to save the ${kind.label}. Please try again.`, () =>
    saveExpenseIncome(getRequiredDataSource(), kind, entry),
  );

export const deleteEntry = (kind: EntryKind, txnId: number) =>
  handlerResult(`expense-income-write.delete(${kind.txnType}): `, `Failed to delete the ${kind.label}. Please try again.`, () =>
    deleteExpenseIncome(getRequiredDataSource(), kind, txnId),
  );
