import { type Translate, useReportText } from '@renderer/foundation/grid/report-texts';
import { dateCol, moneyCol, refNumberCol, textCol } from '@renderer/foundation/reports/report-columns';
import type { BankStatementData, BankStatementRow } from '@shared/reports/rows/money';
import { useMemo } from 'react';
import { DESCRIPTION_OPTION, usePrintOptions } from '../frame/print-options';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { transactionRowRoute } from '../row-links';

const bankStatementColumns = [
  dateCol('date', 'Date', { width: 110 }),
  refNumberCol('refNo', 'Ref No', { width: 110 }),
  textCol('details', 'Transaction Details', { flex: 1, minWidth: 220 }),
  textCol('description', 'Description', { flex: 1, minWidth: 160 }),
  moneyCol('withdrawal', 'Withdrawal'),
  moneyCol('deposit', 'Deposit'),
  moneyCol('balance', 'Balance', { width: 160 }),
];

const DEFAULT_BANK_PRINT_OPTIONS = { description: true };

const bankStatementCards = (data: BankStatementData) => [
  { label: 'Balance B/F', value: data.openingBalance },
  { label: 'Total Deposits', value: data.totalDeposit, totalField: 'deposit' },
  { label: 'Total Withdrawals', value: data.totalWithdrawal, totalField: 'withdrawal' },
  { label: 'Closing Balance', value: data.closingBalance, totalField: 'balance', accounting: true },
];

const bankStatementTotals = (data: BankStatementData) => ({
  withdrawal: data.totalWithdrawal,
  deposit: data.totalDeposit,
  balance: data.closingBalance,
});

const bankStatementSubtitle = ({ bankName, accountNumber }: BankStatementData, text: Translate) =>
  bankName ? [`${text('Bank')}: ${bankName}`, accountNumber && `${text('Account No.')}: ${accountNumber}`] : [];

/** The opening balance is kept on the account's page, as its adjustments are. */
const bankStatementRowRoute = (row: BankStatementRow) =>
  transactionRowRoute(row.kind === 'opening' ? { ...row, kind: 'bankAdj' } : row);

export function BankStatementReport() {
  const report = useReport('/reports/bank-statement');
  const text = useReportText();
  const printOptions = usePrintOptions([DESCRIPTION_OPTION], DEFAULT_BANK_PRINT_OPTIONS);
  const data = report.payload?.bankId ? report.answer?.data : undefined;
  const totals = useMemo(() => data && bankStatementTotals(data), [data]);
  return (
    <ReportLayout
      report={report}
      description="Every deposit and withdrawal of one bank account with its running balance: transactions, adjustments, transfers, cleared cheques and loan payments, after the balance brought forward."
      columns={bankStatementColumns}
      printOptions={printOptions}
      totals={totals}
      summary={data && bankStatementCards(data)}
      documentSubtitle={data && bankStatementSubtitle(data, text)}
    >
      <ReportGrid
        gridId="report_bank_statement"
        rows={report.rows}
        moneyAfter={3}
        rowLink={bankStatementRowRoute}
        emptyTitle="No Bank Transactions Found"
      />
    </ReportLayout>
  );
}
