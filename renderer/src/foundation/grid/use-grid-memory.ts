import type { DataGridProps, GridColumnVisibilityModel, GridSortModel } from '@mui/x-data-grid';
import { useState } from 'react';
import { readGridColumns, readGridSort, writeGridColumns, writeGridSort } from './grid-memory';

export function useColumnVisibility(gridId: string | undefined, defaultHidden: readonly string[]) {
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
export function useSort(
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
