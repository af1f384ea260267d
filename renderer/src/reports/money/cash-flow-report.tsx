import Typography from '@mui/material/Typography';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { dateCol, moneyCol, refNumberCol, textCol } from '@renderer/foundation/reports/report-columns';
import type { CashFlowData } from '@shared/reports/rows/money';
import { useMemo } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { transactionRowRoute } from '../row-links';

const COLUMNS = [
  dateCol('date', 'Date', { width: 110 }),
  refNumberCol('refNo', 'Ref No', { width: 90 }),
  textCol('name', 'Name', { flex: 1, minWidth: 160 }),
  textCol('categoryName', 'Category', { width: 140 }),
  textCol('typeName', 'Type', { width: 130 }),
  moneyCol('cashIn', 'Cash In', { width: 130 }),
  moneyCol('cashOut', 'Cash Out', { width: 130 }),
  moneyCol('running', 'Running Cash in Hand', { width: 190 }),
  textCol('description', 'Description', { flex: 1, minWidth: 120 }),
];

const ONE_FIRM_NOTE =
  'Opening and closing cash in hand: n/a with a firm picked (they are for all firms); the running balance starts at 0.';

type CashFlowFigures = Omit<CashFlowData, 'transactions'>;

const NO_FIGURES: CashFlowFigures = { openingBalance: 0, closingBalance: 0, totalCashIn: 0, totalCashOut: 0 };

function figuresOf(data: CashFlowFigures, isOfOneFirm: boolean) {
  const flows = [
    { label: 'Total Cash In', value: data.totalCashIn, totalField: 'cashIn' },
    { label: 'Total Cash Out', value: data.totalCashOut, totalField: 'cashOut' },
  ];
  const opening = { label: 'Opening Cash in Hand', value: data.openingBalance };
  const closing = { label: 'Closing Cash in Hand', value: data.closingBalance, accounting: true };
  return {
    summary: isOfOneFirm ? flows : [opening, ...flows, closing],
    totals: { cashIn: data.totalCashIn, cashOut: data.totalCashOut },
  };
}

export function CashFlowReport() {
  const report = useReport('/reports/cashflow');
  const text = useReportText();
  const data = report.answer?.data ?? NO_FIGURES;
  const isOfOneFirm = Boolean(report.payload?.firmId);
  const figures = useMemo(() => figuresOf(data, isOfOneFirm), [data, isOfOneFirm]);
  return (
    <ReportLayout report={report} columns={COLUMNS} {...figures}>
      {isOfOneFirm && (
        <Typography variant="body2" color="textSecondary">
          {text(ONE_FIRM_NOTE)}
        </Typography>
      )}
      <ReportGrid
        gridId="report_cash_flow"
        rows={report.rows}
        moneyAfter={3}
        rowLink={transactionRowRoute}
        emptyTitle="No Cash Transactions"
      />
    </ReportLayout>
  );
}
