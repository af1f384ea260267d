import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { LOAN_AMOUNT } from '@main/repositories/cash-bank/money-sql';
import { interestName } from '@main/repositories/expenses/loan-rows';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { LoanTxnType } from '@shared/loans/loan-rules';
import { buildDateRangeClause, buildFirmClause, idClause, paymentTypeClause } from './clauses';
import { orEmpty } from './columns';
import type { Query } from './query';

interface LoanQuery extends Query<'firmId'> {
  createdBy?: number;
  /** The accounts through which the rows were paid; none narrows nothing. */
  paymentTypeIds?: readonly number[];
}

export interface LoanRow {
  id: number;
  loanAccountId: number;
  accountName: string;
  txnType: number;
  date: string;
  created: string;
  principal: number;
  interest: number;
  /** The money that moved. */
  amount: number;
  description: string;
  paymentTypeId: number;
  createdBy: number | null;
}

const LOAN_TYPES = Object.values(LoanTxnType);
/** What a close of the books carries forward moved no money. */
const DAY_BOOK_LOAN_TYPES = LOAN_TYPES.filter((type) => type !== LoanTxnType.CARRY_FORWARD);

/** The rows of loans that moved money, newest first. */
export function loanRows(db: DataSource, { createdBy = 0, paymentTypeIds = [], ...query }: LoanQuery): LoanRow[] {
  return db.all<LoanRow>(
    `SELECT loan_txn_id AS id, loan_account_id AS loanAccountId, ${orEmpty('loan_account_name')} AS accountName,
       loan_txn_type AS txnType, ${dayColumn('txn_date')} AS date, ${orEmpty('loan_txn_created_date')} AS created,
       ${orZero('principal_amount')} AS principal, ${orZero('interest_amount')} AS interest,
       ${orZero(LOAN_AMOUNT)} AS amount, ${orEmpty('txn_desc')} AS description,
       ${orZero('payment_acc_id')} AS paymentTypeId, t.created_by AS createdBy
     FROM loan_transactions AS t LEFT JOIN loan_accounts USING (loan_account_id)
     WHERE loan_txn_type IN (${DAY_BOOK_LOAN_TYPES}) ${buildDateRangeClause(query)} ${buildFirmClause(query, 'firm_id')}
       ${idClause({ createdBy }, 'createdBy', 't.created_by')} ${paymentTypeClause(paymentTypeIds, 'payment_acc_id')}
     ORDER BY date DESC, loan_txn_created_date DESC, loan_txn_id DESC`,
    { ...query, createdBy, paymentTypeIds: JSON.stringify(paymentTypeIds) },
  );
}

const COST_LABELS: Readonly<Record<number, (accountName: string) => string>> = {
  [LoanTxnType.EMI]: interestName,
  [LoanTxnType.PROCESSING_FEE]: (accountName) => `Processing Fee for [${accountName}]`,
  [LoanTxnType.CHARGE]: (accountName) => `Charges on Loan for [${accountName}]`,
};

/** What counts as an expense: interest, fees and charges. */
const CUSTOM_LOAN_TYPES = Object.keys(COST_LABELS).map(Number);

/** The rows of those types, each with its rounded cost and a label. */
export function loanCosts(db: DataSource, query: LoanQuery): (LoanRow & { cost: number; label: string })[] {
  const { roundAmount } = reportRounding(db);
  return loanRows(db, query)
    .filter(({ txnType }) => CUSTOM_LOAN_TYPES.includes(txnType))
    .map((row) => ({
      ...row,
      cost: roundAmount(row.txnType === LoanTxnType.EMI ? row.interest : row.principal),
      label: COST_LABELS[row.txnType]!(row.accountName),
    }));
}
