import { type DataGridProps, type GridRowId, gridFilteredRowsLookupSelector } from '@mui/x-data-grid';
import { useEffect, useMemo, useState } from 'react';

/** False for each row that a column's own filter hides. */
export type ColumnFilter = Readonly<Record<GridRowId, boolean>>;

/**
 * A screen hands its rows to the grid, and the filters in the column menus hide some of them there. These are the ones
 * still seen: sums and bulk actions are for them. Hand `onColumnFilter` to the grid.
 */
export function useSeenRows<Row>(rows: readonly Row[], idOf: (row: Row) => GridRowId) {
  const [filter, onColumnFilter] = useState<ColumnFilter>({});
  const seen = useMemo(() => rows.filter((row) => filter[idOf(row)] !== false), [rows, idOf, filter]);
  return { seen, onColumnFilter };
}

/** The grid's side of it. The toolkit tells its column filters, but not which rows they leave. */
export function useColumnFilter(
  apiRef: NonNullable<DataGridProps['apiRef']>,
  onColumnFilter: ((filter: ColumnFilter) => void) | undefined,
): void {
  useEffect(() => {
    if (!onColumnFilter) return;
    const tell = () => onColumnFilter(gridFilteredRowsLookupSelector(apiRef as never));
    tell();
    return apiRef.current?.subscribeEvent('filteredRowsSet', tell);
  }, [apiRef, onColumnFilter]);
}
