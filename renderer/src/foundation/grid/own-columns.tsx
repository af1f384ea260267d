import type { GridColDef, GridValidRowModel } from '@mui/x-data-grid';
import { CellTabStop } from '@renderer/foundation/page/cell-tab-stop';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ACTIONS_FIELD, type GridColumn, isControlField } from './grid-column';
import { tr } from './report-texts';

/** The screen's columns with their headers in the user's language and their numbers at the right. */
export function useOwnColumns<Row extends GridValidRowModel>(
  columns: readonly GridColumn<Row>[],
  alignNumeric: boolean,
) {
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

/** The columns that the user may hide: not those of menus, buttons and check boxes. */
export const dataFields = (columns: GridColDef[]): string[] =>
  columns.filter(({ field, headerName }) => headerName && !isControlField(field)).map(({ field }) => field);
