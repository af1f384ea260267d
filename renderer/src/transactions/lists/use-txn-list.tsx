import Button from '@mui/material/Button';
import type { GridSortModel } from '@mui/x-data-grid';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { type ListPeriodValue, listPeriodValue } from '@renderer/foundation/lists/list-periods';
import { type ListStateConfig, type ListStateControls, useListState } from '@renderer/foundation/lists/list-state';
import { PeriodFilter } from '@renderer/foundation/lists/period-filter';
import { formatCount } from '@renderer/foundation/page/page-header';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { loadFirms } from '@renderer/foundation/settings/firms';
import { fieldWidth } from '@renderer/theme/tokens';
import { overdueEnabled } from '@shared/transactions/overdue';
import type { TFunction } from 'i18next';
import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { filterTxnRows } from './txn-filters';
import { type ListedTxn, STATUS_CODE, useTxnListSettings } from './txn-status';

export const DEFAULT_PERIOD = 'thisMonth';
export const NEWEST_FIRST: GridSortModel = [{ field: 'date', sort: 'desc' }];

export type TxnFilters = Readonly<Record<string, string>>;
type TxnListConfig = ListStateConfig & { defaultPeriod: typeof DEFAULT_PERIOD; filters: TxnFilters };
type TxnListState = ListStateControls<TxnListConfig>;

export interface TxnListOptions<Row> {
  gridId: string;
  searchPlaceholder: string;
  /** Whether the list is filtered by payment status. */
  statusFilter?: boolean;
  /** The screen's own filters, each with its default. */
  extraKeys?: TxnFilters;
  /** Keep it the same function: a new one filters all rows again. */
  extraMatch?: (row: Row, filters: TxnFilters) => boolean;
  extraFilters?: (list: TxnListState) => ReactNode;
}

export interface TxnListView<Row> {
  list: TxnListState;
  shown: readonly Row[];
  toolbar: ReactNode;
  periodText: string;
  /** What the grid says when the filters hide every row. */
  emptyProps?: { emptyTitle: string; emptyDescription: string; noRowsAction: ReactNode };
}

/** Search, period and filters over all documents of a kind; the view is kept in the address. */
export function useTxnList<Row extends ListedTxn>(
  rows: readonly Row[],
  options: TxnListOptions<Row>,
): TxnListView<Row> {
  const { gridId, searchPlaceholder, statusFilter = true, extraKeys, extraMatch, extraFilters } = options;
  const { t } = useTranslation();
  const list = useListState<TxnListConfig>({
    gridId,
    defaultPeriod: DEFAULT_PERIOD,
    filters: { firm: '', ...(statusFilter && { status: '' }), ...extraKeys },
    defaultSort: NEWEST_FIRST,
  });
  const settings = useTxnListSettings();
  const firms = useFirmOptions();
  const statuses = [...Object.keys(STATUS_CODE), ...(overdueEnabled(settings) ? ['overdue'] : [])];

  const { search, period, filters } = list;
  const shown = useMemo(() => {
    const { firm = '', status = '' } = filters;
    const passed = filterTxnRows(rows, { search, range: period, firm, status, settings });
    return extraMatch ? passed.filter((row) => extraMatch(row, filters)) : passed;
  }, [rows, search, period, filters, settings, extraMatch]);

  const toolbar = (
    <FilterToolbar
      search={search}
      onSearchChange={list.setSearch}
      searchPlaceholder={searchPlaceholder}
      hasActiveFilters={list.hasActiveFilters}
      onClearAll={list.clear}
    >
      <PeriodFilter value={period} onChange={list.setPeriod} />
      {firms && (
        <FilterSelect
          label={t('list.firm')}
          value={filters.firm ?? ''}
          options={firms}
          onChange={(firm) => list.setFilter('firm', firm)}
        />
      )}
      {statusFilter && (
        <StatusSelect list={list} name="status" statuses={statuses} wordOf={(key) => t(`status.${key}`)} />
      )}
      {extraFilters?.(list)}
    </FilterToolbar>
  );

  const emptyProps = rows.length > 0 && shown.length === 0 ? allHidden(t, list, rows.length) : undefined;
  return { list, shown, toolbar, periodText: periodText(t, period), emptyProps };
}

/** Nothing while the company has one firm, or its firms cannot be read. */
export function useFirmOptions() {
  const { t } = useTranslation();
  const { rows: firms } = useRows(loadFirms, '');
  if (firms.length < 2) return undefined;
  const options = firms.map(({ firmId, firmName }) => ({ value: String(firmId), label: firmName }));
  return [{ value: '', label: t('list.allFirms') }, ...options];
}

interface StatusSelectProps {
  list: TxnListState;
  /** The filter's key in the address. */
  name: string;
  statuses: readonly string[];
  wordOf: (key: string) => string;
}

function useStatusOptions(statuses: readonly string[], wordOf: StatusSelectProps['wordOf']) {
  const { t } = useTranslation();
  return [
    { value: '', label: t('list.all') },
    ...statuses.map((value) => ({ value, label: wordOf(value.toLowerCase()) })),
  ];
}

export function StatusSelect({ list, name, statuses, wordOf }: StatusSelectProps) {
  const { t } = useTranslation();
  const options = useStatusOptions(statuses, wordOf);
  return (
    <FilterSelect
      label={t('list.status')}
      width={fieldWidth.sm}
      value={list.filters[name] ?? ''}
      options={options}
      onChange={(status) => list.setFilter(name, status)}
    />
  );
}

function periodText(t: TFunction, { period, from, to }: ListPeriodValue): string {
  return period === 'all' ? t('list.all') : [from, to].map((day) => (day ? formatDate(day) : '…')).join(' – ');
}

function allHidden(t: TFunction, { period: { period }, setPeriod, clear }: TxnListState, count: number) {
  const button = (label: string, onClick: () => void) => (
    <Button size="small" variant="outlined" onClick={onClick}>
      {label}
    </Button>
  );
  if (period === 'all') {
    return {
      emptyTitle: t('emptyState.noSearchResults'),
      emptyDescription: t('emptyState.tryClearing'),
      noRowsAction: button(t('list.clear'), clear),
    };
  }
  return {
    emptyTitle: t('list.emptyPeriodTitle', { period: t(`list.periods.${period}`) }),
    emptyDescription: t('list.emptyPeriodHint', { count, formatted: formatCount(count) }),
    noRowsAction: button(t('list.showAllPeriods'), () => setPeriod(listPeriodValue('all'))),
  };
}
