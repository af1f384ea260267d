/*
 * Answers the reports on expenses and other income. The shared frame turns the sent filters into a
 * query, a loader fetches the rows, and the result goes back in the common envelope. The expense
 * reports replace the creator in that query with the one that `reportCreatedBy` settles on, and
 * some also tell their loader whether a salesman is signed in.
 */
import { loadExpenseCategoryReport } from '@main/data-loader/expense-categories';
import { loadExpenseItemReport, loadIncomeItemReport } from '@main/data-loader/expense-income-items';
import { type ExpenseQuery, loadTransactionsForExpenseReport } from '@main/data-loader/expenses';
import { loadExpenseGraph } from '@main/data-loader/graphs';
import { loadIncomeCategoryReport, loadTransactionsForIncomeReport } from '@main/data-loader/other-income';
import { totalsOf } from '@main/data-loader/rules/figures';
import { idList, type ReportQuery } from '@main/data-loader/rules/query';
import { isSalesmanSession, reportCreatedBy } from '@main/repositories/users/own-records';
import { blank, sumOf, toNum } from '@shared/format/lenient-numbers';
import type { ReportFilters } from '@shared/reports/report-result';
import { EXPENSE_GRAPH_FIELDS } from '@shared/reports/rows/graphs';
import type { Handlers } from '../area';
import { plainReport, report, wrapResult } from './frame';

export const expenseReports = {
  REPORT_EXPENSE_GET: report((db, query, filters) => {
    // Looks at the filter as it was sent, where 0 and a missing value can still be told apart.
    // Both 0 and '0' give an empty list with totals of 0, without a query.
    const rows = asksForNobody(filters) ? [] : loadTransactionsForExpenseReport(db, expenseFilters(query, filters));
    const summary = {
      totalAmount: sumOf(rows, (row) => row.amount),
      totalBalance: sumOf(rows, (row) => row.currentBalance),
    };
    return wrapResult(rows, summary, 'expense', filters);
  }),
  REPORT_EXPENSE_GRAPH_GET: report((db, query, filters) => {
    // The session is read anew for each request, so a change of user takes effect with the next
    // report.
    const days = loadExpenseGraph(db, expenseFilters(query, filters), !isSalesmanSession());
    // The totals are added up from the loaded days themselves, so they cover exactly what the
    // graph shows.
    return wrapResult(days, totalsOf(days, EXPENSE_GRAPH_FIELDS), 'expense-graph', filters);
  }),
  REPORT_EXPENSE_CATEGORY_GET: plainReport('expense-category', (db, query, filters) =>
    loadExpenseCategoryReport(db, { ...query, createdBy: reportCreatedBy(filters) }, !isSalesmanSession()),
  ),
  REPORT_EXPENSE_ITEM_GET: plainReport('expense-item', (db, query, filters) =>
    loadExpenseItemReport(db, { ...query, createdBy: reportCreatedBy(filters) }),
  ),
  REPORT_OTHER_INCOME_GET: report((db, query, filters) => {
    const rows = asksForNobody(filters) ? [] : loadTransactionsForIncomeReport(db, query);
    return wrapResult(rows, { totalAmount: sumOf(rows, (row) => row.amount) }, 'other-income', filters);
  }),
  REPORT_INCOME_CATEGORY_GET: plainReport('income-category', loadIncomeCategoryReport),
  REPORT_INCOME_ITEM_GET: plainReport('income-item', loadIncomeItemReport),
} satisfies Handlers;

/** In these two lists a `nameId` of 0 finds nothing; to see everything, it is left out. */
const asksForNobody = ({ nameId }: ReportFilters): boolean => !blank(nameId) && Number(nameId) === 0;

/**
 * The order matters: `createdBy` stands after the spread and so replaces the one in the query. A
 * missing `expenseType` becomes empty text, so the loader always gets a string.
 */
const expenseFilters = (query: ReportQuery, filters: ReportFilters): ExpenseQuery => ({
  ...query,
  createdBy: reportCreatedBy(filters),
  expenseType: String(filters.expenseType ?? ''),
  paymentTypeIds: idList(filters.paymentTypeId),
  paymentStatus: toNum(filters.paymentStatus),
});
