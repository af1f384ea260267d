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
export type ReportColumn = GridColumn & { reportFormat: ReportFormat };

/** The caller's own settings of a column; they may replace everything but the report format. */
type ColumnOptions = Omit<Partial<GridColDef>, 'field' | 'headerName'>;

const numeric = { type: 'number', align: 'right', headerAlign: 'right' } as const;

const column = (
  field: string,
  headerName: string,
  defaults: ColumnOptions,
  options: ColumnOptions,
  reportFormat: ReportFormat,
): ReportColumn => ({ field, headerName, ...defaults, ...options, reportFormat }) as ReportColumn;

export function moneyCol(
  field: string,
  headerName: string,
  { symbol, ...options }: ColumnOptions & { symbol?: boolean } = {},
): ReportColumn {
  const valueFormatter = (value: unknown) => formatMoney(value, { symbol });
  return column(field, headerName, { ...numeric, width: 150, valueFormatter }, options, 'money');
}

export function qtyCol(
  field: string,
  headerName: string,
  { decimals, ...options }: ColumnOptions & { decimals?: number } = {},
): ReportColumn {
  const valueFormatter = (value: unknown) => formatQty(value, decimals);
  return column(field, headerName, { ...numeric, width: 120, valueFormatter }, options, 'qty');
}

export function percentCol(field: string, headerName: string, options: ColumnOptions = {}): ReportColumn {
  const valueFormatter = (value: unknown) => formatPercentValue(value);
  return column(field, headerName, { ...numeric, width: 120, valueFormatter }, options, 'percent');
}

export function dateCol(field: string, headerName: string, options: ColumnOptions = {}): ReportColumn {
  const valueFormatter = (value: unknown) => formatReportDate(value);
  return column(field, headerName, { width: 120, valueFormatter }, options, 'date');
}

export function textCol(field: string, headerName: string, options: ColumnOptions = {}): ReportColumn {
  return column(field, headerName, { width: 150 }, options, 'text');
}

/** The number of a document. */
export function refNumberCol(field: string, headerName: string, options: ColumnOptions = {}): ReportColumn {
  return textCol(field, headerName, { sortComparator: compareRefNumbers, ...options });
}

export function txnTypeCol(field: string, headerName: string, options: ColumnOptions = {}): ReportColumn {
  const valueGetter = (value: unknown) => (isBlank(value) ? '' : txnTypeLabel(Number(value)));
  return textCol(field, headerName, { valueGetter, ...options });
}

export function paymentStatusCol(
  field: string,
  headerName: string,
  { typeField = 'txnType', ...options }: ColumnOptions & { typeField?: string } = {},
): ReportColumn {
  const valueGetter = (value: unknown, row: Record<string, unknown>) => paymentStatusLabel(row[typeField], value);
  return textCol(field, headerName, { valueGetter, ...options });
}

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
export function rowNumberCol(field: string, headerName: string, options: ColumnOptions = {}): ReportColumn {
  const defaults: ColumnOptions = {
    ...numeric,
    width: 70,
    sortable: false,
    filterable: false,
    disableColumnMenu: true,
    display: 'text',
    renderCell: ({ id }) => <RowNumber id={id} />,
  };
  return column(field, headerName, defaults, options, 'qty');
}
