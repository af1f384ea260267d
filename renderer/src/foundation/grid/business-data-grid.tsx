import Box from '@mui/material/Box';
import LinearProgress from '@mui/material/LinearProgress';
import { DataGrid, type DataGridProps, type GridSortModel, type GridValidRowModel } from '@mui/x-data-grid';
import { Panel } from '@renderer/foundation/page/screens';
import { type ReactNode, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AMOUNT_TONES_SX } from './amount-tones';
import { type ColumnFilter, useColumnFilter } from './column-filter';
import { COLUMN_HEADERS_SX } from './column-headers';
import { ErrorState } from './error-state';
import { type GridColumn, isControlField } from './grid-column';
import { LoadingRows, NoResults, NoRows, OwnFooter, type Surroundings, SurroundingsContext } from './grid-slots';
import { CLICKABLE_ROWS_SX, GRID_SX, PROGRESS_SX, SURFACE_SX } from './grid-styles';
import type { GridTotalsFooterProps } from './grid-totals-footer';
import { listCountText } from './list-count-text';
import { type GridSearch, nothingFound } from './nothing-found';
import { dataFields, useOwnColumns } from './own-columns';
import { ALL_COLUMNS_PX, isPinnable, PINNED_ACTIONS_SX } from './pinned-actions';
import { tr } from './report-texts';
import { RowCheckbox } from './row-checkbox';
import { defaultRowId } from './row-id';
import { ROW_LINKS_SX } from './row-link';
import { useSteadyHandlers } from './steady-handlers';
import { useColumnVisibility, useSort } from './use-grid-memory';
import { usePage } from './use-page';
import { useLeftPage, useRowReturn } from './use-row-return';

const PAGE_SIZES = [10, 25, 50, 100];
const NO_FIELDS: readonly string[] = [];

export interface BusinessDataGridProps<Row extends GridValidRowModel>
  extends Omit<DataGridProps<Row>, 'columns' | 'rows'> {
  /** The name under which the grid remembers its columns and sort; without it nothing is remembered. */
  gridId?: string;
  /** Memoize them: new columns redraw every cell. */
  columns: readonly GridColumn<Row>[];
  /** Already searched and filtered by the screen. Memoize them too. */
  rows: readonly Row[];
  /** Why the rows could not be read. It stands in place of the grid, or above the rows that were there before. */
  error?: string | null;
  onRetry?: () => void;
  emptyTitle?: string;
  emptyDescription?: string;
  noRowsAction?: ReactNode;
  /** What the rows are searched for. A grid without rows then names it, and offers to clear it. */
  search?: GridSearch;
  autoAlignNumeric?: boolean;
  /** The totals row, field to value. */
  totals?: GridTotalsFooterProps['totals'];
  totalsLabel?: string;
  defaultPageSize?: number;
  /** The rows before the screen's own search and filters. */
  totalCount?: number;
  summary?: ReactNode;
  /** Makes the grid remember its sort. */
  defaultSort?: GridSortModel;
  onRowOpen?: (row: Row) => void;
  /** One click opens a row, where it usually takes two. */
  opensOnClick?: boolean;
  /** Fields hidden until the user shows them. */
  defaultHidden?: readonly string[];
  /** The screen shows its counts in its tabs. */
  countInTabs?: boolean;
  /** From `useSeenRows`, for a screen that adds its rows up or acts on many of them. */
  onColumnFilter?: (filter: ColumnFilter) => void;
}

/** The one data grid of the window, for every list and report. */
export function BusinessDataGrid<Row extends GridValidRowModel>(props: BusinessDataGridProps<Row>) {
  const { error, onRetry, ...grid } = props;
  if (error && grid.rows.length === 0) {
    return (
      <Panel>
        <ErrorState message="Failed to load grid data" detail={error} onRetry={onRetry} />
      </Panel>
    );
  }
  return (
    <>
      {error && <ErrorState compact message={error} onRetry={onRetry} />}
      <Grid {...grid} />
    </>
  );
}

