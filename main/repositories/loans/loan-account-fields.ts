/*
 * Checks what a request says about a loan account and merges it with the stored record, if there
 * is one. accountFields handles the descriptive columns and the fee, while checkedNewOpening
 * combines openingOf and openingDayOf and then tests the result against the loan's existing rows.
 * Nothing is written here: a broken rule throws a Refusal, and the caller stores what is returned.
 */
import type { DataSource } from '@main/db/data-source';
import { asSeen } from '@shared/format/as-seen';
import type { LoanAccountInput, LoanAccountRecord } from '@shared/ipc/operations/loans';
import { LOAN_MESSAGES, LOAN_RATE_LIMIT, LOAN_TERM_MAX_DIGITS } from '@shared/loans/loan-limits';
import { LoanTxnType, roundLoanAmount } from '@shared/loans/loan-rules';
import { LOAN_LENDER_MAX, LOAN_NAME_MAX, LOAN_NUMBER_MAX } from '@shared/text-limits';
import { Refusal } from '../refusal';
import { requireDay, writer } from './loan-rows';

/** The rules of a loan account's fields. On a change, a field that is left out keeps what is stored. */

const invalid = (message: string) => new Refusal('VALIDATION', message);

/**
 * Only undefined counts as left out. A null or an empty string was sent on purpose and replaces
 * the stored value.
 */
const sentOr = <Sent, Stored>(sent: Sent | undefined, stored: Stored) => (sent === undefined ? stored : sent);

/**
 * Null and blank both come out as '', so sending null clears a stored rate or term.
 */
const rateOrBlank = (sent: number | '' | null | undefined, stored?: number | '' | null) => sentOr(sent, stored) ?? '';

/**
 * Unlike sentOr, null here keeps the stored text, and only an empty string clears it. A stored
 * text that is already over the limit passes as long as it is unchanged, so an account with a long
 * name can still be edited.
 */
function checkedText(label: string, most: number, sent: string | null | undefined, stored?: string | null): string {
  const text = (sent ?? stored ?? '').trim();
  if (text.length > most && text !== stored?.trim()) throw invalid(`${label} can have at most ${most} characters.`);
  return text;
}

/** The columns that the request decides, and the fee, which has a row of its own. */
export function accountFields(db: DataSource, input: LoanAccountInput, stored?: LoanAccountRecord) {
  const name = checkedText('Account Name', LOAN_NAME_MAX, input.accountName, stored?.accountName);
  if (!name) throw invalid(`Account Name: ${LOAN_MESSAGES.nameEmpty}`);
  const lender = checkedText('Lender Bank', LOAN_LENDER_MAX, input.lender, stored?.lender);
  const number = checkedText('Account Number', LOAN_NUMBER_MAX, input.accountNumber, stored?.account_number);
  // A new account has no id yet and excludes 0, while a stored one leaves itself out of the
  // comparison.
  const others = db.all<{ name: string }>(
    'SELECT loan_account_name AS name FROM loan_accounts WHERE loan_account_id <> ?',
    stored?.accountId ?? 0,
  );
  // Older files may hold two names that read the same, and each account keeps its own.
  const isKept = name === stored?.accountName?.trim();
  if (!isKept && others.some((other) => asSeen(other.name) === asSeen(name)))
    throw new Refusal('CONFLICT', LOAN_MESSAGES.nameNotUnique);

  const rate = rateOrBlank(input.interestRate, stored?.interest_rate);
  // The condition is written as a negated range so that NaN, which fails every comparison, is
  // refused too.
  if (rate !== '' && !(rate >= 0 && rate < LOAN_RATE_LIMIT)) {
    throw invalid('Interest Rate must be a percentage from 0 to 999.999.');
  }
  const term = rateOrBlank(input.termDuration, stored?.term_duration);
  if (term !== '' && !(Number.isInteger(term) && term >= 0 && term < 10 ** LOAN_TERM_MAX_DIGITS)) {
    throw invalid('Term Duration must be a whole number of months.');
  }
  // Null, blank and NaN all become 0, which means no fee.
  const fee = sentOr(input.processingFee, stored?.processingFee) || 0;
  if (fee < 0) throw invalid(`Processing Fee: ${LOAN_MESSAGES.openingNegative}`);

  const columns = {
    loan_account_name: name,
    lender,
    account_number: number,
    loan_desc: (input.description ?? stored?.loan_desc ?? '').trim(),
    interest_rate: rate,
    term_duration: term,
  };
  return { columns, fee };
}

export function openingOf(input: LoanAccountInput, stored?: LoanAccountRecord): number {
  // An opening balance must be given: null or a blank is refused even on a change, and only
  // leaving the field out keeps the stored one. Zero is allowed.
  const balance = sentOr(input.openingBalance, stored?.openingBalance) ?? '';
  if (balance === '') throw invalid(`Opening Balance: ${LOAN_MESSAGES.openingEmpty}`);
  if (balance < 0) throw invalid(`Opening Balance: ${LOAN_MESSAGES.openingNegative}`);
  return balance;
}

/** Without a day in the request, a stored account keeps its own and a new one opens today. */
export function openingDayOf({ openingBalanceDate: date }: LoanAccountInput, stored?: LoanAccountRecord): string {
  if (!stored) return requireDay(date || writer().now, 'Enter a valid Balance as of date.');
  return date ? requireDay(date, 'Enter a valid Opening Date.') : stored.openingDate;
}

/**
 * The net repaid amount is the opening less what is owed now. With 1000 opened and 700 owed, 300
 * is repaid, so a new opening of 300 passes and 250 is refused. An opening that is unchanged after
 * rounding always passes, whatever the repayments.
 */
function loanAccountEditError(stored: LoanAccountRecord, openingBalance: number): string | null {
  const rounded = roundLoanAmount(openingBalance);
  const repaid = roundLoanAmount(stored.openingBalance - stored.currentBalance);
  const isChanged = rounded !== roundLoanAmount(stored.openingBalance);
  return isChanged && rounded < repaid ? LOAN_MESSAGES.openingBelowRepaid : null;
}

/** The opening of a changed account, which must still come before its later rows and cover what was repaid. */
export function checkedNewOpening(db: DataSource, input: LoanAccountInput, stored: LoanAccountRecord) {
  const balance = openingOf(input, stored);
  const day = openingDayOf(input, stored);
  const error = loanAccountEditError(stored, balance);
  if (error) throw invalid(error);
  const passedRow = `SELECT 1 FROM loan_transactions WHERE loan_account_id = ?
    AND loan_txn_type IN (${LoanTxnType.ADJUSTMENT}, ${LoanTxnType.EMI}) AND substr(txn_date, 1, 10) <= ?`;
  // Only a move to a later day can overtake existing rows, so other changes skip the query. An
  // adjustment or EMI on the new opening day itself also blocks the move.
  if (day > stored.openingDate && db.get(passedRow, stored.accountId, day)) {
    throw invalid(LOAN_MESSAGES.openingDateAfterTxns);
  }
  return { balance, day };
}
