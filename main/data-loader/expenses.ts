import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { todayYmd } from '@shared/format/days';
import type { ExpenseReportRow } from '@shared/reports/rows/expenses';
import { ExpenseCatergoryType } from '@shared/vocabulary/expense-types';
import { TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { HAS_OPEN_STATUS_CLAUSE, idClause, paymentStatusClause, paymentTypeClause, txnClause } from './rules/clauses';
import { JOIN_PARTY, orEmpty, TXN_TOTAL } from './rules/columns';
import { itemDetailsByTxn } from './rules/item-details';
import { loanCosts } from './rules/loan-rows';
import { accountLookup } from './rules/names';
import type { Query } from './rules/query';

export interface ExpenseQuery extends Query<'nameId' | 'firmId' | 'createdBy' | 'categoryId'> {
  /** One of `ExpenseCatergoryType`, or empty for both. */
  expenseType: string;
  paymentTypeIds: number[];
  paymentStatus: number;
}

const { DIRECT_EXPENSE, INDIRECT_EXPENSE } = ExpenseCatergoryType;

const EXPENSE_TYPE_CLAUSES: Readonly<Record<string, string>> = {
  [DIRECT_EXPENSE]: ` AND category.name_expense_type IS NOT '${INDIRECT_EXPENSE}'`,
  [INDIRECT_EXPENSE]: ` AND category.name_expense_type = '${INDIRECT_EXPENSE}'`,
};

/** The expenses as they were entered, then the costs of loans, unless a filter asks for what only an expense has. */
export function loadTransactionsForExpenseReport(db: DataSource, query: ExpenseQuery): ExpenseReportRow[] {
  const onlyExpenses = query.nameId > 0 || query.expenseType || query.categoryId > 0 || query.paymentStatus !== 0;
  return [...expenseRows(db, query), ...(onlyExpenses ? [] : loanCostRows(db, query))];
}

function expenseRows(db: DataSource, query: ExpenseQuery): ExpenseReportRow[] {
  const rows = db.all<ExpenseReportRow>(
    `SELECT 'txn-' || txn_id AS id, txn_id AS txnId, txn_type AS txnType, NULL AS loanAccountId,
       ${dayColumn('txn_date')} AS date, ${orZero('txn_time')} AS time, ${orEmpty('txn_ref_number_char')} AS txnRefNumber,
       trim(${orEmpty('party.full_name')}) AS name, ${orZero('txn_category_id')} AS categoryId,
       trim(${orEmpty('category.full_name')}) AS categoryName, ${orEmpty('txn_description')} AS description,
       '' AS itemDetails, ${orZero('txn_payment_type_id')} AS paymentTypeId, ${orEmpty('paymentType_name')} AS paymentTypeName,
       ${orZero('txn_cash_amount')} AS cashAmount, ${TXN_TOTAL} AS amount, ${orZero('txn_current_balance')} AS currentBalance,
       ${dayColumn('txn_due_date')} AS dueDate, ${orEmpty('txn_payment_status')} AS paymentStatus, txn_status AS txnStatus,
       '' AS status, t.created_by AS createdBy
     FROM kb_transactions AS t ${JOIN_PARTY} LEFT JOIN kb_names AS category ON category.name_id = txn_category_id
       LEFT JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id
     WHERE txn_type = ${Type.TXN_TYPE_EXPENSE} ${txnClause(query, 'nameId', 'firmId', 'createdBy')} ${HAS_OPEN_STATUS_CLAUSE}
       ${EXPENSE_TYPE_CLAUSES[query.expenseType] ?? ''} ${idClause(query, 'categoryId', 'txn_category_id')}
       ${paymentTypeClause(query.paymentTypeIds)} ${paymentStatusClause(query.paymentStatus, 'missingNeverDue')}
     ORDER BY txn_id`,
    { ...query, paymentTypeIds: JSON.stringify(query.paymentTypeIds), today: todayYmd() },
  );
  const itemDetails = itemDetailsByTxn(db, rows);
  for (const row of rows) {
    row.itemDetails = itemDetails.get(row.txnId) ?? '';
    row.status = Status.getPaymentStatusForUI(row.txnType, row.paymentStatus);
  }
  return rows;
}

function loanCostRows(db: DataSource, query: ExpenseQuery): ExpenseReportRow[] {
  const accountName = accountLookup(db);
  return loanCosts(db, query).map((loan) => ({
    id: `loan-${loan.id}`,
    txnId: loan.id,
    txnType: loan.txnType,
    loanAccountId: loan.loanAccountId,
    date: loan.date,
    time: 0,
    txnRefNumber: '',
    name: '',
    categoryId: 0,
    categoryName: loan.label,
    description: '',
    itemDetails: '',
    paymentTypeId: loan.paymentTypeId,
    paymentTypeName: accountName(loan.paymentTypeId),
    cashAmount: loan.cost,
    amount: loan.cost,
    currentBalance: 0,
    dueDate: '',
    paymentStatus: '',
    txnStatus: '',
    // The costs of a loan are entered when they are paid.
    status: Status.getPaymentStatusForUI(loan.txnType, Status.PAID),
    createdBy: loan.createdBy,
  }));
}
