import { type Translate, useReportText } from '@renderer/foundation/grid/report-texts';
import { dateCol, moneyCol, refNumberCol, textCol } from '@renderer/foundation/reports/report-columns';
import { useTimeOn } from '@renderer/foundation/settings/time-of-day';
import { useMemo } from 'react';
import { dateTimeCol } from '../date-time-column';
import { DESCRIPTION_OPTION, ITEM_DETAILS_OPTION, usePrintOptions } from '../frame/print-options';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useItemsOn, useRefNumbersOn } from '../report-settings';
import { transactionRowRoute } from '../row-links';
import { fieldSum } from '../row-sums';
import { useOrderTypeSubtitle } from './use-order-type-subtitle';

const TOTAL_FIELDS = ['totalAmount', 'advance', 'balance'];

const columnsOf = (timeOn: boolean, numbersOn: boolean, text: Translate) => [
  dateTimeCol('txnDate', timeOn ? 170 : 120, timeOn),
  ...(numbersOn ? [refNumberCol('refNo', 'Order No.', { width: 120 })] : []),
  textCol('partyName', 'Name', { flex: 1, minWidth: 180 }),
  dateCol('dueDate', 'Due Date'),
  textCol('status', 'Status', { valueGetter: text }),
  textCol('orderType', 'Type', { width: 140, valueGetter: text }),
  moneyCol('totalAmount', 'Total', { width: 140 }),
  moneyCol('advance', 'Advance', { width: 140 }),
  moneyCol('balance', 'Balance', { width: 140 }),
];

export function OrderTxnReport() {
  const report = useReport('/reports/order-txn', { defaultPeriod: 'thisMonth' });
  const { rows } = report;
  const text = useReportText();
  const timeOn = useTimeOn();
  const numbersOn = useRefNumbersOn();
  const columns = useMemo(() => columnsOf(timeOn, numbersOn, text), [timeOn, numbersOn, text]);
  const summary = useMemo(
    () => [{ label: 'Total Amount', value: fieldSum(rows, 'totalAmount'), totalField: 'totalAmount' }],
    [rows],
  );
  const subtitle = useOrderTypeSubtitle(report.payload?.orderType);
  const printOptions = usePrintOptions([useItemsOn() && ITEM_DETAILS_OPTION, DESCRIPTION_OPTION]);
  return (
    <ReportLayout
      report={report}
      description="Sale orders or purchase orders of the period with their advance and balance. Click an order to open it."
      columns={columns}
      totalFields={TOTAL_FIELDS}
      summary={summary}
      documentSubtitle={subtitle}
      printOptions={printOptions}
    >
      <ReportGrid
        gridId="report_order_txn"
        rows={rows}
        rowLink={transactionRowRoute}
        emptyTitle="No Order Transactions"
      />
    </ReportLayout>
  );
}
