import {
  type GridColDef,
  type GridRowId,
  gridExpandedSortedRowIdsSelector,
  useGridApiContext,
  useGridSelector,
} from '@mui/x-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { compareRefNumbers } from '@shared/format/compare-texts';
import type { ReportFormat } from '@shared/reports/report-cells';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { formatMoney, formatPercentValue, formatQty, formatReportDate, isBlank } from './cell-texts';
import { paymentStatusLabel } from './payment-status';

/** One column for the grid on the screen and for the printed or exported report. */
export type ReportColumn<Field extends string = string> = GridColumn & { field: Field; reportFormat: ReportFormat };

/** The caller's own settings of a column; they may replace everything but the report format. */
type ColumnOptions = Omit<Partial<GridColDef>, 'field' | 'headerName'>;

/** A field of a row, or of any row where they differ. */
export type FieldOf<Row> = Row extends unknown ? keyof Row & string : never;

/** A column that is worked out from the whole row, which has no such field. */
export const workedOut = (column: GridColumn) => column as ReportColumn<never>;

const numeric = { type: 'number', align: 'right', headerAlign: 'right' } as const;

const column = <Field extends string>(
  field: Field,
  headerName: string,
  defaults: ColumnOptions,
  options: ColumnOptions,
  reportFormat: ReportFormat,
): ReportColumn<Field> => ({ field, headerName, ...defaults, ...options, reportFormat }) as ReportColumn<Field>;

/** `More` are the settings that only one kind of column has. */
type ColumnBuilder<More = object> = <Field extends string>(
  field: Field,
  headerName: string,
  options?: ColumnOptions & More,
) => ReportColumn<Field>;

export const moneyCol: ColumnBuilder<{ symbol?: boolean }> = (field, headerName, { symbol, ...options } = {}) => {
  const valueFormatter = (value: unknown) => formatMoney(value, { symbol });
  return column(field, headerName, { ...numeric, width: 150, valueFormatter }, options, 'money');
};

export const qtyCol: ColumnBuilder<{ decimals?: number }> = (field, headerName, { decimals, ...options } = {}) => {
  const valueFormatter = (value: unknown) => formatQty(value, decimals);
  return column(field, headerName, { ...numeric, width: 120, valueFormatter }, options, 'qty');
};

export const percentCol: ColumnBuilder = (field, headerName, options = {}) =>
  column(field, headerName, { ...numeric, width: 120, valueFormatter: formatPercentValue }, options, 'percent');

export const dateCol: ColumnBuilder = (field, headerName, options = {}) =>
  column(field, headerName, { width: 120, valueFormatter: formatReportDate }, options, 'date');

export const textCol: ColumnBuilder = (field, headerName, options = {}) =>
  column(field, headerName, { width: 150 }, options, 'text');

/** The number of a document. */
export const refNumberCol: ColumnBuilder = (field, headerName, options) =>
  textCol(field, headerName, { sortComparator: compareRefNumbers, ...options });

export const txnTypeCol: ColumnBuilder = (field, headerName, options) => {
  const valueGetter = (value: unknown) => (isBlank(value) ? '' : txnTypeLabel(Number(value)));
  return textCol(field, headerName, { valueGetter, ...options });
};

export const paymentStatusCol: ColumnBuilder<{ typeField?: string }> = (
  field,
  headerName,
  { typeField = 'txnType', ...options } = {},
) => {
  const valueGetter = (value: unknown, row: Record<string, unknown>) => paymentStatusLabel(row[typeField], value);
  return textCol(field, headerName, { valueGetter, ...options });
};

const placesByOrder = new WeakMap<readonly GridRowId[], Map<GridRowId, number>>();

/** The places of all rows in an order, worked out once for that order. */
function placesIn(order: readonly GridRowId[]): Map<GridRowId, number> {
  let places = placesByOrder.get(order);
  if (!places) {
    places = new Map(order.map((id, index) => [id, index + 1]));
    placesByOrder.set(order, places);
  }
  return places;
}

function RowNumber({ id }: { id: GridRowId }) {
  const order = useGridSelector(useGridApiContext(), gridExpandedSortedRowIdsSelector);
  return placesIn(order).get(id);
}

/** Numbers the rows as they are now sorted and filtered; a document carries the row's own value of the field. */
export function rowNumberCol(field: string, headerName: string, options: ColumnOptions = {}): ReportColumn<never> {
  const defaults: ColumnOptions = {
    ...numeric,
    width: 70,
    sortable: false,
    filterable: false,
    disableColumnMenu: true,
    display: 'text',
    renderCell: ({ id }) => <RowNumber id={id} />,
  };
  return workedOut(column(field, headerName, defaults, options, 'qty'));
}
