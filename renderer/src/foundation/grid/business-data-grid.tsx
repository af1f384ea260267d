import TableRowsOutlined from '@mui/icons-material/TableRowsOutlined';
import Box from '@mui/material/Box';
import LinearProgress from '@mui/material/LinearProgress';
import type { SxProps, Theme } from '@mui/material/styles';
import {
  DataGrid,
  type DataGridProps,
  type GridColDef,
  type GridColumnVisibilityModel,
  type GridSortModel,
  type GridValidRowModel,
  gridClasses,
} from '@mui/x-data-grid';
import { CellTabStop } from '@renderer/foundation/page/cell-tab-stop';
import { EmptyState, type EmptyStateProps } from '@renderer/foundation/page/empty-state';
import { FILL_COLUMN_SX, Panel } from '@renderer/foundation/page/screens';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { heights, radiusSx, sp } from '@renderer/theme/tokens';
import { createContext, type ReactNode, use, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AMOUNT_TONES_SX } from './amount-tones';
import { COLUMN_HEADERS_SX } from './column-headers';
import { ErrorState } from './error-state';
import { ACTIONS_FIELD, type GridColumn, isControlField } from './grid-column';
import { readGridColumns, readGridSort, writeGridColumns, writeGridSort } from './grid-memory';
import { GridTotalsFooter, type GridTotalsFooterProps } from './grid-totals-footer';
import { listCountText } from './list-count-text';
import { ALL_COLUMNS_PX, isPinnable, PINNED_ACTIONS_SX } from './pinned-actions';
import { tr } from './report-texts';
import { ROW_CHECKBOX_SX, RowCheckbox } from './row-checkbox';
import { defaultRowId } from './row-id';
import { ROW_LINKS_SX } from './row-link';
import { RowSkeleton } from './row-skeleton';
import { useSteadyHandlers } from './steady-handlers';
import { usePage } from './use-page';

declare module '@mui/x-data-grid' {
  interface NoRowsOverlayPropsOverrides extends EmptyStateProps {}
  interface LoadingOverlayPropsOverrides {
    columns: number;
  }
  interface FooterPropsOverrides extends Omit<GridTotalsFooterProps, 'sx'> {}
}

