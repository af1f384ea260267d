import { type Translate, useReportText } from '@renderer/foundation/grid/report-texts';
import { dateCol, moneyCol, refNumberCol, textCol } from '@renderer/foundation/reports/report-columns';
import { useTimeOn } from '@renderer/foundation/settings/time-of-day';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { ExpenseReportRow } from '@shared/reports/rows/expenses';
import { dueDaysFrom, isOverdue } from '@shared/transactions/overdue';
import { useMemo } from 'react';
import { dateTimeCol } from '../date-time-column';
import {
  DESCRIPTION_OPTION,
  ITEM_DETAILS_OPTION,
  PAYMENT_STATUS_OPTION,
  type ReportPrintOptionsMenu,
  usePrintOptions,
} from '../frame/print-options';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useBillToBill, useItemsOn, useOverdueLabel, useRefNumbersOn } from '../report-settings';
import { loanTxnLink } from '../row-links';
import { fieldSum } from '../row-sums';
import { expenseGraphConfig } from '../trends/trend-configs';
import { TableOrTrend } from '../trends/trend-graph-report';
import { useAddExpense } from './use-add-expense';

const TOTAL_FIELDS = ['amount', 'currentBalance'];

const DUE_DATE = dateCol('dueDate', 'Due Date', { valueGetter: (day, { name }) => (name ? day : '') });

function statusText(row: ExpenseReportRow, text: Translate, overdueLabel?: (days: number) => string) {
  const days = dueDaysFrom(row.dueDate);
  return overdueLabel && isOverdue(row.paymentStatus, days > 0) ? overdueLabel(days) : text(row.status);
}

function useColumns() {
  const text = useReportText();
  const timeOn = useTimeOn();
  const numbersOn = useRefNumbersOn();
  const billToBill = useBillToBill();
  const overdueLabel = useOverdueLabel();
  return useMemo(
    () => [
      dateTimeCol('date', timeOn ? 170 : 130, timeOn),
      ...(numbersOn ? [refNumberCol('txnRefNumber', 'Exp No.', { width: 100 })] : []),
      textCol('name', 'Party', { flex: 1, minWidth: 150 }),
      textCol('categoryName', 'Category Name', { flex: 1, minWidth: 180 }),
      textCol('paymentTypeName', 'Payment Type', { width: 140 }),
      moneyCol('amount', 'Amount', { width: 140 }),
      moneyCol('currentBalance', 'Balance Due', { width: 140 }),
      ...(overdueLabel ? [DUE_DATE] : []),
      ...(billToBill
        ? [textCol('status', 'Status', { valueGetter: (_status, row) => statusText(row, text, overdueLabel) })]
        : []),
    ],
    [text, timeOn, numbersOn, billToBill, overdueLabel],
  );
}

const rowLink = ({ loanAccountId, txnId }: ExpenseReportRow) =>
  loanAccountId ? loanTxnLink({ loanAccountId, loanTxnId: txnId }) : txnPreviewRoute(txnId);

export function ExpenseReport() {
  // Held here, so that the ticks outlast a look at the chart.
  const printOptions = usePrintOptions([
    useItemsOn() && ITEM_DETAILS_OPTION,
    DESCRIPTION_OPTION,
    useBillToBill() && PAYMENT_STATUS_OPTION,
  ]);
  return (
    <TableOrTrend config={expenseGraphConfig}>
      <ExpenseTable printOptions={printOptions} />
    </TableOrTrend>
  );
}

function ExpenseTable({ printOptions }: { printOptions: ReportPrintOptionsMenu }) {
  const report = useReport('/reports/expense');
  const { rows } = report;
  const columns = useColumns();
  const addExpense = useAddExpense();
  const summary = useMemo(
    () => [
      { label: 'Total Amount', value: fieldSum(rows, 'amount'), totalField: 'amount' },
      { label: 'Balance Due', value: fieldSum(rows, 'currentBalance'), totalField: 'currentBalance' },
    ],
    [rows],
  );
  return (
    <ReportLayout
      report={report}
      columns={columns}
      totalFields={TOTAL_FIELDS}
      summary={summary}
      printOptions={printOptions}
      createAction={addExpense}
      chartParams={expenseGraphConfig.detailParams}
    >
      <ReportGrid gridId="report_expense" rows={rows} rowLink={rowLink} emptyTitle="No Expenses Found" />
    </ReportLayout>
  );
}
