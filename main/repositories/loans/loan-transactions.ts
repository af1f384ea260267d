/*
 * Lists, adds, changes and deletes the transactions of a loan that users enter by hand. A save
 * loads the stored row if an id is given, settles the kind and account, merges and validates the
 * values, then logs and writes. Rows that belong to the account itself, such as its opening and
 * fee, are refused here. Saving and deleting each run in one transaction, so the balance they
 * check and the row they write belong together.
 */
import type { DataSource } from '@main/db/data-source';
import { dayColumn } from '@main/db/sql';
import type { LoanTxnInput, LoanTxnRow } from '@shared/ipc/operations/loans';
import { LOAN_USER_TXN_TYPES, LoanTxnType, roundLoanAmount, validateLoanTxn } from '@shared/loans/loan-rules';
import { LOAN_CHARGE_NAME_MAX } from '@shared/text-limits';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';
import { ActivityLogHelper } from '../users/activity-log';
import { getLoanAccount, requireLoanAccount } from './loan-accounts';
import {
  insertLoanTxn,
  type LoanRowValues,
  RECEIVED_IN,
  requireDay,
  requirePayingAccount,
  updateLoanTxn,
} from './loan-rows';

const { OPENING, PROCESSING_FEE, ADJUSTMENT, EMI, CARRY_FORWARD, CHARGE } = LoanTxnType;

/** A change may leave out whatever is to stay as it is. */
export type LoanTxnFields = { [Field in keyof LoanTxnInput]?: LoanTxnInput[Field] | null };

/** What a loan opens with comes before the rest of its day, whenever it was entered. */
export const loanTransactionsNewestFirst = (db: DataSource, accountId: number): LoanTxnRow[] =>
  db.all<LoanTxnRow>(
    `SELECT * FROM loan_transactions WHERE loan_account_id = ?
     ORDER BY ${dayColumn('txn_date')} DESC, loan_txn_type IN (${OPENING}, ${CARRY_FORWARD}), loan_txn_created_date DESC,
       loan_txn_id DESC`,
    accountId,
  );

function requireLoanTxn(db: DataSource, txnId: number): LoanTxnRow {
  const row = db.get<LoanTxnRow>('SELECT * FROM loan_transactions WHERE loan_txn_id = ?', txnId);
  if (!row) throw new Refusal('NOT_FOUND', 'This loan transaction no longer exists.');
  return row;
}

/**
 * Used when deleting an adjustment would push the balance below zero.
 */
const REPAID_ALREADY = `${ErrorCode.ERROR_LOAN_TRANSACTION_DELETE_FAILED}: without it, more would be repaid than was borrowed. Delete the repayments first.`;

/**
 * Explains why a kind cannot be handled here; call it only after the kind has been found outside
 * LOAN_USER_TXN_TYPES.
 */
function kindRefusal(type: number): string {
  if (type === OPENING || type === PROCESSING_FEE) {
    return 'The Opening Loan and the Processing Fee are entered and changed on the loan account (Edit Loan Account).';
  }
  return type === CARRY_FORWARD
    ? 'The Close Books carry-forward cannot be entered or changed by hand.'
    : 'Unknown loan transaction type.';
}

/** Only some kinds are entered by hand, and a row keeps its kind and its account for life. */
function checkedKindAndAccount(input: LoanTxnFields, stored?: LoanTxnRow) {
  // The stored row wins over the request, so the check on the kind below also stops changes to
  // opening, fee and carry-forward rows. A new entry without a kind falls to 0.
  const type = stored?.loan_txn_type ?? input.txnType ?? 0;
  const accountId = stored?.loan_account_id ?? input.accountId ?? 0;
  if (!LOAN_USER_TXN_TYPES.includes(type)) throw new Refusal('VALIDATION', kindRefusal(type));
  // Leaving the kind out, or repeating the stored one, is fine; only a different one is refused.
  // The account below follows the same rule.
  if (type !== (input.txnType ?? type)) {
    throw new Refusal('VALIDATION', 'A loan transaction keeps its kind; delete it and enter the other kind instead.');
  }
  if (accountId !== (input.accountId ?? accountId)) {
    throw new Refusal('VALIDATION', 'A loan transaction cannot move to another loan account.');
  }
  return { type, accountId };
}

