import { paymentStatusLabel } from '@renderer/foundation/reports/payment-status';
import { dateCol, moneyCol, type ReportColumn, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { HISTORY_TYPES } from '@renderer/foundation/transactions/row-types';
import type { PartyStatementRow, PartyStatementView } from '@shared/reports/rows/parties';
import { drCr } from '../balance';

/** Only what payments can be linked to has a payment status. */
const statusText = (status: unknown, { txnType }: PartyStatementRow) =>
  HISTORY_TYPES.includes(txnType) ? paymentStatusLabel(txnType, status) : '';

const balanceColumns = () => [
  moneyCol('total', 'Total', { width: 130 }),
  moneyCol('received', 'Received/Paid', { width: 140 }),
  moneyCol('txnBalance', 'Txn Balance', { width: 130 }),
  moneyCol('receivableBalance', 'Receivable Balance', { width: 160 }),
  moneyCol('payableBalance', 'Payable Balance', { width: 150 }),
];

const accountingColumns = () => [
  moneyCol('debit', 'Debit', { width: 135 }),
  moneyCol('credit', 'Credit', { width: 135 }),
  textCol('runningBalance', 'Running Balance', {
    width: 170,
    align: 'right',
    headerAlign: 'right',
    sortable: false,
    // The cell holds the text, so that it is printed and exported as shown; the totals row brings a number.
    valueGetter: drCr,
    valueFormatter: drCr,
  }),
];

export const partyStatementColumns = (
  view: PartyStatementView,
  { billToBill }: { billToBill: boolean },
): ReportColumn[] => [
  dateCol('txnDate', 'Date', { width: 110 }),
  txnTypeCol('txnType', 'Txn Type', { width: 205 }),
  textCol('refNo', 'Ref No', { width: 100 }),
  textCol('paymentType', 'Payment Type', { width: 120 }),
  ...(billToBill ? [textCol('paymentStatus', 'Payment Status', { width: 125, valueGetter: statusText })] : []),
  ...(view === 'borvik' ? balanceColumns() : accountingColumns()),
  textCol('description', 'Description', { flex: 1, minWidth: 180 }),
];

/** The field that each print option keeps or drops. */
const OPTION_FIELDS = {
  itemDetails: 'itemDetails',
  description: 'description',
  paymentInfo: 'paymentType',
  paymentStatus: 'paymentStatus',
} as const;

export type StatementPrintOptions = Record<keyof typeof OPTION_FIELDS, boolean>;

export const DEFAULT_PRINT_OPTIONS: Readonly<StatementPrintOptions> = {
  itemDetails: false,
  description: true,
  paymentInfo: false,
  paymentStatus: false,
};

/** The columns of a printed or exported statement. */
export function documentColumns(columns: readonly ReportColumn[], options: StatementPrintOptions): ReportColumn[] {
  const dropped: string[] = Object.entries(OPTION_FIELDS)
    .filter(([option]) => !options[option as keyof StatementPrintOptions])
    .map(([, field]) => field);
  const kept = columns.filter(({ field }) => !dropped.includes(field));
  return options.itemDetails ? [...kept, textCol('itemDetails', 'Item Details', { width: 300 })] : kept;
}
