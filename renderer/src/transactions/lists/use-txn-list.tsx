import type { GridSortModel } from '@mui/x-data-grid';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import type { DayRange, ListPeriod, ListPeriodValue } from '@renderer/foundation/lists/list-periods';
import { useListState } from '@renderer/foundation/lists/list-state';
import { PeriodFilter } from '@renderer/foundation/lists/period-filter';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { loadFirms } from '@renderer/foundation/settings/firms';
import { fieldWidth } from '@renderer/theme/tokens';
import { overdueEnabled } from '@shared/transactions/overdue';
import type { TFunction } from 'i18next';
import { type ReactNode, useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { type HiddenRows, hiddenRows } from './hidden-rows';
import { filterTxnRows, type TxnListChoice, type TxnListConfig, type TxnListState } from './txn-filters';
import { type ListedTxn, STATUS_CODE, useTxnListSettings } from './txn-status';

export const DEFAULT_PERIOD: ListPeriod = 'thisMonth';
export const NEWEST_FIRST: GridSortModel = [{ field: 'date', sort: 'desc' }];

interface TxnListOptions<Row> {
  gridId: string;
  searchPlaceholder: string;
  /** What the list opens with, the same as its rows are read with. */
  defaultPeriod?: ListPeriod;
  /** What the list is filtered by in place of the payment status. Keep `match` the same function. */
  ownChoice?: TxnListChoice & { match: (row: Row, chosen: string) => boolean };
}

export interface TxnListView<Row> {
  list: TxnListState;
  shown: readonly Row[];
  toolbar: ReactNode;
  periodText: string;
  /** What the grid says when the filters hide every row. */
  emptyProps?: HiddenRows;
}

/** Search, period and filters over all documents of a kind; the view is kept in the address. */
export function useTxnList<Row extends ListedTxn>(
  rows: readonly Row[],
  options: TxnListOptions<Row>,
): TxnListView<Row> {
  const { gridId, searchPlaceholder, defaultPeriod = DEFAULT_PERIOD, ownChoice } = options;
  const { t } = useTranslation();
  const list = useListState<TxnListConfig>({
    gridId,
    defaultPeriod,
    filters: { firm: '', [ownChoice?.name ?? 'status']: '' },
    defaultSort: NEWEST_FIRST,
  });
  const settings = useTxnListSettings();
  const firms = useFirmOptions();
  const statuses = useStatusOptions(
    [...Object.keys(STATUS_CODE), ...(overdueEnabled(settings) ? ['overdue'] : [])],
    (key) => t(`status.${key}`),
  );
  const choices: TxnListChoice[] = [
    ...(firms ? [{ name: 'firm', label: t('list.firm'), options: firms }] : []),
    ownChoice ?? { name: 'status', label: t('list.status'), options: statuses, width: fieldWidth.sm },
  ];

  const { search, period, filters } = list;
  const ownName = ownChoice?.name;
  const ownMatch = ownChoice?.match;
  const shownBy = useCallback(
    (search: string, range: DayRange, { firm = '', status = '', ...others }: TxnListState['filters']) => {
      const passed = filterTxnRows(rows, { search, range, firm, status, settings });
      const chosen = ownName && others[ownName];
      return chosen && ownMatch ? passed.filter((row) => ownMatch(row, chosen)) : passed;
    },
    [rows, settings, ownName, ownMatch],
  );
  const shown = useMemo(() => shownBy(search, period, filters), [shownBy, search, period, filters]);

  const toolbar = (
    <FilterToolbar
      search={search}
      onSearchChange={list.setSearch}
      searchPlaceholder={searchPlaceholder}
      hasActiveFilters={list.hasActiveFilters}
      onClearAll={list.clear}
    >
      <PeriodFilter value={period} onChange={list.setPeriod} />
      {choices.map(({ name, ...choice }) => (
        <FilterSelect
          key={name}
          {...choice}
          value={filters[name] ?? ''}
          onChange={(chosen) => list.setFilter(name, chosen)}
        />
      ))}
    </FilterToolbar>
  );

  const emptyProps =
    rows.length > 0 && shown.length === 0 ? hiddenRows(t, list, choices, (...by) => shownBy(...by).length) : undefined;
  return { list, shown, toolbar, periodText: periodText(t, period), emptyProps };
}

/** Nothing while the company has one firm, or its firms cannot be read. */
function useFirmOptions() {
  const { t } = useTranslation();
  const { rows: firms } = useRows(loadFirms, '');
  if (firms.length < 2) return undefined;
  const options = firms.map(({ firmId, firmName }) => ({ value: String(firmId), label: firmName }));
  return [{ value: '', label: t('list.allFirms') }, ...options];
}

/** "All", and the words of the statuses. */
export function useStatusOptions(statuses: readonly string[], wordOf: (key: string) => string) {
  const { t } = useTranslation();
  return [
    { value: '', label: t('list.all') },
    ...statuses.map((value) => ({ value, label: wordOf(value.toLowerCase()) })),
  ];
}

function periodText(t: TFunction, { period, from, to }: ListPeriodValue): string {
  return period === 'all' ? t('list.all') : [from, to].map((day) => (day ? formatDate(day) : '…')).join(' – ');
}
