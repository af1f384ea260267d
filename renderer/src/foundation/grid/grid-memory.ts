import type { GridColumnVisibilityModel, GridSortModel } from '@mui/x-data-grid';
import { readStoredJson, writeStored } from '@renderer/local-storage';

/** What the window remembers of a grid, by the grid's name; a grid without one remembers nothing. */
const COLUMNS = 'borvik_grid_cols_';
const SORT = 'borvik_grid_sort_';

export function readGridColumns(gridId: string | undefined): GridColumnVisibilityModel {
  const saved = gridId ? readStoredJson(COLUMNS + gridId) : null;
  return typeof saved === 'object' && !Array.isArray(saved) ? (saved as GridColumnVisibilityModel) : {};
}

export function writeGridColumns(gridId: string | undefined, visibility: GridColumnVisibilityModel): void {
  if (gridId) writeStored(COLUMNS + gridId, JSON.stringify(visibility));
}

/** A stored empty sort is valid: the user chose not to sort. */
export function readGridSort(gridId: string | undefined): GridSortModel | undefined {
  const saved = gridId ? readStoredJson(SORT + gridId) : null;
  return Array.isArray(saved) ? saved : undefined;
}

export function writeGridSort(gridId: string | undefined, sort: GridSortModel): void {
  if (gridId) writeStored(SORT + gridId, JSON.stringify(sort));
}
