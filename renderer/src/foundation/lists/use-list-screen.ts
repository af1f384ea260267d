import { type GridRowId, type GridValidRowModel, useGridApiRef } from '@mui/x-data-grid';
import { useSeenRows } from '@renderer/foundation/grid/column-filter';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import type { Loaded } from '@renderer/foundation/requests/use-loaded';
import { useMemo, useState } from 'react';
import { type ExportColumn, exportColumnsFromGrid, type WorkbookColumns } from './list-output';
import { useListOutputActions } from './list-output-actions';
import type { ListStateConfig, ListStateControls } from './list-state';
import { emptySelection, selectedRows } from './selection';

interface ListScreenParts<Row extends GridValidRowModel> {
  title: string;
  /** From `useListState`. A list that keeps its filters out of the address has none, and wires its toolbar itself. */
  list?: Pick<ListStateControls<ListStateConfig>, 'search' | 'setSearch' | 'hasActiveFilters' | 'clear' | 'gridProps'>;
  /** From `useRows` or `useLoaded`. */
  loaded: Omit<Loaded<unknown>, 'value'>;
  rows: readonly Row[];
  /** The rows that the search and the filters leave. */
  shown: readonly Row[];
  idOf: (row: Row) => GridRowId;
  columns: readonly GridColumn<Row>[];
  /** What is exported and printed, where that is not the grid's columns. */
  exported?: readonly ExportColumn<Row>[];
  workbook?: WorkbookColumns<Row>;
  /** The period that the printed page names. */
  period?: string;
  /** The firm that the list is narrowed to, which heads what is exported and printed. */
  firmId?: number;
}

/** Wires a list together: spread `header` into `ListScreen`, `toolbar` into `FilterToolbar` and `grid` into the grid. */
export function useListScreen<Row extends GridValidRowModel>(parts: ListScreenParts<Row>) {
  const { title, list, loaded, rows, shown, idOf, columns, exported, workbook, period, firmId } = parts;
  const { loading, error, reload } = loaded;
  const apiRef = useGridApiRef();
  const actions = useListOutputActions(title, exported ?? exportColumnsFromGrid(columns), shown, {
    grid: apiRef,
    workbook,
    period,
    firmId,
  });
  // To all rows, so that a search leaves the columns as they are.
  const fitted = useMemo(() => fitToContent(columns, rows), [columns, rows]);
  const [ticks, setTicks] = useState(emptySelection);
  const { seen, onColumnFilter } = useSeenRows(shown, idOf);
  const selected = selectedRows(ticks, seen, idOf);

  return {
    /** What the column filters leave too: a list adds up what it shows. */
    seen,
    /** Its actions are Export and Print, in this order. */
    header: { title, onRefresh: reload, refreshing: loading, actions },
    toolbar: list && {
      search: list.search,
      onSearchChange: list.setSearch,
      hasActiveFilters: list.hasActiveFilters,
      onClearAll: list.clear,
    },
    grid: {
      apiRef,
      columns: fitted,
      sx: NARROW_CELLS_SX,
      rows: shown,
      getRowId: idOf,
      loading,
      error,
      onRetry: reload,
      totalCount: rows.length,
      onColumnFilter,
      rowSelectionModel: ticks,
      onRowSelectionModelChange: setTicks,
      ...list?.gridProps(!loading && shown.length > 0),
    },
    /** For a grid with `checkboxSelection`. Ticked rows that the filters hide are counted, but not acted on. */
    selection: {
      selected,
      hiddenCount: selectedRows(ticks, rows, idOf).length - selected.length,
      onClear: () => setTicks(emptySelection()),
    },
  };
}
