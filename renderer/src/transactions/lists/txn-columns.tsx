/*
 * Builds the grid columns that the lists of documents and payments share. Where a cell needs more
 * than the plain field, a getter derives the value used for sorting, and a formatter or renderer
 * only changes how it looks. Builders that take options spread them last, so a caller's getter or
 * width wins. The payment status comes from the same functions as the status filter, so cell and
 * filter follow the same rules.
 */
import type { GridValidRowModel } from '@mui/x-data-grid';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { type AmountTone, toneClass } from '@renderer/foundation/grid/amount-tones';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { RowLink } from '@renderer/foundation/grid/row-link';
import { StatusText } from '@renderer/foundation/page/screens';
import { compareDays } from '@renderer/foundation/transactions/row-columns';
import { texts } from '@renderer/texts/texts';
import { compareRefNumbers } from '@shared/format/compare-texts';
import { formatCurrency } from '@shared/format/currency';
import { toNum } from '@shared/format/lenient-numbers';
import {
  isListedOverdue,
  type ListedTxn,
  openBalance,
  paymentStatusCode,
  statusKey,
  type TxnListSettings,
} from './txn-status';

/** The caller's own settings of a column; they replace the builder's. */
type Options<Row extends GridValidRowModel> = Partial<GridColumn<Row>>;

/**
 * `tone` is taken out of the options because it is no column setting; it becomes `cellClassName`.
 */
export function moneyColumn<Row extends GridValidRowModel>(
  field: string,
  label: string,
  symbol: string,
  { tone, ...options }: Options<Row> & { tone?: (amount: number, row: Row) => AmountTone } = {},
): GridColumn<Row> {
  return {
    field,
    headerName: symbol ? texts.t('list.amountIn', { label, currency: symbol }) : label,
    type: 'number',
    reportFormat: 'money',
    flex: 0.8,
    minWidth: 110,
    // The value stays a number for sorting and for `tone`. It is formatted with an empty symbol,
    // as the header names the currency.
    valueGetter: (value) => toNum(value),
    valueFormatter: (amount) => formatCurrency(amount, ''),
    cellClassName: tone && (({ value, row }) => toneClass(tone(value, row))),
    ...options,
  };
}

export function partyColumn<Row extends Pick<ListedTxn, 'partyName' | 'nameId'>>(
  headerName: string,
  { fallback = '', ...options }: Options<Row> & { fallback?: string } = {},
): GridColumn<Row> {
  return {
    field: 'partyName',
    headerName,
    flex: 1.4,
    minWidth: 180,
    // The fallback becomes the cell's value, so rows without a party also sort under it.
    valueGetter: (_value, { partyName }) => partyName || fallback,
    // Without a `nameId` there is no party page to lead to, so the name is plain text.
    renderCell: ({ value, row }) => (row.nameId ? <RowLink to={`/parties/${row.nameId}`}>{value}</RowLink> : value),
    ...options,
  };
}

export function dateColumn<Row extends GridValidRowModel>(
  headerName: string,
  field = 'date',
  options: Options<Row> = {},
): GridColumn<Row> {
  return {
    field,
    headerName,
    width: 100,
    reportFormat: 'date',
    sortComparator: compareDays,
    // A missing day gives an empty cell and is not passed to `formatDate`.
    valueFormatter: (day) => (day ? formatDate(day) : ''),
    ...options,
  };
}

/** A document without a number is shown under `fallbackPrefix` and its id. */
export function numberColumn<Row extends ListedTxn>(
  headerName: string,
  fallbackPrefix?: string,
  width = 110,
): GridColumn<Row> {
  return {
    field: 'refNumber',
    headerName,
    width,
    // With the prefix `ORD-`, an order with id 12 and no number shows as ORD-12; without a prefix
    // the cell is empty.
    valueGetter: (_value, { refNumber, id }) => refNumber || (fallbackPrefix ? `${fallbackPrefix}${id}` : ''),
    sortComparator: compareRefNumbers,
  };
}

/** Sorted and exported by the status's key, and shown as its word. */
export function statusColumn<Row extends ListedTxn>(
  field: string,
  keyOf: (row: Row) => string,
  wordOf: (key: string) => string,
  width: number,
): GridColumn<Row> {
  return {
    field,
    headerName: texts.t('columns.status'),
    width,
    valueGetter: (_value, row) => keyOf(row),
    // Keys are upper case and the texts lower case: `OVERDUE` is looked up as `overdue`.
    renderCell: ({ value }) => <StatusText status={value} label={wordOf(value.toLowerCase())} />,
  };
}

export function paymentStatusColumn<Row extends ListedTxn>(settings: TxnListSettings): GridColumn<Row> {
  // Overdue goes first and hides whether the row is unpaid or partly paid, though the filter still
  // finds it under that status too.
  const keyOf = (row: Row) => (isListedOverdue(row, settings) ? 'OVERDUE' : statusKey(paymentStatusCode(row)));
  return statusColumn('paymentStatus', keyOf, (key) => texts.t(`status.${key}`), 100);
}

export const paymentTypeColumn = <Row extends ListedTxn>(): GridColumn<Row> => ({
  field: 'paymentType',
  headerName: texts.t('list.paymentType'),
  flex: 0.6,
  minWidth: 118,
});

/** The payment type and, with payment terms, the due date of what is still open. */
export function txnExtraColumns<Row extends ListedTxn>({ paymentTerms }: TxnListSettings): GridColumn<Row>[] {
  // A due date matters only while something is open: at a balance of 400 it is shown, at 0 the
  // getter gives `null` and the cell stays empty.
  const dueDate = dateColumn<Row>(texts.t('list.dueDate'), 'dueDate', {
    valueGetter: (_value, row) => (openBalance(row) > 0 ? row.dueDate : null),
  });
  return [paymentTypeColumn(), ...(paymentTerms ? [dueDate] : [])];
}
