import { type GridApi, gridFilteredSortedRowEntriesSelector } from '@mui/x-data-grid';
import type { RefObject } from 'react';

/** The rows as the grid now sorts and filters them; as they are without a grid. */
export function rowsAsShown<Row>(rows: readonly Row[], grid?: RefObject<GridApi | null>): readonly Row[] {
  return grid?.current
    ? gridFilteredSortedRowEntriesSelector(grid as RefObject<GridApi>).map(({ model }) => model as Row)
    : rows;
}
