import Chip from '@mui/material/Chip';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { dateCol, qtyCol, refNumberCol, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { transactionRowRoute } from '../row-links';
import { statusChipCol, stockItemCol } from './stock-columns';

const STATUS_COLORS: Record<string, 'success' | 'default'> = { 'In Stock': 'success', Sold: 'default' };

function SerialStatusChip({ status }: { status: string }) {
  const text = useReportText();
  return (
    <Chip
      size="small"
      variant="outlined"
      label={text(status || 'Out of Stock')}
      color={STATUS_COLORS[status] ?? 'warning'}
    />
  );
}

const COLUMNS = [
  stockItemCol(180),
  textCol('serialNumber', 'Serial Number', { width: 180 }),
  qtyCol('currentQuantity', 'Quantity', { width: 100 }),
  statusChipCol(130, SerialStatusChip),
  txnTypeCol('txnType', 'Last Txn'),
  refNumberCol('txnRefNo', 'Last Txn No.', { width: 130 }),
  dateCol('txnDate', 'Last Txn Date', { width: 130 }),
  textCol('partyName', 'Last Party', { flex: 1, minWidth: 160 }),
];

export function SerialNumberReport() {
  const report = useReport('/reports/serial-number', { hideDateRange: true });
  return (
    <ReportLayout report={report} columns={COLUMNS}>
      <ReportGrid
        gridId="report_serial_number"
        rows={report.rows}
        rowLink={transactionRowRoute}
        emptyTitle="No Tracked Serial Numbers"
        emptyDescription="No serial number matches these filters."
      />
    </ReportLayout>
  );
}
