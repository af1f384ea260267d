/*
 * Builds the statement of one loan: the accounts to choose from, the rows of a period with a
 * running balance, and the totals. The balance before the period comes from
 * getLoanAccountBalances, and withRunningBalance carries it forward row by row. Rows are loaded
 * for the whole loan and then filtered by day, so the period affects the rows and their totals but
 * not the balance due.
 */
import type { DataSource } from '@main/db/data-source';
import { shiftDay, ymd } from '@shared/format/days';
import { sumOf } from '@shared/format/lenient-numbers';
import { roundToCents } from '@shared/format/rounded-amounts';
import { calendarDay, type DateValue } from '@shared/format/stored-days';
import type { LoanStatement, LoanStatementRow, LoanTxnRow } from '@shared/ipc/operations/loans';
import { LoanTxnType, loanBalanceDelta, loanDay, loanTxnTypeLabel } from '@shared/loans/loan-rules';
import { getLoanAccountBalances, listLoanAccounts } from './loan-accounts';
import { loanTransactionsNewestFirst } from './loan-transactions';

interface LoanStatementOptions {
  /** Without one, the first account by name. */
  loanAccountId?: number | null;
  /**
   * Both bounds are inclusive, and a missing one leaves that side open.
   */
  fromDate?: DateValue | null;
  toDate?: DateValue | null;
  /** Limits the accounts to choose from. */
  firmId?: number | null;
}

const dayOf = (bound: DateValue | null | undefined): string | undefined =>
  bound ? (loanDay(bound) ?? calendarDay(bound)) : undefined;

/** The rows of one loan within a period, oldest first, with what was owed after each. */
export function getLoanStatement(db: DataSource, options: LoanStatementOptions = {}): LoanStatement {
  const [firstDay, lastDay] = [dayOf(options.fromDate), dayOf(options.toDate)];
  const allAccounts = listLoanAccounts(db);
  const accounts = allAccounts
    .filter(({ firmId }) => !options.firmId || firmId === options.firmId)
    .map(({ accountId, accountName, account_number, firmId }) => ({
      id: accountId,
      name: accountName,
      accountNumber: account_number ?? '',
      firmId,
    }));
  const askedId = options.loanAccountId ?? 0;
  // Without a positive id, the first account of the chosen firm is taken, or null if it has none.
  // An id that was asked for is looked up among all accounts, so the firm filter does not hide it.
  const loanAccountId = askedId > 0 ? askedId : (accounts[0]?.id ?? null);
  const account = allAccounts.find(({ accountId }) => accountId === loanAccountId);

  // Without a day, every row counts. A loan that is not found owes 0.
  const owedAfter = (day?: string): number =>
    getLoanAccountBalances(db, day).find(({ accountId }) => accountId === loanAccountId)?.balance ?? 0;
  // A stored date may carry a time, and such text sorts after the bare day. That suits the lower
  // bound, but at the upper bound it would drop rows of the last day, so ymd cuts the time off
  // first.
  const isInPeriod = ({ txn_date }: LoanTxnRow): boolean =>
    (!firstDay || txn_date >= firstDay) && (!lastDay || ymd(txn_date) <= lastDay);
  // What was owed at the end of the day before, so that the first day's own rows are not counted
  // twice. An open start begins from 0 and lets the opening row bring the balance in.
  const periodStartBalance = firstDay ? owedAfter(shiftDay(firstDay, -1)) : 0;
  // Reversing puts a loan's opening first within its day, since the newest-first order places it
  // last there.
  const txns = account ? loanTransactionsNewestFirst(db, account.accountId).reverse() : [];
  const rows = withRunningBalance(txns.filter(isInPeriod), periodStartBalance);
  // Taken from the filtered rows, so the paid totals cover the period only.
  const emis = rows.filter(({ txnType }) => txnType === LoanTxnType.EMI);

  return {
    loanAccountId,
    accounts,
    accountOpeningBalance: roundToCents(account?.openingBalance ?? 0),
    balanceDue: account?.currentBalance ?? 0,
    totalPrincipalPaid: sumOf(emis, ({ principal }) => principal),
    totalInterestPaid: sumOf(emis, ({ interest }) => interest),
    periodStartBalance,
    periodEndBalance: owedAfter(lastDay),
    rows,
  };
}

/**
 * Expects the rows oldest first, since each balance builds on the one before. Amounts are rounded
 * to cents before they are added, so the balance follows the principal shown in each row.
 */
function withRunningBalance(txns: readonly LoanTxnRow[], startBalance: number): LoanStatementRow[] {
  let balance = startBalance;
  return txns.map((txn) => {
    const principal = roundToCents(txn.principal_amount ?? 0);
    const interest = roundToCents(txn.interest_amount ?? 0);
    balance += loanBalanceDelta(txn.loan_txn_type, principal);
    return {
      id: txn.loan_txn_id,
      loanTxnId: txn.loan_txn_id,
      loanAccountId: txn.loan_account_id,
      date: ymd(txn.txn_date),
      txnType: txn.loan_txn_type,
      typeName: loanTxnTypeLabel(txn.loan_txn_type, txn.txn_desc),
      description: txn.txn_desc ?? '',
      paymentTypeId: txn.payment_acc_id,
      principal,
      interest,
      amount: principal + interest,
      balance,
    };
  });
}
