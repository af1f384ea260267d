import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { moneyCol, qtyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { EXPENSE_GRAPH_FIELDS, SALE_GRAPH_FIELDS } from '@shared/reports/rows/graphs';

export interface TrendConfig {
  id: 'sale-graph' | 'expense-graph';
  title: string;
  description: string;
  gridId: string;
  tone: 'chart1' | 'chart2';
  /** Summed into each period. The chart draws `amount`. */
  fields: readonly string[];
  columns: readonly GridColumn[];
  valueLabel: string;
  peakWord: string;
  /** The report that a period opens, and the filters that it shares with the chart. */
  detailRoute: string;
  detailParams: readonly string[];
  emptyTitle: string;
  emptyDescription: string;
}

const PERIOD = textCol('period', 'Period', { flex: 1, minWidth: 160, sortable: false });

export const saleGraphConfig: TrendConfig = {
  id: 'sale-graph',
  title: 'Sale Graph',
  description: 'Net sales (sales minus sale returns) over time.',
  gridId: 'report_sale_graph',
  tone: 'chart1',
  fields: SALE_GRAPH_FIELDS,
  columns: [
    PERIOD,
    qtyCol('invoices', 'Invoices'),
    moneyCol('sales', 'Sales', { width: 170 }),
    moneyCol('returns', 'Sale Returns', { width: 170 }),
    moneyCol('amount', 'Net Sales', { width: 180 }),
  ],
  valueLabel: 'Net Sales',
  peakWord: 'Best',
  detailRoute: '/reports/sale',
  detailParams: ['firmId', 'createdBy'],
  emptyTitle: 'No Sales',
  emptyDescription: 'No sales found for the selected period.',
};

export const expenseGraphConfig: TrendConfig = {
  id: 'expense-graph',
  title: 'Expense Graph',
  description: 'Expenses, including loan interest, fees and charges, over time.',
  gridId: 'report_expense_graph',
  tone: 'chart2',
  fields: EXPENSE_GRAPH_FIELDS,
  columns: [
    PERIOD,
    moneyCol('expense', 'Expenses', { width: 170 }),
    moneyCol('loan', 'Loan Interest & Charges', { width: 200 }),
    moneyCol('amount', 'Total Expense', { width: 180 }),
  ],
  valueLabel: 'Total Expense',
  peakWord: 'Highest',
  detailRoute: '/reports/expense',
  detailParams: ['firmId'],
  emptyTitle: 'No Expenses',
  emptyDescription: 'No expenses found for the selected period.',
};
