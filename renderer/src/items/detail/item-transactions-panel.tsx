import { borvik } from '@renderer/bridge';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { ItemRights } from '../item-list-checks';
import { isService } from '../item-rows';
import { itemTxnColumns } from './item-txn-columns';
import { ALL_TYPES, filterItemTxns, itemTxnTypeOptions } from './item-txn-rules';
import { useItemTxnActions } from './use-item-txn-actions';

const NEWEST_FIRST = [{ field: 'date', sort: 'desc' }] as const;
const NO_FILTER = { search: '', type: ALL_TYPES };

/** The page keeps them, so that a look at the pictures does not read them again. */
export function useItemTransactions(item: ItemListRow) {
  const { t } = useTranslation('items');
  const request = isService(item) ? 'GET_SERVICE_TRANSACTIONS' : 'GET_ITEM_TRANSACTIONS';
  return useRows(async () => accepted(await borvik.db[request]({ id: item.id })), t('detail.loadFailed'), item.id);
}

interface ItemTransactionsPanelProps {
  item: ItemListRow;
  loaded: ReturnType<typeof useItemTransactions>;
  rights: ItemRights;
  onChanged: () => void;
}

/** Every line that names the item, and its stock adjustments. */
export function ItemTransactionsPanel({ item, loaded, rights, onChanged }: ItemTransactionsPanelProps) {
  const { t } = useTranslation('items');
  const { rows } = loaded;
  const timeOn = useFeature('txn_time_enabled');
  const [filter, setFilter] = useState(NO_FILTER);
  const types = useMemo(() => itemTxnTypeOptions(rows), [rows]);
  // The last row of the chosen type may have been deleted.
  const type = types.some(({ value }) => value === filter.type) ? filter.type : ALL_TYPES;
  const { search } = filter;
  const shown = useMemo(() => filterItemTxns(rows, { type, search }, timeOn), [rows, type, search, timeOn]);

  const actions = useItemTxnActions(item, rights, onChanged);
  const ofService = isService(item);
  const columns = useMemo(
    () => [...fitToContent(itemTxnColumns(t, ofService, timeOn), rows), actions.column],
    [t, ofService, timeOn, rows, actions.column],
  );

  return (
    <>
      <FilterToolbar
        search={search}
        onSearchChange={(search) => setFilter((filter) => ({ ...filter, search }))}
        searchPlaceholder={t('detail.searchPlaceholder')}
        hasActiveFilters={search !== '' || type !== ALL_TYPES}
        onClearAll={() => setFilter(NO_FILTER)}
      >
        <FilterSelect
          label={t('detail.columns.type')}
          ariaLabel={t('detail.typeFilter')}
          width={160}
          value={String(type)}
          options={[{ value: ALL_TYPES, label: t('detail.allTypes') }, ...types].map(({ value, label }) => ({
            value: String(value),
            label,
          }))}
          onChange={(type) => setFilter({ search, type: Number(type) })}
        />
      </FilterToolbar>
      <BusinessDataGrid
        gridId={ofService ? 'service_transactions_list' : 'item_transactions_list'}
        columns={columns}
        rows={shown}
        totalCount={rows.length}
        loading={loaded.loading}
        error={loaded.error}
        onRetry={loaded.reload}
        defaultSort={NEWEST_FIRST}
        defaultPageSize={100}
        onRowOpen={actions.open}
        sx={NARROW_CELLS_SX}
        emptyTitle={t('detail.emptyTitle')}
        emptyDescription={t(rows.length === 0 ? 'detail.emptyDescription' : 'common:emptyState.tryClearing')}
      />
      {actions.dialogs}
    </>
  );
}
