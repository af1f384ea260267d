import { paymentStatusLabel } from '@renderer/foundation/reports/payment-status';
import { dateCol, moneyCol, refNumberCol, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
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

export const partyStatementColumns = (view: PartyStatementView, { billToBill }: { billToBill: boolean }) => [
  dateCol('txnDate', 'Date', { width: 110 }),
  txnTypeCol('txnType', 'Txn Type', { width: 205 }),
  refNumberCol('refNo', 'Ref No', { width: 100 }),
  textCol('paymentType', 'Payment Type', { width: 120 }),
  ...(billToBill ? [textCol('paymentStatus', 'Payment Status', { width: 125, valueGetter: statusText })] : []),
  ...(view === 'borvik' ? balanceColumns() : accountingColumns()),
  textCol('description', 'Description', { flex: 1, minWidth: 180 }),
];
