import type { DataSource } from '@main/db/data-source';
import { dayColumn } from '@main/db/sql';
import { daysBetween, isDay } from '@shared/format/days';
import { LoanTxnType } from '@shared/loans/loan-rules';
import {
  EXPENSE_GRAPH_FIELDS,
  type ExpenseGraphFigures,
  type ExpenseGraphRow,
  type GraphRow,
  SALE_GRAPH_FIELDS,
  type SaleGraphRow,
} from '@shared/reports/rows/graphs';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { buildDateRangeClause, buildFirmClause, idClause, txnClause } from './rules/clauses';
import { TXN_TOTAL } from './rules/columns';
import { CUSTOM_LOAN_TYPES } from './rules/loan-rows';
import type { Period, Query } from './rules/query';
import { netTotal, SALE_TYPES } from './rules/trade';

type GraphQuery = Query<'firmId' | 'createdBy'>;
type Dated<Figures> = { date: string } & Figures;

/** A row for every day, from the rows of the days with figures, oldest first. Without any there is nothing to draw. */
function fillGraphDays<Field extends string>(
  rows: readonly Dated<Record<NoInfer<Field>, number>>[],
  { fromDate, toDate }: Period,
  fields: readonly Field[],
): GraphRow<Record<Field, number>>[] {
  const byDay = new Map(rows.filter(({ date }) => isDay(date)).map((row) => [row.date, row]));
  const days = [...byDay.keys()];
  if (days.length === 0) return [];
  const nothing = Object.fromEntries(fields.map((field) => [field, 0])) as Record<Field, number>;
  return daysBetween(fromDate || days[0]!, toDate || days.at(-1)!).map((date) => ({
    id: date,
    ...(byDay.get(date) ?? { date, ...nothing }),
  }));
}

export function loadSaleGraph(db: DataSource, query: GraphQuery): SaleGraphRow[] {
  const days = db.all<Omit<SaleGraphRow, 'id'>>(
    `SELECT ${dayColumn('txn_date')} AS date, sum(txn_type = ${Type.TXN_TYPE_SALE}) AS invoices,
       total(${TXN_TOTAL}) FILTER (WHERE txn_type = ${Type.TXN_TYPE_SALE}) AS sales,
       total(${TXN_TOTAL}) FILTER (WHERE txn_type = ${Type.TXN_TYPE_SALE_RETURN}) AS returns,
       ${netTotal(TXN_TOTAL, SALE_TYPES)} AS amount
     FROM kb_transactions AS t WHERE txn_type IN (${SALE_TYPES}) ${txnClause(query, 'firmId', 'createdBy')}
     GROUP BY 1 ORDER BY 1`,
    query,
  );
  return fillGraphDays(days, query, SALE_GRAPH_FIELDS);
}

/** The days with an expense or a cost of a loan: the interest of an EMI, a fee, a charge. */
export const getExpenseForGraph = (db: DataSource, query: GraphQuery, withLoans: boolean) =>
  db.all<Dated<ExpenseGraphFigures>>(
    `SELECT date, total(expense) AS expense, total(loan) AS loan, total(expense) + total(loan) AS amount FROM (
       SELECT ${dayColumn('txn_date')} AS date, ${TXN_TOTAL} AS expense, 0 AS loan FROM kb_transactions AS t
       WHERE txn_type = ${Type.TXN_TYPE_EXPENSE} ${txnClause(query, 'firmId', 'createdBy')}
       UNION ALL
       SELECT ${dayColumn('txn_date')}, 0, iif(loan_txn_type = ${LoanTxnType.EMI}, interest_amount, principal_amount)
       FROM loan_transactions AS t LEFT JOIN loan_accounts USING (loan_account_id)
       WHERE @withLoans AND loan_txn_type IN (${CUSTOM_LOAN_TYPES})
         ${buildDateRangeClause(query)} ${buildFirmClause(query, 'firm_id')} ${idClause(query, 'createdBy', 't.created_by')})
     GROUP BY 1 ORDER BY 1`,
    { ...query, withLoans: Number(withLoans) },
  );

export const loadExpenseGraph = (db: DataSource, query: GraphQuery, withLoans: boolean): ExpenseGraphRow[] =>
  fillGraphDays(getExpenseForGraph(db, query, withLoans), query, EXPENSE_GRAPH_FIELDS);
