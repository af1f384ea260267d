import { dateCol, moneyCol, refNumberCol, textCol } from '@renderer/foundation/reports/report-columns';
import { useMemo } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { transactionRowRoute } from '../row-links';
import { fieldSum } from '../row-sums';

const COLUMNS = [
  dateCol('date', 'Date'),
  textCol('name', 'Name', { flex: 1, minWidth: 200 }),
  refNumberCol('refNo', 'Ref No', { width: 110 }),
  textCol('typeName', 'Type', { width: 170 }),
  moneyCol('total', 'Total', { width: 140 }),
  moneyCol('cashIn', 'Money In', { width: 140 }),
  moneyCol('cashOut', 'Money Out', { width: 140 }),
  textCol('description', 'Description', { flex: 1, minWidth: 150 }),
];
const TOTAL_FIELDS = ['cashIn', 'cashOut'];

export function DayBookReport() {
  const report = useReport('/reports/daybook', { defaultPeriod: 'today' });
  const { rows } = report;
  const summary = useMemo(() => {
    const moneyIn = fieldSum(rows, 'cashIn');
    const moneyOut = fieldSum(rows, 'cashOut');
    return [
      { label: 'Total Money In', value: moneyIn, totalField: 'cashIn' },
      { label: 'Total Money Out', value: moneyOut, totalField: 'cashOut' },
      { label: 'Total Money In - Total Money Out', short: 'Net money in', value: moneyIn - moneyOut, accounting: true },
    ];
  }, [rows]);
  return (
    <ReportLayout report={report} columns={COLUMNS} totalFields={TOTAL_FIELDS} summary={summary}>
      <ReportGrid
        gridId="report_day_book"
        rows={rows}
        rowLink={transactionRowRoute}
        emptyTitle="No Day Book Transactions"
      />
    </ReportLayout>
  );
}
