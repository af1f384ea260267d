/*
 * Saves a loan account together with the transaction rows that record its opening and its
 * processing fee. Adding and changing follow the same path: check the fields, build an Opening,
 * check the accounts the money moves through, then write the account and its rows. The opening
 * balance and day are held both on the account and in the opening row, so the two are written from
 * the same values. Everything runs in one transaction, so a refusal at any step leaves nothing
 * half saved.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import type { LoanAccountInput, LoanAccountRecord } from '@shared/ipc/operations/loans';
import { LoanTxnType } from '@shared/loans/loan-rules';
import { Refusal } from '../refusal';
import { resolveTxnFirmId } from '../settings/default-firm';
import { ActivityLogHelper } from '../users/activity-log';
import { accountFields, checkedNewOpening, openingDayOf, openingOf } from './loan-account-fields';
import { requireLoanAccount } from './loan-accounts';
import {
  insertLoanTxn,
  type LoanRowValues,
  RECEIVED_IN,
  requirePayingAccount,
  updateLoanTxn,
  writer,
} from './loan-rows';

const { OPENING, PROCESSING_FEE } = LoanTxnType;

/** The money that moves when a loan starts. */
interface Opening {
  balance: number;
  day: string;
  /**
   * The id of the cash or bank account that the loan was paid into.
   */
  receivedIn: number;
  /**
   * Zero means that there is no fee, and then feePaidFrom is not checked.
   */
  fee: number;
  feePaidFrom: number;
}

/** Changes the account that `accountId` names, else adds one, together with its opening rows. Answers its id. */
export const saveLoanAccount = (db: DataSource, input: LoanAccountInput): number =>
  db.transaction(() =>
    input.accountId ? changeAccount(db, input, requireLoanAccount(db, input.accountId)) : addAccount(db, input),
  );

/**
 * All checks come before the first insert. The account has to be inserted before its rows, because
 * they carry its new id.
 */
function addAccount(db: DataSource, input: LoanAccountInput): number {
  const { columns, fee } = accountFields(db, input);
  const opening: Opening = {
    balance: openingOf(input),
    day: openingDayOf(input),
    receivedIn: input.loanReceivedIn || CASH_PAYMENT_TYPE_ID,
    fee,
    feePaidFrom: input.processingFeePaidFrom || CASH_PAYMENT_TYPE_ID,
  };
  requirePayingAccounts(db, opening);
  // The request may leave the firm out, so it is resolved first; the resolved id must still name
  // an existing firm.
  const firmId = resolveTxnFirmId(db, input.firmId);
  if (!firmId)
    throw new Refusal('VALIDATION', 'No firm exists yet. Please set up a firm before adding a loan account.');
  requireFirm(db, firmId);

  const { now, user } = writer();
  const accountId = insertRow(db, 'loan_accounts', {
    ...columns,
    firm_id: firmId,
    opening_bal: opening.balance,
    opening_date: opening.day,
    loan_created_date: now,
    loan_modified_date: now,
    created_by: user,
    updated_by: user,
  });
  insertLoanTxn(db, accountId, OPENING, openingRow(opening));
  writeFeeRow(db, accountId, opening);
  ActivityLogHelper.insert(db, [accountId], ActivityLogHelper.saveOperation, ActivityLogHelper.Loan);
  return accountId;
}

/**
 * Takes the stored record so that fields left out of the request can fall back to it. Opening and
 * fee rows are written only through changeOpening, so for an account with closed books they are
 * not touched.
 */
function changeAccount(db: DataSource, input: LoanAccountInput, stored: LoanAccountRecord): number {
  const { accountId } = stored;
  const { columns, fee } = accountFields(db, input, stored);
  const firmId = input.firmId || stored.firmId;
  requireFirm(db, firmId);
  // Once the books were closed, the carry-forward is the opening, and that stays as it is.
  const { balance, day } = stored.isCloseBook
    ? { balance: stored.openingBalance, day: stored.openingDate }
    : changeOpening(db, input, stored, fee);
  const { now, user } = writer();
  // The creation date and the creator are left out, so an edit keeps them.
  const row = {
    ...columns,
    firm_id: firmId,
    opening_bal: balance,
    opening_date: day,
    loan_modified_date: now,
    updated_by: user,
  };
  updateRow(db, 'loan_accounts', row, { loan_account_id: accountId });
  ActivityLogHelper.insert(db, [accountId], ActivityLogHelper.updateOperation, ActivityLogHelper.Loan);
  return accountId;
}

/**
 * Both paying accounts fall back to the stored ones, and are checked again even if the request did
 * not change them. The result goes back to the caller, which copies its balance and day to the
 * account.
 */
function changeOpening(db: DataSource, input: LoanAccountInput, stored: LoanAccountRecord, fee: number): Opening {
  const opening: Opening = {
    ...checkedNewOpening(db, input, stored),
    receivedIn: input.loanReceivedIn ?? stored.loanReceivedIn ?? CASH_PAYMENT_TYPE_ID,
    fee,
    feePaidFrom: input.processingFeePaidFrom ?? stored.processingFeePaidFrom,
  };
  requirePayingAccounts(db, opening);
  // Updates the existing opening row in place, so it keeps its id and creation time.
  const rowId = firstRowId(db, stored.accountId, OPENING);
  if (rowId) updateLoanTxn(db, rowId, openingRow(opening));
  writeFeeRow(db, stored.accountId, opening);
  return opening;
}

function requireFirm(db: DataSource, firmId: number): void {
  if (!db.get('SELECT 1 FROM kb_firms WHERE firm_id = ?', firmId)) {
    throw new Refusal('VALIDATION', 'The selected firm does not exist.');
  }
}

function requirePayingAccounts(db: DataSource, { receivedIn, fee, feePaidFrom }: Opening): void {
  requirePayingAccount(db, receivedIn, RECEIVED_IN);
  // Without a fee no money leaves this account, so an unusable choice does not block the save.
  if (fee) requirePayingAccount(db, feePaidFrom, 'Processing Fee Paid from');
}

const openingRow = ({ balance, receivedIn, day }: Opening): LoanRowValues => ({
  principal_amount: balance,
  interest_amount: 0,
  payment_acc_id: receivedIn,
  txn_date: day,
});

/**
 * An aggregate without GROUP BY gives one row even when nothing matches, so the assertion holds
 * and a missing row shows up as a null id.
 */
const firstRowId = (db: DataSource, accountId: number, type: number): number | null =>
  db.get<{ id: number | null }>(
    'SELECT min(loan_txn_id) AS id FROM loan_transactions WHERE loan_account_id = ? AND loan_txn_type = ?',
    accountId,
    type,
  )!.id;

/** An account has a row for its fee exactly when it has a fee. */
function writeFeeRow(db: DataSource, accountId: number, opening: Opening): void {
  if (!opening.fee) {
    // A fee changed to 0 removes its row, so the amount no longer counts as money paid out.
    db.run('DELETE FROM loan_transactions WHERE loan_account_id = ? AND loan_txn_type = ?', accountId, PROCESSING_FEE);
    return;
  }
  // The fee is dated on the opening day and differs from the opening row only in amount and
  // account. A loan of 10000 with a fee of 200 gives a second row with a principal of 200.
  const values = { ...openingRow(opening), principal_amount: opening.fee, payment_acc_id: opening.feePaidFrom };
  const rowId = firstRowId(db, accountId, PROCESSING_FEE);
  // Reusing the row that is there keeps repeated saves from adding a second fee.
  if (rowId) updateLoanTxn(db, rowId, values);
  else insertLoanTxn(db, accountId, PROCESSING_FEE, values);
}
