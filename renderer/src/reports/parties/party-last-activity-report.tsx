import Chip from '@mui/material/Chip';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { formatReportDate } from '@renderer/foundation/reports/cell-texts';
import { dateCol, moneyCol, qtyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { partyStatementLink } from '@renderer/foundation/reports/report-links';
import type { ReportSummaryCard } from '@renderer/foundation/reports/summary-cards';
import { daysSince } from '@shared/format/days';
import type { PartyLastActivityRow } from '@shared/reports/rows/parties';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useMemo } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';

const IDLE_DAYS = 30;
const LONG_IDLE_DAYS = 60;

const dayCol = <Field extends string>(field: Field, header: string, width: number) =>
  dateCol(field, header, {
    width,
    valueGetter: (day) => day ?? '',
    valueFormatter: (day) => formatReportDate(day) || '-',
  });

const idleCol = <Field extends string>(field: Field, header: string, width: number) =>
  qtyCol(field, header, { width, renderCell: ({ value }) => <IdleDaysChip days={value} /> });

const COLUMNS = [
  textCol('partyName', 'Party Name', { flex: 1, minWidth: 180 }),
  textCol('partyGroupName', 'Group', { width: 130 }),
  textCol('partyPhone', 'Phone', { width: 140 }),
  dayCol('lastTxnDate', 'Last Transaction', 140),
  textCol('lastTxnTypeLabel', 'Type', { width: 140 }),
  moneyCol('lastTxnAmount', 'Amount', { width: 140 }),
  idleCol('daysSinceLastTxn', 'Idle (Days)', 120),
  dayCol('lastSaleDate', 'Last Sale', 130),
  moneyCol('lastSaleAmount', 'Last Sale Amount', { width: 170 }),
  idleCol('daysSinceLastSale', 'Sale Idle (Days)', 140),
];

function IdleDaysChip({ days }: { days: number | null }) {
  const text = useReportText();
  if (days === null) return <Chip size="small" label={text('Never')} />;
  const color = days >= LONG_IDLE_DAYS ? 'error' : days >= IDLE_DAYS ? 'warning' : 'success';
  return <Chip size="small" color={color} label={`${days}d`} />;
}

const withIdleDays = (row: PartyLastActivityRow) => ({
  ...row,
  id: row.partyId,
  lastTxnTypeLabel: row.lastTxnType === null ? '-' : TxnTypeConstant.getTxnTypeForUI(row.lastTxnType),
  daysSinceLastTxn: daysSince(row.lastTxnDate),
  daysSinceLastSale: daysSince(row.lastSaleDate),
});

/** A party that never traded has been idle the longest. */
const idleDaysOf = (row: ReturnType<typeof withIdleDays>) => row.daysSinceLastTxn ?? Number.MAX_SAFE_INTEGER;

export function PartyLastActivityReport() {
  const report = useReport('/reports/party-last-activity', { hideDateRange: true });
  const rows = useMemo(
    () => report.rows.map(withIdleDays).sort((one, other) => idleDaysOf(other) - idleDaysOf(one)),
    [report.rows],
  );
  const summary = useMemo<ReportSummaryCard[]>(() => {
    const idleFor = (days: number) => rows.filter((row) => idleDaysOf(row) >= days).length;
    return [
      { label: 'Total Parties', value: rows.length, countsRows: true },
      { label: '30+ Days Idle', value: idleFor(IDLE_DAYS) },
      { label: '60+ Days Idle', value: idleFor(LONG_IDLE_DAYS) },
      { label: 'No Sale Yet', value: rows.filter(({ lastSaleDate }) => !lastSaleDate).length },
    ].map((card) => ({ ...card, format: 'number' }));
  }, [rows]);
  return (
    <ReportLayout report={report} columns={COLUMNS} rows={rows} summary={summary}>
      <ReportGrid
        gridId="report_party_last_activity"
        rows={rows}
        rowLink={({ partyId }) => partyStatementLink(partyId)}
        emptyTitle="No Party Activity Found"
        emptyDescription="No parties with qualifying transactions were found for the selected filters."
      />
    </ReportLayout>
  );
}
