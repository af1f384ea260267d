/*
 * Turns the rows of the sale and expense reports into one row per day for a chart. The loaders
 * fetch report rows, figuresByDay adds them up in a map keyed by date, and fillGraphDays lays that
 * map over the days of the period, with zeros where a day has no entry. getExpenseForGraph stops
 * at the map, so its result has no filled days and no order to rely on.
 */
import type { DataSource } from '@main/db/data-source';
import { daysBetween, isDay } from '@shared/format/days';
import {
  EXPENSE_GRAPH_FIELDS,
  type ExpenseGraphFigures,
  type ExpenseGraphRow,
  type GraphRow,
  SALE_GRAPH_FIELDS,
  type SaleGraphRow,
} from '@shared/reports/rows/graphs';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { type ExpenseQuery, loadTransactionsForExpenseReport } from './expenses';
import { entryOf } from './rules/figures';
import type { Period } from './rules/query';
import { SALE_TYPES } from './rules/trade';
import { loadSalePurchaseRows, type SalePurchaseQuery } from './sale-purchase';

/** A chart draws the rows of its report, so whatever narrows the one narrows the other. */
function figuresByDay<Row extends { date: string }, Field extends string>(
  rows: readonly Row[],
  fields: readonly Field[],
  figuresOf: (row: Row) => Partial<Record<Field, number>>,
): Map<string, Record<Field, number>> {
  // Makes a new object per day, because the loop adds to it in place; one shared object would mix
  // the sums of different days.
  const nothing = () => Object.fromEntries(fields.map((field) => [field, 0])) as Record<Field, number>;
  const days = new Map<string, Record<Field, number>>();
  for (const row of rows) {
    const day = entryOf(days, row.date, nothing);
    const figures = figuresOf(row);
    // A figure that figuresOf leaves out counts as 0, which lets a return omit invoices and sales.
    for (const field of fields) day[field] += figures[field] ?? 0;
  }
  return days;
}

/** A row for every day. Without any that has figures there is nothing to draw. */
function fillGraphDays<Field extends string>(
  byDay: ReadonlyMap<string, Record<Field, number>>,
  { fromDate, toDate }: Period,
  fields: readonly Field[],
): GraphRow<Record<Field, number>>[] {
  // Sorted, since the first and last of these days stand in for an open end of the period.
  const days = [...byDay.keys()].filter(isDay).sort();
  if (days.length === 0) return [];
  // One object will do here, as each row spreads a copy of it.
  const nothing = Object.fromEntries(fields.map((field) => [field, 0])) as Record<Field, number>;
  return daysBetween(fromDate || days[0]!, toDate || days.at(-1)!, days).map((date) => ({
    id: date,
    date,
    ...(byDay.get(date) ?? nothing),
  }));
}

export function loadSaleGraph(db: DataSource, query: SalePurchaseQuery): SaleGraphRow[] {
  // A sale of 100 and a return of 30 on one day give invoices 1, sales 100, returns 30 and amount
  // 70. The return does not lower the number of invoices.
  const days = figuresByDay(loadSalePurchaseRows(db, SALE_TYPES, query), SALE_GRAPH_FIELDS, ({ txnType, total }) =>
    txnType === Type.TXN_TYPE_SALE ? { invoices: 1, sales: total, amount: total } : { returns: total, amount: -total },
  );
  return fillGraphDays(days, query, SALE_GRAPH_FIELDS);
}

/** The days with an expense or a cost of a loan: the interest of an EMI, a fee, a charge. */
export function getExpenseForGraph(
  db: DataSource,
  query: ExpenseQuery,
  withLoans: boolean,
): Map<string, ExpenseGraphFigures> {
  const rows = loadTransactionsForExpenseReport(db, query).filter(({ loanAccountId }) => withLoans || !loanAccountId);
  // Each row counts twice: under its own kind and in amount, so amount stays the sum of loan and
  // expense.
  return figuresByDay(rows, EXPENSE_GRAPH_FIELDS, ({ loanAccountId, amount }) => ({
    [loanAccountId ? 'loan' : 'expense']: amount,
    amount,
  }));
}

export const loadExpenseGraph = (db: DataSource, query: ExpenseQuery, withLoans: boolean): ExpenseGraphRow[] =>
  fillGraphDays(getExpenseForGraph(db, query, withLoans), query, EXPENSE_GRAPH_FIELDS);
