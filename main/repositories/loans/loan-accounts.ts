/*
 * Reads loan accounts together with figures derived from their transaction rows, and deletes an
 * account along with those rows. What is owed is not stored on the account: one SQL expression,
 * OUTSTANDING, sums it from the transactions, both for the full records and for the balances at a
 * given day. The single-account readers go through the list query, so they see the same derived
 * fields.
 */
import type { DataSource } from '@main/db/data-source';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { compareNames } from '@shared/format/compare-texts';
import type { DateValue } from '@shared/format/stored-days';
import type { LoanAccountRecord } from '@shared/ipc/operations/loans';
import { LoanTxnType } from '@shared/loans/loan-rules';
import { cutOffOf, upToCutOff } from '../cash-bank/money-sql';
import { Refusal } from '../refusal';
import { ActivityLogHelper } from '../users/activity-log';

/**
 * Kinds that OUTSTANDING does not name, such as the processing fee, yield NULL there and total()
 * ignores them. An opening of 1000, a fee of 50 and an EMI with 300 principal leave 700 owed.
 */
const { OPENING, PROCESSING_FEE, ADJUSTMENT, EMI, CARRY_FORWARD } = LoanTxnType;

/** The principal that the rows leave owed. */
const OUTSTANDING = `total(CASE WHEN loan_txn_type IN (${OPENING}, ${ADJUSTMENT}, ${CARRY_FORWARD}) THEN principal_amount
  WHEN loan_txn_type = ${EMI} THEN -principal_amount END)`;

/** By name: all of them, or only the one with this id. */
export function listLoanAccounts(db: DataSource, accountId: number | null = null): LoanAccountRecord[] {
  // The inner query folds each loan's rows into one, and the LEFT JOIN keeps accounts that have no
  // rows, with 0 owed. A carry-forward row with a date marks the books as closed, and its amount
  // and day then replace the account's own opening. A firm id that is missing or 0 reads as firm
  // 1.
  const accounts = db.all<LoanAccountRecord>(
    `SELECT loan_accounts.*, loan_account_id AS accountId, loan_account_name AS accountName,
       coalesce(nullif(firm_id, 0), 1) AS firmId, carriedOn IS NOT NULL AS isCloseBook,
       iif(carriedOn IS NULL, opening_bal, carried) AS openingBalance,
       substr(coalesce(carriedOn, opening_date), 1, 10) AS openingDate, coalesce(owed, 0) AS currentBalance,
       loanReceivedIn, processingFee, coalesce(feePaidFrom, ${CASH_PAYMENT_TYPE_ID}) AS processingFeePaidFrom
     FROM loan_accounts LEFT JOIN (
       SELECT loan_account_id, ${OUTSTANDING} AS owed,
         max(principal_amount) FILTER (WHERE loan_txn_type = ${CARRY_FORWARD}) AS carried,
         max(nullif(txn_date, '')) FILTER (WHERE loan_txn_type = ${CARRY_FORWARD}) AS carriedOn,
         max(payment_acc_id) FILTER (WHERE loan_txn_type IN (${OPENING}, ${CARRY_FORWARD})) AS loanReceivedIn,
         max(principal_amount) FILTER (WHERE loan_txn_type = ${PROCESSING_FEE}) AS processingFee,
         max(payment_acc_id) FILTER (WHERE loan_txn_type = ${PROCESSING_FEE}) AS feePaidFrom
       FROM loan_transactions GROUP BY loan_account_id
     ) USING (loan_account_id)
     WHERE @accountId IS NULL OR loan_account_id = @accountId ORDER BY loan_account_id`,
    { accountId },
  );
  // SQLite answers the IS NOT NULL test as 0 or 1, hence the conversion to a boolean. The sort is
  // stable, so names that compare as equal stay in id order.
  return accounts
    .map((account) => ({ ...account, isCloseBook: Boolean(account.isCloseBook) }))
    .sort((one, other) => compareNames(one.accountName, other.accountName));
}

export const getLoanAccount = (db: DataSource, accountId: number): LoanAccountRecord | null =>
  listLoanAccounts(db, accountId)[0] ?? null;

/**
 * For callers that cannot go on without the account; getLoanAccount answers null instead.
 */
export function requireLoanAccount(db: DataSource, accountId: number): LoanAccountRecord {
  const account = getLoanAccount(db, accountId);
  if (!account) throw new Refusal('NOT_FOUND', 'This loan account no longer exists.');
  return account;
}

/**
 * One row per account, even if nothing was entered by the cut-off. The day limit sits in the join
 * condition, because in a WHERE clause it would drop such accounts instead of giving them 0.
 */
interface LoanBalanceRow {
  accountId: number;
  accountName: string;
  balance: number;
}

/** What is owed on every loan at the end of a day, or with everything counted. Unrounded. */
export const getLoanAccountBalances = (db: DataSource, endDate?: DateValue | null): LoanBalanceRow[] =>
  db.all<LoanBalanceRow>(
    `SELECT account.loan_account_id AS accountId, loan_account_name AS accountName, ${OUTSTANDING} AS balance
     FROM loan_accounts AS account LEFT JOIN loan_transactions AS txn
       ON txn.loan_account_id = account.loan_account_id AND ${upToCutOff('txn_date')}
     GROUP BY 1`,
    { cutOff: cutOffOf(endDate) },
  );

/** The account goes with all its rows, so what it moved leaves cash and banks as well. */
export function deleteLoanAccount(db: DataSource, accountId: number): void {
  db.transaction(() => {
    // An unknown id is refused before anything is logged or deleted. The log entry and both
    // deletes share the transaction, so a failure part way undoes them all.
    requireLoanAccount(db, accountId);
    ActivityLogHelper.insert(db, [accountId], ActivityLogHelper.delOperation, ActivityLogHelper.Loan);
    db.run('DELETE FROM loan_transactions WHERE loan_account_id = ?', accountId);
    db.run('DELETE FROM loan_accounts WHERE loan_account_id = ?', accountId);
  });
}