const PAGE_SIZES = [10, 25, 50, 100];
const LOADING_ROWS = 6;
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

  const ownLocaleText = useMemo<DataGridProps['localeText']>(
    () => ({
      paginationDisplayedRows: ({ from, to, count }) => listCountText(t, { from, to, count, totalCount, countInTabs }),
      ...localeText,
    }),
    [t, totalCount, countInTabs, localeText],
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
    empty: {
      title: tr(t, 'text', emptyTitle),
      description: tr(t, 'text', emptyDescription),
      action: noRowsAction,
    },
    footer: {
      totals,
      summary,
      totalsLabel: totalsLabel ? tr(t, 'text', totalsLabel) : t('reports:layout.totalRow'),
    },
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
  const [start] = useState<DataGridProps['initialState']>(() => ({
    ...initialState,
    pagination: {
      paginationModel: paginationModel ?? { page: 0, pageSize: defaultPageSize },
      ...initialState?.pagination,
    },
  }));
  // Old rows stay usable while new ones load, but are marked.
  const isStale = Boolean(loading) && rows.length > 0;
  const options = useSteadyHandlers<DataGridProps<Row>>({
    disableRowSelectionOnClick: true,
    hideFooterSelectedRowCount: true,
    // A row that the screen's search hides keeps its tick.
    keepNonExistentRowsSelected: true,
    // The page's content policy forbids it.
    disableEval: true,
    pageSizeOptions: PAGE_SIZES,
    ...(pinsActions && { columnBufferPx: ALL_COLUMNS_PX }),
    ...visibility,
    ...sort,
    ...page,
    ...rest,
    ...(opensOnClick && { onRowClick: openOnClick }),
    loading: loading && !isStale,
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

/** The empty state and the footer. They travel by context, because a changed grid option redraws every cell. */
interface Surroundings {
  empty: EmptyStateProps;
  footer: GridTotalsFooterProps;
}

const SurroundingsContext = createContext<Surroundings>({ empty: { title: '' }, footer: {} });

/** The screen's columns with their headers in the user's language and their numbers at the right. */
function useOwnColumns<Row extends GridValidRowModel>(columns: readonly GridColumn<Row>[], alignNumeric: boolean) {
  const { t } = useTranslation('reports');
  const symbol = useCurrencySymbol();
  // biome-ignore lint/correctness/useExhaustiveDependencies: amounts are written with the symbol, so it draws them anew
  return useMemo(
    () =>
      columns.map((column): GridColDef<Row> => {
        const own: GridColDef<Row> = { ...column, headerName: tr(t, 'columns', column.headerName ?? '') };
        if (alignNumeric && column.type === 'number' && !column.align) {
          own.align = 'right';
          own.headerAlign = 'right';
        }
        const { renderCell } = column;
        // Text is centred by its line height and keeps its ellipsis; anything drawn is centred as a box.
        if (renderCell) {
          own.display ??= 'flex';
          own.renderCell = (params) => <CellTabStop value={params.tabIndex}>{renderCell(params)}</CellTabStop>;
        }
        if (column.field === ACTIONS_FIELD) own.hideable = false;
        return own;
      }),
    [columns, alignNumeric, t, symbol],
  );
}

function useColumnVisibility(gridId: string | undefined, defaultHidden: readonly string[]) {
  const [model, setModel] = useState<GridColumnVisibilityModel>(() => ({
    ...Object.fromEntries(defaultHidden.map((field) => [field, false])),
    ...readGridColumns(gridId),
  }));
  return {
    columnVisibilityModel: model,
    onColumnVisibilityModelChange(next: GridColumnVisibilityModel) {
      // "Show all" leaves shown columns out, and the hidden ones would be hidden again at the next start.
      const whole = { ...Object.fromEntries(defaultHidden.map((field) => [field, true])), ...next };
      setModel(whole);
      writeGridColumns(gridId, whole);
    },
  };
}

/** The sort as the caller controls it, or as this grid remembers it, or left to the toolkit. */
function useSort(
  gridId: string | undefined,
  defaultSort: GridSortModel | undefined,
  sortModel: GridSortModel | undefined,
  onSortModelChange: DataGridProps['onSortModelChange'],
): Pick<DataGridProps, 'sortModel' | 'onSortModelChange'> {
  const [remembered, setRemembered] = useState(() => defaultSort && (readGridSort(gridId) ?? defaultSort));
  if (sortModel || !remembered) return { ...(sortModel && { sortModel }), onSortModelChange };
  return {
    sortModel: remembered,
    onSortModelChange(next, details) {
      setRemembered(next);
      writeGridSort(gridId, next);
      onSortModelChange?.(next, details);
    },
  };
}

/** The columns that the user may hide: not those of menus, buttons and check boxes. */
const dataFields = (columns: GridColDef[]): string[] =>
  columns.filter(({ field, headerName }) => headerName && !isControlField(field)).map(({ field }) => field);

const isInsideControl = (target: EventTarget): boolean =>
  target instanceof Element && target.closest('a, button, input, [role="button"]') !== null;

/** Signs of loading wait this long, so that a fast list does not flash them. */
const LOADING_DELAY = '150ms';

const AFTER_A_MOMENT_SX = {
  animation: `grid-loading 0s ${LOADING_DELAY} both`,
  '@keyframes grid-loading': { from: { visibility: 'hidden' }, to: { visibility: 'visible' } },
} as const;

const PROGRESS_SX: SxProps<Theme> = {
  position: 'absolute',
  top: 0,
  insetInline: 0,
  zIndex: 50,
  height: 3,
  ...AFTER_A_MOMENT_SX,
};

const OVERLAY_SX: SxProps<Theme> = { height: '100%', overflow: 'auto', bgcolor: 'DataGrid.bg' };

function LoadingRows({ columns }: { columns: number }) {
  return (
    <Box
      sx={{
        ...OVERLAY_SX,
        overflow: 'hidden',
        ...AFTER_A_MOMENT_SX,
      }}
    >
      <RowSkeleton count={LOADING_ROWS} columns={columns} />
    </Box>
  );
}

function NoRows(given: Partial<EmptyStateProps>) {
  return <Nothing {...use(SurroundingsContext).empty} {...given} />;
}

function NoResults() {
  const { t } = useTranslation();
  return <Nothing title={t('emptyState.noSearchResults')} description={t('emptyState.tryClearing')} />;
}

/** Wrapped in a row and a cell, because the grid role allows no other children. */
function Nothing(empty: EmptyStateProps) {
  return (
    <Box role="row" sx={{ ...OVERLAY_SX, display: 'grid', alignItems: 'safe center' }}>
      <Box role="gridcell">
        <EmptyState compact icon={<TableRowsOutlined />} {...empty} />
      </Box>
    </Box>
  );
}

function OwnFooter(given: GridTotalsFooterProps) {
  return <GridTotalsFooter {...given} {...use(SurroundingsContext).footer} />;
}

const SURFACE_SX: SxProps<Theme> = {
  ...FILL_COLUMN_SX,
  border: 1,
  borderColor: 'divider',
  borderRadius: radiusSx.surface,
  bgcolor: 'DataGrid.bg',
  overflow: 'hidden',
  position: 'relative',
  [`&[aria-busy="true"] :is(.${gridClasses.virtualScrollerContent}, [data-testid="grid-totals"])`]: {
    opacity: 0.5,
    transition: `opacity 0s ${LOADING_DELAY}`,
  },
};

const GRID_SX: SxProps<Theme> = {
  border: 0,
  borderRadius: 0,
  // One inset from the header to the totals, so that every amount lines up. In the empty cell that fills a
  // row it would make every grid scroll sideways.
  [`& .${gridClasses.columnHeader}:not(.${gridClasses.columnHeaderCheckbox}), & .${gridClasses.cell}:not(.${gridClasses.cellCheckbox}, .${gridClasses.cellEmpty})`]:
    { px: sp.sm },
  [`& input.${gridClasses.checkboxInput}`]: ROW_CHECKBOX_SX,
  // Text in another script keeps its own direction, so that it is cut off at its end.
  [`& .${gridClasses.cell}, & .MuiTablePagination-selectLabel, & .MuiTablePagination-displayedRows`]: {
    unicodeBidi: 'plaintext',
  },
  '& .MuiTablePagination-selectLabel, & .MuiTablePagination-displayedRows': { color: 'text.secondary' },
  '& .MuiTablePagination-select': {
    display: 'flex',
    alignItems: 'center',
    height: heights.compact,
    py: 0,
    boxSizing: 'border-box',
  },
};

const CLICKABLE_ROWS_SX: SxProps<Theme> = { [`& .${gridClasses.row}`]: { cursor: 'pointer' } };
