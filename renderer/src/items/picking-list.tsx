import Stack from '@mui/material/Stack';
import { BusinessDataGrid, type BusinessDataGridProps } from '@renderer/foundation/grid/business-data-grid';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { FILL_COLUMN_SX } from '@renderer/foundation/page/screens';
import type { Loaded } from '@renderer/foundation/requests/use-loaded';
import { useTranslation } from 'react-i18next';

type GridProps = 'gridId' | 'columns' | 'rows' | 'totalCount' | 'emptyTitle' | 'emptyDescription';

interface PickingListProps<Row extends { id: number }> extends Pick<BusinessDataGridProps<Row>, GridProps> {
  list: { search: string; setSearch: (search: string) => void };
  searchPlaceholder: string;
  loaded: Omit<Loaded<unknown>, 'value'>;
  picked: Row | undefined;
  onPick: (row: Row) => void;
}

/** The categories or the units, with a search; a click or Enter picks one for the pane beside them. */
export function PickingList<Row extends { id: number }>(props: PickingListProps<Row>) {
  const { list, searchPlaceholder, loaded, picked, onPick, ...grid } = props;
  const { t } = useTranslation();
  const noMatch = { emptyTitle: t('emptyState.noSearchResults'), emptyDescription: '' };
  return (
    <Stack sx={{ ...FILL_COLUMN_SX, gap: 1 }}>
      <FilterToolbar search={list.search} onSearchChange={list.setSearch} searchPlaceholder={searchPlaceholder} />
      <BusinessDataGrid
        {...grid}
        {...(grid.totalCount ? noMatch : {})}
        loading={loaded.loading}
        error={loaded.error}
        onRetry={loaded.reload}
        defaultPageSize={100}
        pageSizeOptions={[100]}
        rowSelectionModel={{ type: 'include', ids: new Set(picked ? [picked.id] : []) }}
        onRowClick={({ row }) => onPick(row)}
        onRowOpen={onPick}
      />
    </Stack>
  );
}
