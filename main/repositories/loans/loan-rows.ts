import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { type DateValue, nowDateTime, txnDay } from '@shared/format/stored-days';
import { Refusal } from '../refusal';

/** What the save of a loan account and that of a single row have in common. */

/** The columns that an entry decides. A change without a description keeps the stored one. */
export interface LoanRowValues {
  principal_amount: number;
  interest_amount: number;
  payment_acc_id: number;
  txn_date: string;
  txn_desc?: string;
}

export const RECEIVED_IN = 'Loan received In';

/** Who writes and when. */
export const writer = () => ({ now: nowDateTime(), user: currentUserId() ?? null });

/** Loans are received in cash or a bank and paid from there, never through the Cheque account. */
export function requirePayingAccount(db: DataSource, accountId: number, label: string): void {
  const paying =
    "SELECT 1 FROM kb_paymentTypes WHERE paymentType_id = ? AND upper(paymentType_type) IN ('CASH', 'BANK')";
  if (!db.get(paying, accountId)) throw new Refusal('VALIDATION', `${label}: pick Cash or a bank account.`);
}

export function requireDay(date: DateValue, refusal: string): string {
  try {
    return txnDay(date);
  } catch {
    throw new Refusal('VALIDATION', refusal);
  }
}

/** Answers the new row's id. */
export function insertLoanTxn(db: DataSource, accountId: number, type: number, values: LoanRowValues): number {
  const { now, user } = writer();
  return insertRow(db, 'loan_transactions', {
    loan_account_id: accountId,
    loan_txn_type: type,
    ...values,
    loan_txn_created_date: now,
    loan_txn_modified_date: now,
    created_by: user,
    updated_by: user,
  });
}

export function updateLoanTxn(db: DataSource, txnId: number, values: LoanRowValues): void {
  const { now, user } = writer();
  const row = { ...values, loan_txn_modified_date: now, updated_by: user };
  updateRow(db, 'loan_transactions', row, { loan_txn_id: txnId });
}
