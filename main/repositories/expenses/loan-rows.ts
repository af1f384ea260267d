import type { DataSource } from '@main/db/data-source';
import { roundToCents } from '@shared/format/rounded-amounts';
import type { ExpenseLoanRow } from '@shared/ipc/operations/expenses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { isSalesmanSession } from '../users/own-records';

export const PROCESSING_FEE_NAME = 'Processing Fee for Loans';
export const LOAN_CHARGES_NAME = 'Charges on Loan';
export const interestName = (accountName: string): string => `Interest Payment for [${accountName}]`;

interface LoanCosts {
  id: number;
  name: string;
  interest: number;
  processingFee: number;
}

/** By name; none in a file without the tables of loans. */
function readLoanCosts(db: DataSource): LoanCosts[] {
  try {
    return db.all<LoanCosts>(
      `SELECT loan_account_id AS id, loan_account_name AS name,
         total(interest_amount) FILTER (WHERE loan_txn_type = ?) AS interest,
         ifnull(max(principal_amount) FILTER (WHERE loan_txn_type = ?), 0) AS processingFee
       FROM loan_accounts LEFT JOIN loan_transactions USING (loan_account_id)
       GROUP BY loan_account_id ORDER BY name_key(loan_account_name), loan_account_id`,
      Type.TXN_TYPE_LOAN_EMI_PAYMENT,
      Type.TXN_TYPE_LOAN_PROCESSING_FEE,
    );
  } catch {
    return [];
  }
}

/** What the loans cost, as the expense screen lists it beside the categories. */
export function listExpenseLoanRows(db: DataSource): ExpenseLoanRow[] {
  const accounts = isSalesmanSession() ? [] : readLoanCosts(db);
  if (accounts.length === 0) return [];
  const fees = accounts.reduce((sum, { processingFee }) => sum + processingFee, 0);
  const charges = db
    .all<{ amount: number }>(
      'SELECT ifnull(principal_amount, 0) AS amount FROM loan_transactions WHERE loan_txn_type = ?',
      Type.TXN_TYPE_LOAN_CHARGES,
    )
    .reduce((sum, { amount }) => sum + roundToCents(amount), 0);
  return [
    ...accounts.map((account) => ({
      id: `loan-interest-${account.id}`,
      kind: 'interest' as const,
      loanAccountId: account.id,
      name: interestName(account.name),
      amount: account.interest,
    })),
    { id: 'loan-processing-fee', kind: 'processingFee', loanAccountId: null, name: PROCESSING_FEE_NAME, amount: fees },
    { id: 'loan-charges', kind: 'charges', loanAccountId: null, name: LOAN_CHARGES_NAME, amount: charges },
  ];
}

/** No expense category may be called like one of these rows. */
export const reservedLoanNames = (db: DataSource): string[] => [
  PROCESSING_FEE_NAME,
  ...readLoanCosts(db).map(({ name }) => interestName(name)),
];