/** What is to be stored; what the request leaves out stays as it is. */
function checkedValues(
  db: DataSource,
  accountId: number,
  type: number,
  input: LoanTxnFields,
  stored?: LoanTxnRow,
): LoanRowValues {
  // Also refuses when the account does not exist, before any other field is looked at.
  const { openingDate, currentBalance } = requireLoanAccount(db, accountId);
  const paymentId = input.paymentId ?? stored?.payment_acc_id ?? 0;
  requirePayingAccount(db, paymentId, type === ADJUSTMENT ? RECEIVED_IN : 'Paid from');
  // A new entry without a date gets today's, while a change keeps the stored day.
  const day = requireDay(input.date ?? stored?.txn_date ?? new Date(), 'Enter a valid date.');
  const principal = (input.amount ?? stored?.principal_amount) || 0;
  // Interest belongs to EMIs alone; for other kinds whatever was sent is dropped and 0 is stored.
  const interest = type === EMI ? (input.interestAmount ?? stored?.interest_amount) || 0 : 0;

  const description = input.description ?? stored?.txn_desc ?? '';
  // Only a charge uses its description as a name, trimmed and limited in length. A stored name
  // that is already too long may stay if it is unchanged. Other kinds get an empty name here and
  // keep their description as it was sent.
  const name = type === CHARGE ? description.trim() : '';
  if (name.length > LOAN_CHARGE_NAME_MAX && name !== stored?.txn_desc?.trim()) {
    throw new Refusal('VALIDATION', `The charge name can have at most ${LOAN_CHARGE_NAME_MAX} characters.`);
  }
  // On a change to an EMI or adjustment, currentBalance already includes the stored row, so that
  // row's principal goes along for the validation. It is undefined for a new entry.
  const account = { openingDate, currentBalance, previousPrincipal: stored?.principal_amount };
  const refusal = validateLoanTxn({ type, principal, interest, name, date: day, ...account });
  if (refusal) throw new Refusal('VALIDATION', refusal);
  return {
    principal_amount: principal,
    interest_amount: interest,
    payment_acc_id: paymentId,
    txn_date: day,
    txn_desc: name || description,
  };
}

/** An entry of an account is a change of that account. */
const logChangeOf = (db: DataSource, accountId: number): void =>
  ActivityLogHelper.insert(db, [accountId], ActivityLogHelper.updateOperation, ActivityLogHelper.Loan);

/** Changes the row that `txnId` names, else adds one. Answers its id. */
export function saveLoanTxn(db: DataSource, input: LoanTxnFields): number {
  return db.transaction(() => {
    // A missing, null or 0 id means a new entry, while an id without a row is refused rather than
    // added.
    const stored = input.txnId ? requireLoanTxn(db, input.txnId) : undefined;
    const { type, accountId } = checkedKindAndAccount(input, stored);
    const values = checkedValues(db, accountId, type, input, stored);
    // Logged only after all checks have passed, and in the same transaction as the write.
    logChangeOf(db, accountId);
    if (!stored) return insertLoanTxn(db, accountId, type, values);
    updateLoanTxn(db, stored.loan_txn_id, values);
    return stored.loan_txn_id;
  });
}

export function deleteLoanTxn(db: DataSource, txnId: number): void {
  db.transaction(() => {
    const { loan_txn_type: type, loan_account_id: accountId, principal_amount: principal } = requireLoanTxn(db, txnId);
    const owed = getLoanAccount(db, accountId)?.currentBalance ?? 0;
    if (!LOAN_USER_TXN_TYPES.includes(type)) throw new Refusal('VALIDATION', kindRefusal(type));
    // An adjustment added to the debt, so deleting it lowers what is owed. With 200 owed, deleting
    // one of 500 would leave -300 and is refused, while one of 200 leaves 0 and passes. Deleting
    // an EMI raises the debt, so it needs no such check.
    if (type === ADJUSTMENT && roundLoanAmount(principal) > roundLoanAmount(owed)) {
      throw new Refusal('VALIDATION', REPAID_ALREADY);
    }
    logChangeOf(db, accountId);
    db.run('DELETE FROM loan_transactions WHERE loan_txn_id = ?', txnId);
  });
}
