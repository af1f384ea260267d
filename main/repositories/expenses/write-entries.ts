import type { DataSource } from '@main/db/data-source';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { assertPaymentAccount } from '../cash-bank/payment-account';
import { syncChequeRecord } from '../cheques/cheque-records';
import { fixNameBalanceForParty } from '../parties/balance-rule';
import { Refusal } from '../refusal';
import { deleteTransactionRecord } from '../transactions/delete-transaction';
import { setTxnImage } from '../transactions/extras/txn-image';
import { ActivityLogHelper } from '../users/activity-log';
import { partyOf } from './entry-header';
import { insertHeader } from './insert-entry';
import { type EntryKind, EXPENSE, INCOME } from './kinds';
import { updateHeader } from './update-entry';

/** Saves an expense or an other income with its lines, picture, cheque and party balance. A new one answers its id. */
export function saveExpenseIncome(db: DataSource, kind: EntryKind, entry: ExpenseSavePayload): number | undefined {
  assertEntryKind(kind);
  const fault = faultOf(kind, entry);
  if (fault) throw new Refusal('VALIDATION', fault);
  return db.transaction(() => {
    assertPaymentAccount(db, entry.paymentTypeId, entry.txnId);
    if (entry.txnId) updateHeader(db, kind, entry.txnId, entry);
    const txnId = entry.txnId || insertHeader(db, kind, entry);
    if (entry.image !== undefined) setTxnImage(db, txnId, entry.image);
    syncChequeRecord(db, txnId);
    const partyId = partyOf(kind, entry);
    if (partyId) fixNameBalanceForParty(db, partyId);
    ActivityLogHelper.txnSaved(db, txnId, kind.txnType, Boolean(entry.txnId));
    return entry.txnId ? undefined : txnId;
  });
}

/** A sale or a payment has its own rules, which this path would skip. */
function assertEntryKind({ txnType }: EntryKind): void {
  if (txnType !== EXPENSE.txnType && txnType !== INCOME.txnType)
    throw new Refusal('VALIDATION', 'Not an expense or other income.');
}

function faultOf(kind: EntryKind, entry: ExpenseSavePayload): string | undefined {
  const balance = entry.balanceAmount ?? 0;
  if (!entry.categoryId) return 'Please select a category.';
  if (!Number.isFinite(entry.amount) || entry.amount < 0 || balance < 0) return 'Please enter a valid amount.';
  if (kind.isExpense && balance > 0 && !entry.partyId) return 'Pick a party to leave a balance on the expense.';
  if (!entry.date) return 'Date is required.';
  for (const [index, line] of (entry.lines ?? []).entries()) {
    const where = `${index + 1} of the ${kind.label}`;
    if (!(line.itemId > 0) && !line.itemName?.trim()) return `Please enter item name (line ${where}).`;
    if (![line.quantity, line.pricePerUnit, line.totalAmount].every(Number.isFinite))
      return `Line ${where} is not complete.`;
  }
  return undefined;
}

export function deleteExpenseIncome(db: DataSource, kind: EntryKind, txnId: number): undefined {
  assertEntryKind(kind);
  if (!txnId) throw new Refusal('VALIDATION', `The ${kind.label} id is required.`);
  if (!db.get('SELECT 1 FROM kb_transactions WHERE txn_id = ? AND txn_type = ?', txnId, kind.txnType))
    throw new Refusal('NOT_FOUND', `This ${kind.label} no longer exists.`);
  if (!deleteTransactionRecord(db, txnId))
    throw new Refusal('DB_FAILURE', `Failed to delete the ${kind.label}. Please try again.`);
}
