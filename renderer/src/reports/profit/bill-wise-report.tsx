import Button from '@mui/material/Button';
import { toneClass } from '@renderer/foundation/grid/amount-tones';
import { actionsCol } from '@renderer/foundation/grid/grid-column';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { CellTabStop } from '@renderer/foundation/page/cell-tab-stop';
import { dateCol, moneyCol, refNumberCol, textCol, workedOut } from '@renderer/foundation/reports/report-columns';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { BillWiseProfitRow } from '@shared/reports/rows/profit';
import { use, useMemo, useState } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { fieldSum } from '../row-sums';
import { BillWiseCostDialog } from './bill-wise-cost-dialog';
import { profitCards, useTaxSwitch } from './profit-figures';

const columnsOf = (hasTax: boolean) => [
  dateCol('date', 'Date'),
  refNumberCol('fullRefNumber', 'Invoice No.', { width: 130 }),
  textCol('partyName', 'Party Name', { flex: 1, minWidth: 180 }),
  moneyCol('totalSaleAmount', 'Sale Amount'),
  ...(hasTax ? [moneyCol('totalTax', 'Tax', { width: 130 })] : []),
  moneyCol('costPrice', 'Cost of Goods'),
  moneyCol('profitAmount', 'Profit', { cellClassName: ({ value }) => toneClass(value < 0 ? 'pay' : 'receive') }),
];
const TOTAL_FIELDS = ['totalSaleAmount', 'totalTax', 'costPrice', 'profitAmount'];

export function BillWisePLReport() {
  const report = useReport('/reports/bill-wise-profit-loss');
  const { rows, answer } = report;
  const hasTax = useTaxSwitch();
  const [bill, setBill] = useState<BillWiseProfitRow>();
  const columns = useMemo(() => {
    const details = actionsCol<BillWiseProfitRow>((row) => <DetailsButton onClick={() => setBill(row)} />, 110);
    return [...columnsOf(hasTax), workedOut({ ...details, headerName: 'Details' })];
  }, [hasTax]);
  const summary = useMemo(
    () => profitCards(rows, { label: 'Cost of Goods', value: fieldSum(rows, 'costPrice'), totalField: 'costPrice' }),
    [rows],
  );
  return (
    <>
      <ReportLayout report={report} columns={columns} totalFields={TOTAL_FIELDS} summary={summary}>
        <ReportGrid
          gridId="report_bill_wise_pl"
          rows={rows}
          rowLink={({ txnId }) => txnPreviewRoute(txnId)}
          emptyTitle="No Sale Invoices"
        />
      </ReportLayout>
      <BillWiseCostDialog
        bill={bill}
        chargeLabels={answer?.additionalChargeLabels}
        onClose={() => setBill(undefined)}
      />
    </>
  );
}

function DetailsButton({ onClick }: { onClick(): void }) {
  const text = useReportText();
  return (
    <Button size="small" tabIndex={use(CellTabStop)} onClick={onClick}>
      {text('Details')}
    </Button>
  );
}
