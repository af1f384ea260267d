import { moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { useTimeOn } from '@renderer/foundation/settings/time-of-day';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { useMemo } from 'react';
import { dateTimeCol } from '../date-time-column';
import { DESCRIPTION_OPTION, ITEM_DETAILS_OPTION, usePrintOptions } from '../frame/print-options';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useItemsOn } from '../report-settings';
import { fieldSum } from '../row-sums';

const TOTAL_FIELDS = ['amount'];

const columnsOf = (timeOn: boolean) => [
  dateTimeCol('date', 170, timeOn),
  textCol('categoryName', 'Income Category', { flex: 1, minWidth: 220 }),
  moneyCol('amount', 'Paid Amount', { width: 180 }),
  textCol('description', 'Description', { flex: 1, minWidth: 200 }),
];

export function OtherIncomeReport() {
  const report = useReport('/reports/other-income');
  const { rows } = report;
  const timeOn = useTimeOn();
  const columns = useMemo(() => columnsOf(timeOn), [timeOn]);
  const summary = useMemo(() => [{ label: 'Total Income', value: fieldSum(rows, 'amount') }], [rows]);
  const printOptions = usePrintOptions([useItemsOn() && ITEM_DETAILS_OPTION, DESCRIPTION_OPTION]);
  return (
    <ReportLayout
      report={report}
      columns={columns}
      totalFields={TOTAL_FIELDS}
      summary={summary}
      printOptions={printOptions}
    >
      <ReportGrid
        gridId="report_other_income"
        rows={rows}
        rowLink={({ txnId }) => txnPreviewRoute(txnId)}
        emptyTitle="No Other Income Found"
      />
    </ReportLayout>
  );
}
