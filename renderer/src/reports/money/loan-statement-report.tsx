import Button from '@mui/material/Button';
import { LoanAccountFormModal } from '@renderer/cash-bank/loans/loan-account-form-modal';
import { tr, useReportText } from '@renderer/foundation/grid/report-texts';
import { dateCol, moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import type { LoanStatement } from '@shared/ipc/operations/loans';
import { LoanTxnType } from '@shared/loans/loan-rules';
import type { ReportCell } from '@shared/reports/report-cells';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TFunction } from 'i18next';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { loanTxnLink } from '../row-links';
import { LOAN_PICKER_WIDTH, LoanAccountPicker, type StatementAccount, useChosenAccount } from './loan-account-picker';

const { OPENING, CARRY_FORWARD } = LoanTxnType;
const ADD_ACCOUNT = 'Add Loan A/C';

const EMPTY_STATEMENT: LoanStatement = {
  loanAccountId: null,
  accounts: [],
  accountOpeningBalance: 0,
  balanceDue: 0,
  totalPrincipalPaid: 0,
  totalInterestPaid: 0,
  periodStartBalance: 0,
  periodEndBalance: 0,
  rows: [],
};

const columnsOf = (text: (english: string) => string) => [
  dateCol('date', 'Date', { width: 140 }),
  textCol('typeName', 'Type', {
    flex: 1,
    minWidth: 200,
    // A charge goes by the name that the user gave it.
    valueGetter: (name, row) => (row.txnType === Type.TXN_TYPE_LOAN_CHARGES ? name : text(name)),
  }),
  moneyCol('amount', 'Amount', { width: 180 }),
  moneyCol('balance', 'Ending Balance', { width: 180 }),
];

/** What was owed when the period began, or what was borrowed at first if the loan itself begins in it. */
const openingBalance = ({ rows, accountOpeningBalance, periodStartBalance }: LoanStatement) =>
  rows.some(({ txnType }) => txnType === OPENING || txnType === CARRY_FORWARD)
    ? accountOpeningBalance
    : periodStartBalance;

const cardsOf = (statement: LoanStatement) =>
  [
    { label: 'Opening Balance', value: openingBalance(statement) },
    { label: 'Total Principal Paid', value: statement.totalPrincipalPaid },
    { label: 'Balance Due', value: statement.periodEndBalance },
    { label: 'Total Interest Paid', value: statement.totalInterestPaid },
  ] as const;

function footerOf(t: TFunction<'reports'>, statement: LoanStatement, account?: StatementAccount) {
  const cells = cardsOf(statement).flatMap(({ label, value }) => [`${tr(t, 'summary', label)}:`, value]);
  const lines: ReportCell[][] = [
    [],
    [`${tr(t, 'text', 'Loan Account')}:`, account?.name ?? ''],
    ...(account?.accountNumber ? [[`${tr(t, 'text', 'Account Number')}:`, account.accountNumber]] : []),
    [tr(t, 'text', 'Summary')],
    cells.slice(0, 4),
    cells.slice(4),
  ];
  return lines.map(([date = '', typeName = '', amount = '', balance = '']) => ({ date, typeName, amount, balance }));
}

export function LoanStatementReport() {
  const [loanAccountId, pick] = useChosenAccount();
  const report = useReport('/reports/loan-statement', {
    defaultPeriod: 'thisMonth',
    extraPayload: loanAccountId ? { loanAccountId } : undefined,
  });
  const statement = report.answer ?? EMPTY_STATEMENT;
  const { accounts } = statement;
  const { t } = useTranslation('reports');
  const text = useReportText();
  const columns = useMemo(() => columnsOf(text), [text]);
  const shown = accounts.find(({ id }) => id === statement.loanAccountId);
  const [isAdding, setAdding] = useState(false);
  const add = () => setAdding(true);

  return (
    <>
      <ReportLayout
        report={report}
        columns={columns}
        summary={cardsOf(statement)}
        documentFooter={footerOf(t, statement, shown)}
        createAction={{ label: ADD_ACCOUNT, onClick: add }}
        filterExtras={<LoanAccountPicker accounts={accounts} shown={shown} onPick={pick} />}
        filterExtrasWidth={LOAN_PICKER_WIDTH}
        selection={{
          missing: report.answer?.accounts.length === 0,
          message: text('No loan accounts yet.'),
          picker: (
            <Button variant="contained" onClick={add}>
              {text(ADD_ACCOUNT)}
            </Button>
          ),
        }}
      >
        <ReportGrid
          gridId="report_loan_statement"
          rows={report.rows}
          rowLink={loanTxnLink}
          emptyTitle="No transactions to show"
        />
      </ReportLayout>
      <LoanAccountFormModal
        open={isAdding}
        accounts={accounts.map(({ id, name }) => ({ loan_account_id: id, loan_account_name: name }))}
        onClose={() => setAdding(false)}
        onSaved={report.refresh}
      />
    </>
  );
}
