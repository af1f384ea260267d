import { borvik } from '@renderer/bridge';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { searchRows } from '@renderer/foundation/lists/search-rows';
import { accepted } from '@renderer/foundation/requests/failures';
import { withEveryWord } from '@renderer/foundation/transactions/row-filters';
import { compareNames, compareTexts } from '@shared/format/compare-texts';
import { searchedAmount } from '@shared/format/plain-numbers';
import { roundToCents } from '@shared/format/rounded-amounts';
import type { LoanAccountRecord, LoanTxnRow } from '@shared/ipc/operations/loans';
import { LOAN_USER_TXN_TYPES, LoanTxnType, loanBalanceDelta, loanTxnTypeLabel } from '@shared/loans/loan-rules';

const { OPENING, PROCESSING_FEE, CHARGE } = LoanTxnType;

export const readLoanAccounts = async () => accepted(await borvik.db.LOAN_ACCOUNT_GET_LIST());

export const filterLoanAccounts = (accounts: readonly LoanAccountRecord[], search: string): LoanAccountRecord[] =>
  searchRows(accounts, search, (account) => [account.loan_account_name]).toSorted((one, other) =>
    compareNames(one.loan_account_name, other.loan_account_name),
  );

/** A transaction with what its row shows. */
export interface LoanLine extends LoanTxnRow {
  label: string;
  principal: number;
  total: number;
  /** What is owed after it. */
  balance: number;
}

const asTheyHappened = (one: LoanTxnRow, other: LoanTxnRow) =>
  compareTexts(one.txn_date, other.txn_date) ||
  compareTexts(one.loan_txn_created_date ?? '', other.loan_txn_created_date ?? '') ||
  one.loan_txn_id - other.loan_txn_id;

/** What is owed after each row, counted from the oldest on. */
function loanRunningBalances(rows: readonly LoanTxnRow[]): Map<LoanTxnRow, number> {
  const balances = new Map<LoanTxnRow, number>();
  let balance = 0;
  for (const row of rows.toSorted(asTheyHappened)) {
    balance += loanBalanceDelta(row.loan_txn_type, roundToCents(row.principal_amount));
    balances.set(row, balance);
  }
  return balances;
}

/** Fees and charges are costs of the loan, and no principal. */
const loanTxnPrincipal = ({ loan_txn_type: type, principal_amount }: LoanTxnRow): number =>
  type === PROCESSING_FEE || type === CHARGE ? 0 : principal_amount;

export const loanTxnTotal = (row: LoanTxnRow): number => row.principal_amount + row.interest_amount;

export function loanLines(rows: readonly LoanTxnRow[]): LoanLine[] {
  const balances = loanRunningBalances(rows);
  return rows.map((row) => ({
    ...row,
    label: loanTxnTypeLabel(row.loan_txn_type, row.txn_desc),
    principal: loanTxnPrincipal(row),
    total: loanTxnTotal(row),
    balance: balances.get(row)!,
  }));
}

export const filterLoanTxns = (lines: readonly LoanLine[], search: string): readonly LoanLine[] =>
  withEveryWord(lines, search, ({ label, txn_date, principal, interest_amount, total, txn_desc }) => [
    label,
    formatDate(txn_date),
    ...[principal, interest_amount, total].map(searchedAmount),
    txn_desc,
  ]);

const isLoanTxnUserEditable = (type: number): boolean => LOAN_USER_TXN_TYPES.includes(type);

/** The row that an address names, if it has a dialog of its own. */
export const loanTxnToOpen = (rows: readonly LoanTxnRow[], txnId: number): LoanTxnRow | undefined =>
  rows.find((row) => row.loan_txn_id === txnId && isLoanTxnUserEditable(row.loan_txn_type));

/** Where a row is changed: in its own dialog, with its account, or nowhere. Only the first kind can be deleted. */
export function loanTxnOpenAction({ loan_txn_type: type }: LoanTxnRow): 'txn' | 'account' | 'none' {
  if (isLoanTxnUserEditable(type)) return 'txn';
  return type === OPENING || type === PROCESSING_FEE ? 'account' : 'none';
}
