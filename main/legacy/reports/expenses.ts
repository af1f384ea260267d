/*
 * Wraps the expense and other-income loaders in functions with positional arguments. The arguments
 * are gathered into a query by the shared helpers, either through ofFirm or by hand where a report
 * takes more than a period and a firm. The two transaction lists answer a party of 0 themselves,
 * before a loader is involved.
 */
import { loadExpenseCategoryReport } from '@main/data-loader/expense-categories';
import { loadExpenseItemReport, loadIncomeItemReport } from '@main/data-loader/expense-income-items';
import { loadTransactionsForExpenseReport } from '@main/data-loader/expenses';
import { loadExpenseGraph } from '@main/data-loader/graphs';
import { loadIncomeCategoryReport, loadTransactionsForIncomeReport } from '@main/data-loader/other-income';
import type { DataSource } from '@main/db/data-source';
import { toNum } from '@shared/format/lenient-numbers';
import { type Id, ofFirm, query, type ReportDay, type TradeFilters } from './arguments';

/**
 * Matches what the expense list sends when its filters are omitted. The array is one shared object
 * handed out on each graph call, so it must not be changed in place.
 */
export const NO_EXPENSE_FILTERS = { expenseType: '', paymentTypeIds: [], paymentStatus: 0 };

/** In the two lists, everybody is -1 and a party of 0 finds nothing. */
export const expenses = {
  loadExpenseGraph: ofFirm((db, asked) => loadExpenseGraph(db, { ...asked, ...NO_EXPENSE_FILTERS }, true)),
  // The underscored parameters are unused placeholders that keep createdBy and expenseType in
  // their positions.
  loadTransactionsForExpenseReport(
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    nameId = -1,
    firmId?: Id,
    _loanAccountName?: string,
    _latestFirst?: boolean,
    createdBy?: Id,
    expenseType?: Id,
    { categoryId, paymentTypeIds = [], paymentStatus = 0 }: TradeFilters & { categoryId?: Id } = {},
  ) {
    // Must precede the loader call, which would otherwise receive 0 as a party id.
    if (nameId === 0) return [];
    // An expense type of 0 or NaN turns into the empty string, while 3 turns into '3'.
    return loadTransactionsForExpenseReport(db, {
      ...query(from, to, { nameId, firmId, createdBy, categoryId }),
      expenseType: String(toNum(expenseType) || ''),
      paymentTypeIds,
      paymentStatus,
    });
  },
  loadTransactionsForIncomeReport: (db: DataSource, from?: ReportDay, to?: ReportDay, nameId = -1, firmId?: Id) =>
    nameId === 0 ? [] : loadTransactionsForIncomeReport(db, query(from, to, { nameId, firmId })),
  loadTransactionsForExpenseCategoryReport: (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    firmId?: Id,
    createdBy?: Id,
    allowLoanTxns = true,
  ) => loadExpenseCategoryReport(db, query(from, to, { firmId, createdBy }), allowLoanTxns),
  loadTransactionsForIncomeCategoryReport: ofFirm(loadIncomeCategoryReport),
  getExpenseItemReportList: (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id, createdBy?: Id) =>
    loadExpenseItemReport(db, query(from, to, { firmId, createdBy })),
  getIncomeItemReportList: ofFirm(loadIncomeItemReport),
};
