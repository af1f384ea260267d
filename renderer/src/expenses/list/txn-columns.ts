import { toneClass } from '@renderer/foundation/grid/amount-tones';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { uiDate } from '@renderer/foundation/reports/cell-texts';
import { texts } from '@renderer/texts/texts';
import { TXN_FORM_SETTING_KEYS as KEYS } from '@renderer/transactions/kinds/setting-keys';
import { formatCurrency } from '@shared/format/currency';
import { toLocalDate } from '@shared/format/days';
import { MyDate } from '@shared/format/my-date';
import type { ExpenseListRow } from '@shared/ipc/operations/expenses';
import { isOne, type SettingReader } from '@shared/settings/stored-settings';
import { TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';
import { ENTRY_KINDS, type EntryKind } from '../kinds';
import { rowTotal } from './screen-rows';

export const CATEGORY_CELL = 'category-name';

type Column = GridColumn<ExpenseListRow>;

const statusText = (status: number) => Status.getPaymentStatusForUI(ENTRY_KINDS.expense.txnType, status);

const timeText = (seconds: number) => MyDate.convertSecondsToTimeString(seconds).replace(/^0/, '');

const column = (field: string, header: string, more: Partial<Column>) =>
  ({ field, headerName: texts.t(`expenses:columns.${header}`), ...more }) as Column;

const MONEY = { type: 'number', minWidth: 110, valueFormatter: (amount: number) => formatCurrency(amount) } as const;

interface ColumnChoice {
  kind: EntryKind;
  showCategory: boolean;
  paymentTypes: string[];
  read: SettingReader;
}

function listColumnFlags(isExpense: boolean, read: SettingReader) {
  const withStatus = isExpense && isOne(read, KEYS.billToBill);
  return {
    withTime: isOne(read, KEYS.txnTime),
    withRefNumber: isExpense && isOne(read, KEYS.txnRefNo),
    withStatus,
    withDueDate: withStatus && isOne(read, KEYS.paymentTerm),
  };
}

export function txnColumns({ kind, showCategory, paymentTypes, read }: ColumnChoice): Column[] {
  const isExpense = kind === 'expense';
  const { withTime, withRefNumber, withStatus, withDueDate } = listColumnFlags(isExpense, read);
  const columns = [
    column('date', 'date', {
      type: 'date',
      width: withTime ? 175 : 100,
      valueGetter: toLocalDate,
      valueFormatter: (_day, { date, txnTime }) => uiDate(date) + (withTime && txnTime ? `, ${timeText(txnTime)}` : ''),
    }),
    withRefNumber && column('refNumber', 'refNumber', { width: 90 }),
    showCategory &&
      column('categoryName', 'category', {
        flex: 1,
        minWidth: 150,
        cellClassName: CATEGORY_CELL,
        valueGetter: (name) => name || texts.t('expenses:screen.uncategorized'),
      }),
    isExpense && column('partyName', 'party', { flex: 1, minWidth: 90 }),
    isExpense &&
      column('paymentTypeName', 'paymentType', {
        type: 'singleSelect',
        valueOptions: paymentTypes,
        flex: 0.7,
        minWidth: 110,
      }),
    column('amount', 'amount', {
      ...MONEY,
      flex: 0.8,
      valueGetter: (_paid, row) => rowTotal(row),
      cellClassName: toneClass(isExpense ? 'pay' : 'receive'),
    }),
    isExpense && column('currentBalance', 'balance', { ...MONEY, flex: 0.7 }),
    withDueDate &&
      column('dueDate', 'dueDate', {
        type: 'date',
        width: 120,
        valueGetter: (day, { partyId }) => (partyId ? toLocalDate(day) : null),
        valueFormatter: (day, { dueDate }) => (day && dueDate ? uiDate(dueDate) : ''),
      }),
    withStatus &&
      column('paymentStatus', 'status', {
        type: 'singleSelect',
        valueOptions: [Status.UNPAID, Status.PARTIAL, Status.PAID].map(statusText),
        width: 110,
        valueGetter: (status) => statusText(status ?? Status.PAID),
      }),
    column('description', 'description', { flex: 1.2, minWidth: 120 }),
  ];
  return columns.filter((column) => column !== false);
}
