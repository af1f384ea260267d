import type { GridRowId, GridRowSelectionModel } from '@mui/x-data-grid';

type GridSelection = GridRowSelectionModel;

export const emptySelection = (): GridSelection => ({ type: 'include', ids: new Set() });

/**
 * The selected ones of the given rows, in their order. "Exclude" means all rows but those listed,
 * so a screen hands over the rows it now shows and never touches one that its filters hide.
 */
export function selectedRows<Row>(
  selection: GridSelection | null | undefined,
  rows: readonly Row[],
  idOf: (row: Row) => GridRowId,
): Row[] {
  if (!selection) return [];
  const { type, ids } = selection;
  if (ids.size === 0) return type === 'exclude' ? [...rows] : [];
  const isMarked = (row: Row) => ids.has(idOf(row)) || ids.has(String(idOf(row)));
  return rows.filter((row) => isMarked(row) === (type !== 'exclude'));
}
