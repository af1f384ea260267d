import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { type DateValue, nowDateTime, txnDay } from '@shared/format/stored-days';
import { Refusal } from '../refusal';

/** What the save of a loan account and that of a single row have in common. */

export interface LoanRowValues {
  principal: number;
  interest: number;
  paymentId: number;
  day: string;
  description: string | null;
}

export const RECEIVED_IN = 'Loan received In';

/** Who writes and when, for `@now` and `@user`. */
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
  const added = db.run(
    `INSERT INTO loan_transactions (loan_account_id, loan_txn_type, principal_amount, interest_amount, payment_acc_id,
       txn_date, txn_desc, loan_txn_created_date, loan_txn_modified_date, created_by, updated_by)
     VALUES (@accountId, @type, @principal, @interest, @paymentId, @day, @description, @now, @now, @user, @user)`,
    { accountId, type, ...values, ...writer() },
  );
  return Number(added.lastInsertRowid);
}

/** Without a description the stored one stays. */
export function updateLoanTxn(db: DataSource, txnId: number, values: LoanRowValues): void {
  db.run(
    `UPDATE loan_transactions SET principal_amount = @principal, interest_amount = @interest, payment_acc_id = @paymentId,
       txn_date = @day, txn_desc = coalesce(@description, txn_desc), loan_txn_modified_date = @now, updated_by = @user
     WHERE loan_txn_id = @txnId`,
    { txnId, ...values, ...writer() },
  );
}