function Grid<Row extends GridValidRowModel>({
  gridId,
  columns,
  rows,
  emptyTitle = 'No records found',
  emptyDescription = 'There are no records to display.',
  noRowsAction,
  search,
  autoAlignNumeric = true,
  getRowId = defaultRowId,
  totals,
  totalsLabel,
  defaultPageSize = 25,
  totalCount,
  summary,
  defaultSort,
  onRowOpen,
  opensOnClick,
  defaultHidden = NO_FIELDS,
  countInTabs,
  onColumnFilter,
  loading,
  sortModel,
  onSortModelChange,
  apiRef,
  paginationModel,
  onPaginationModelChange,
  onRowDoubleClick,
  onCellKeyDown,
  slots,
  slotProps,
  localeText,
  initialState,
  sx,
  ...rest
}: Omit<BusinessDataGridProps<Row>, 'error' | 'onRetry'>) {
  const { t } = useTranslation(['common', 'reports']);
  const ownColumns = useOwnColumns(columns, autoAlignNumeric);
  const visibility = useColumnVisibility(gridId, defaultHidden);
  const sort = useSort(gridId, defaultSort, sortModel, onSortModelChange);
  const page = usePage({ apiRef, rows, paginationModel, onPaginationModelChange });
  useRowReturn(page.apiRef, gridId, rows.length > 0);
  useColumnFilter(page.apiRef, onColumnFilter);

  // Nothing is known yet: neither a count nor a total is shown, for it would be 0.
  const isWaiting = Boolean(loading) && rows.length === 0;
  const ownLocaleText = useMemo<DataGridProps['localeText']>(
    () => ({
      paginationDisplayedRows: ({ from, to, count }) =>
        isWaiting ? '' : listCountText(t, { from, to, count, totalCount, countInTabs }),
      ...localeText,
    }),
    [t, isWaiting, totalCount, countInTabs, localeText],
  );

  const hasOwnFooter = totals !== undefined || summary !== undefined;
  const ownSlots = useMemo<DataGridProps['slots']>(
    () => ({
      loadingOverlay: LoadingRows,
      noRowsOverlay: NoRows,
      noResultsOverlay: NoResults,
      rowCheckbox: RowCheckbox,
      ...slots,
      ...(hasOwnFooter && { footer: OwnFooter }),
    }),
    [slots, hasOwnFooter],
  );
  const columnCount = columns.length;
  const ownSlotProps = useMemo<DataGridProps['slotProps']>(
    () => ({
      ...slotProps,
      // The toolkit would make room for a skeleton of its own, as wide as all columns.
      loadingOverlay: { columns: columnCount, noRowsVariant: 'linear-progress', ...slotProps?.loadingOverlay },
      columnsManagement: { getTogglableColumns: dataFields, ...slotProps?.columnsManagement },
    }),
    [slotProps, columnCount],
  );
  const surroundings: Surroundings = {
    empty: search?.text.trim()
      ? nothingFound(t, search)
      : { title: tr(t, 'text', emptyTitle), description: tr(t, 'text', emptyDescription), action: noRowsAction },
    footer: isWaiting
      ? {}
      : { totals, summary, totalsLabel: totalsLabel ? tr(t, 'text', totalsLabel) : t('reports:layout.totalRow') },
  };

  const openOnDoubleClick: NonNullable<DataGridProps<Row>['onRowDoubleClick']> = (params, event, details) => {
    onRowDoubleClick?.(params, event, details);
    if (!opensOnClick && !isInsideControl(event.target)) onRowOpen?.(params.row);
  };
  const openOnClick: NonNullable<DataGridProps<Row>['onRowClick']> = ({ row }, { target, detail }) => {
    // The second click of a double click would open the row again.
    if (detail < 2 && !isInsideControl(target)) onRowOpen?.(row);
  };
  const openOnEnter: NonNullable<DataGridProps<Row>['onCellKeyDown']> = (params, event, details) => {
    onCellKeyDown?.(params, event, details);
    if (!onRowOpen || event.key !== 'Enter' || event.defaultPrevented || event.defaultMuiPrevented) return;
    if (isControlField(params.field) || isInsideControl(event.target)) return;
    // Otherwise the same Enter would press the focused control of the screen that opens.
    event.preventDefault();
    onRowOpen(params.row);
  };

  const hasRowClick = Boolean(rest.onRowClick || opensOnClick);
  const pinsActions = isPinnable(columns.at(-1));
  const ownSx = useMemo(
    () => [
      GRID_SX,
      COLUMN_HEADERS_SX,
      AMOUNT_TONES_SX,
      ROW_LINKS_SX,
      hasRowClick && CLICKABLE_ROWS_SX,
      pinsActions && PINNED_ACTIONS_SX,
      ...(Array.isArray(sx) ? sx : [sx]),
    ],
    [hasRowClick, pinsActions, sx],
  );
  const leftPage = useLeftPage(gridId);
  const [start] = useState<DataGridProps['initialState']>(() => ({
    ...initialState,
    pagination: {
      paginationModel: paginationModel ?? leftPage ?? { page: 0, pageSize: defaultPageSize },
      ...initialState?.pagination,
    },
  }));
  // Old rows stay usable while new ones load, but are marked.
  const isStale = Boolean(loading) && !isWaiting;
  const options = useSteadyHandlers<DataGridProps<Row>>({
    disableRowSelectionOnClick: true,
    hideFooterSelectedRowCount: true,
    // A row that the screen's search hides keeps its tick.
    keepNonExistentRowsSelected: true,
    // "Select all" ticks the rows that the search leaves, one by one. "All but these" would go on to the next search.
    disableRowSelectionExcludeModel: true,
    // The page's content policy forbids it.
    disableEval: true,
    pageSizeOptions: PAGE_SIZES,
    ...(pinsActions && { columnBufferPx: ALL_COLUMNS_PX }),
    ...visibility,
    ...sort,
    ...page,
    ...rest,
    ...(opensOnClick && { onRowClick: openOnClick }),
    loading: isWaiting,
    rows,
    columns: ownColumns,
    getRowId,
    initialState: start,
    onRowDoubleClick: openOnDoubleClick,
    onCellKeyDown: openOnEnter,
    slots: ownSlots,
    slotProps: ownSlotProps,
    localeText: ownLocaleText,
    sx: ownSx,
  });

  return (
    <SurroundingsContext value={surroundings}>
      <Box sx={SURFACE_SX} aria-busy={isStale}>
        {isStale && <LinearProgress aria-hidden sx={PROGRESS_SX} />}
        <DataGrid {...options} />
      </Box>
    </SurroundingsContext>
  );
}

const isInsideControl = (target: EventTarget): boolean =>
  target instanceof Element && target.closest('a, button, input, [role="button"]') !== null;
