import { dateCol, moneyCol, refNumberCol, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { useMemo } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useOverdueLabel } from '../report-settings';
import { saleGraphConfig } from '../trends/trend-configs';
import { TableOrTrend } from '../trends/trend-graph-report';
import { salePurchaseTotals } from './sale-purchase-totals';
import { overdueStatusColumn } from './status-column';

const WORDS = {
  sale: { number: 'Invoice/Ref Number', received: 'Received', gross: 'Gross Sales' },
  purchase: { number: 'Bill Number', received: 'Paid', gross: 'Gross Purchases' },
};
type Kind = keyof typeof WORDS;

const DUE_DATE = dateCol('dueDate', 'Due Date', { valueGetter: (day, row) => (row.currentBalance ? day : '') });

const columnsOf = (kind: Kind, overdueLabel?: (days: number) => string) => [
  dateCol('date', 'Date'),
  refNumberCol('number', WORDS[kind].number),
  textCol('party', 'Party Name', { flex: 1, minWidth: 200 }),
  textCol('phone', 'Phone Number'),
  txnTypeCol('txnType', 'Txn Type'),
  textCol('paymentType', 'Payment Type'),
  moneyCol('total', 'Total'),
  moneyCol('received', WORDS[kind].received),
  moneyCol('currentBalance', 'Balance Due'),
  ...(overdueLabel ? [DUE_DATE] : []),
  overdueStatusColumn(overdueLabel),
];

export function SaleReport() {
  return (
    <TableOrTrend config={saleGraphConfig}>
      <SalePurchaseReport kind="sale" />
    </TableOrTrend>
  );
}

export const PurchaseReport = () => <SalePurchaseReport kind="purchase" />;

function SalePurchaseReport({ kind }: { kind: Kind }) {
  const report = useReport(`/reports/${kind}`);
  const { rows } = report;
  const overdueLabel = useOverdueLabel();
  const columns = useMemo(() => columnsOf(kind, overdueLabel), [kind, overdueLabel]);
  const sums = useMemo(() => salePurchaseTotals(rows, Boolean(overdueLabel)), [rows, overdueLabel]);
  const summary = [
    { label: 'Paid', value: sums.paid },
    { label: 'Unpaid', value: sums.unpaid },
    ...(overdueLabel ? [{ label: 'Overdue', value: sums.overdue }] : []),
    { label: 'Total', value: sums.total },
    { label: WORDS[kind].gross, value: sums.gross },
    { label: 'Returns', value: sums.returns },
  ];
  return (
    <ReportLayout
      report={report}
      columns={columns}
      summary={summary}
      chartParams={kind === 'sale' ? saleGraphConfig.detailParams : undefined}
    >
      <ReportGrid gridId={`report_${kind}`} rows={rows} moneyAfter={3} rowLink={({ id }) => txnPreviewRoute(id)} />
    </ReportLayout>
  );
}
