import { dateCol, moneyCol, refNumberCol, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { useEffect, useMemo } from 'react';
import { useSearchParams } from 'react-router';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useBillToBill, useOverdueLabel } from '../report-settings';
import { transactionRowRoute } from '../row-links';
import { fieldSum } from '../row-sums';
import { overdueStatusColumn } from './status-column';
import { useAdditionalFieldFilter } from './use-additional-field-filter';

const columnsOf = (billToBill: boolean, overdueLabel?: (days: number) => string) => [
  dateCol('date', 'Date'),
  refNumberCol('refNo', 'Ref No', { width: 110 }),
  textCol('party', 'Party Name', { flex: 1, minWidth: 180 }),
  textCol('categoryName', 'Category Name', { width: 200 }),
  txnTypeCol('txnType', 'Type', { width: 160 }),
  moneyCol('total', 'Total', { width: 140 }),
  moneyCol('received', 'Received/Paid', { width: 140 }),
  moneyCol('balance', 'Balance', { width: 140 }),
  ...(overdueLabel ? [dateCol('dueDate', 'Due Date')] : []),
  ...(billToBill ? [overdueStatusColumn(overdueLabel)] : []),
  textCol('description', 'Description', { flex: 1, minWidth: 150 }),
];

/** "All Transactions", which also serves as the report of sale returns. */
export function CustomReport() {
  const [address] = useSearchParams();
  const onlyReturns = address.get('txn') === 'TXN_TYPE_SALE_RETURN';
  const { isOfOtherFirm, ...fieldFilter } = useAdditionalFieldFilter();
  const report = useReport('/reports/custom', {
    ...fieldFilter,
    extraPayload: onlyReturns ? { txnType: Type.TXN_TYPE_SALE_RETURN } : undefined,
  });
  const { rows, payload, setParams } = report;
  useEffect(() => {
    if (isOfOtherFirm) setParams({ udfField: undefined, udfValue: undefined });
  });

  const billToBill = useBillToBill();
  const overdueLabel = useOverdueLabel();
  const columns = useMemo(() => columnsOf(billToBill, overdueLabel), [billToBill, overdueLabel]);
  // Amounts of different types do not add up to anything.
  const summary = useMemo(
    () => (payload?.txnType ? [{ label: 'Total Amount', value: fieldSum(rows, 'total') }] : []),
    [rows, payload],
  );
  return (
    <ReportLayout
      report={report}
      forceTitle={onlyReturns ? 'Sale Return / Credit Note' : undefined}
      columns={columns}
      summary={summary}
    >
      <ReportGrid gridId="report_custom" rows={rows} rowLink={transactionRowRoute} />
    </ReportLayout>
  );
}
