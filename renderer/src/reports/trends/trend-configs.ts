import {
  type FieldOf,
  moneyCol,
  qtyCol,
  type ReportColumn,
  textCol,
} from '@renderer/foundation/reports/report-columns';
import type { ReportRoute } from '@shared/reports/registry';
import { EXPENSE_GRAPH_FIELDS, SALE_GRAPH_FIELDS } from '@shared/reports/rows/graphs';
import { REPORT_DEFINITIONS } from '../filters/definitions';
import type { GraphPeriod } from './graph-periods';

/** The theme's token for each chart. */
export const TREND_COLORS = { sale: 'chart1', expense: 'chart2' } as const;

export interface TrendConfig {
  definitionRoute: ReportRoute<'sale-graph' | 'expense-graph'>;
  title: string;
  description: string;
  gridId: string;
  tone: keyof typeof TREND_COLORS;
  /** Summed into each period. The chart draws `amount`. */
  fields: readonly string[];
  columns: readonly ReportColumn<FieldOf<GraphPeriod>>[];
  valueLabel: string;
  peakLabel: (unit: string) => string;
  /** The report that a period opens, and the filters that it shares with the chart. */
  detailRoute: string;
  detailParams: readonly string[];
  emptyTitle: string;
  emptyDescription: string;
}

const PERIOD = textCol('period', 'Period', { flex: 1, minWidth: 160, sortable: false });

export const saleGraphConfig: TrendConfig = {
  definitionRoute: '/reports/sale-graph',
  title: 'Sale Graph',
  description: 'Net sales (sales minus sale returns) over time.',
  gridId: 'report_sale_graph',
  tone: 'sale',
  fields: SALE_GRAPH_FIELDS,
  columns: [
    PERIOD,
    qtyCol('invoices', 'Invoices'),
    moneyCol('sales', 'Sales', { width: 170 }),
    moneyCol('returns', 'Sale Returns', { width: 170 }),
    moneyCol('amount', 'Net Sales', { width: 180 }),
  ],
  valueLabel: 'Net Sales',
  peakLabel: (unit) => `Best ${unit}`,
  detailRoute: '/reports/sale',
  detailParams: REPORT_DEFINITIONS.sale.map(({ key }) => key),
  emptyTitle: 'No Sales',
  emptyDescription: 'No sales found for the selected period.',
};

export const expenseGraphConfig: TrendConfig = {
  definitionRoute: '/reports/expense-graph',
  title: 'Expense Graph',
  description: 'Expenses, including loan interest, fees and charges, over time.',
  gridId: 'report_expense_graph',
  tone: 'expense',
  fields: EXPENSE_GRAPH_FIELDS,
  columns: [
    PERIOD,
    moneyCol('expense', 'Expenses', { width: 170 }),
    moneyCol('loan', 'Loan Interest & Charges', { width: 200 }),
    moneyCol('amount', 'Total Expense', { width: 180 }),
  ],
  valueLabel: 'Total Expense',
  peakLabel: (unit) => `Highest ${unit}`,
  detailRoute: '/reports/expense',
  detailParams: REPORT_DEFINITIONS.expense.map(({ key }) => key),
  emptyTitle: 'No Expenses',
  emptyDescription: 'No expenses found for the selected period.',
};
