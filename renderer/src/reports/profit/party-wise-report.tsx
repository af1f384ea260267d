import { moneyCol, percentCol, textCol, workedOut } from '@renderer/foundation/reports/report-columns';
import { billWiseLink } from '@renderer/foundation/reports/report-links';
import { useMemo } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { marginOf, profitCards, profitClass } from './profit-figures';

const COLUMNS = [
  textCol('partyName', 'Party Name', { flex: 1, minWidth: 220 }),
  textCol('partyPhone', 'Phone No.'),
  moneyCol('totalSaleAmount', 'Sale Amount', { width: 170 }),
  moneyCol('profitAmount', 'Profit', { width: 160, cellClassName: profitClass }),
  workedOut(percentCol('margin', 'Profit Margin', { width: 140, valueGetter: (_, row) => marginOf(row) })),
];
const TOTAL_FIELDS = ['totalSaleAmount', 'profitAmount'];

export function PartyWisePLReport() {
  const report = useReport('/reports/party-wise-profit-loss');
  const { rows, query, payload } = report;
  const summary = useMemo(() => profitCards(rows), [rows]);
  return (
    <ReportLayout report={report} columns={COLUMNS} totalFields={TOTAL_FIELDS} summary={summary}>
      <ReportGrid
        gridId="report_party_wise_pl"
        rows={rows}
        rowLink={({ nameId }) => (nameId ? billWiseLink(nameId, query) : undefined)}
        emptyTitle={payload?.nameId ? 'No Sales for This Party' : 'No Sales'}
      />
    </ReportLayout>
  );
}
