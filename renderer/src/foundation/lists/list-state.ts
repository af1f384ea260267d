import type { DataGridProps, GridFilterModel, GridSortModel } from '@mui/x-data-grid';
import { readMoment } from '@renderer/foundation/dates/day-keys';
import { useToday } from '@renderer/foundation/dates/today';
import { readGridSort, writeGridSort } from '@renderer/foundation/grid/grid-memory';
import { useLeftPage } from '@renderer/foundation/grid/use-row-return';
import { useAddressQuery, withParams } from '@renderer/foundation/page/address-query';
import { rememberListUrl } from '@renderer/foundation/page/list-memory';
import { useLayoutEffect, useMemo, useState } from 'react';
import { useLocation } from 'react-router';
import { isListPeriod, type ListPeriod, type ListPeriodValue, listPeriodValue } from './list-periods';

/** What a list shows, as its address holds it: a copied address opens the same view. */
interface ListState {
  search: string;
  /** Only of lists with a default period. */
  period?: ListPeriodValue;
  filters: Record<string, string>;
  /** What the user filters by in the column menus, if anything. */
  columnFilter?: GridFilterModel;
  sort: GridSortModel;
  /** From 0. */
  page: number;
}

export interface ListStateConfig {
  gridId: string;
  /** Each filter's key with its default; the parameters that every list has are taken. */
  filters?: Readonly<Record<string, string>>;
  defaultPeriod?: ListPeriod;
  defaultSort?: GridSortModel;
  defaultPageSize?: number;
  /** The number of the first page in the address: 0, or 1 for lists whose links count from 1. */
  firstPage?: 0 | 1;
}

const OWN_PARAMETERS = ['q', 'period', 'from', 'to', 'columns', 'sort', 'page'];
const SORT = /^([\w.$-]+):(asc|desc)$/;

function sortText([first]: GridSortModel = []): string {
  return first?.sort ? `${first.field}:${first.sort}` : '';
}

const columnFilterText = (items: GridFilterModel['items'] = []): string =>
  items.length > 0 ? JSON.stringify(items) : '';

const NO_COLUMN_FILTER: GridFilterModel = { items: [] };

function readColumnFilter(query: URLSearchParams): GridFilterModel | undefined {
  try {
    const items: unknown = JSON.parse(query.get('columns') ?? '');
    const isFilter = Array.isArray(items) && items.every((item) => typeof item?.field === 'string');
    return isFilter ? { items } : undefined;
  } catch {
    return undefined;
  }
}

export function readListPeriod(query: URLSearchParams, fallback: ListPeriod, now?: Date): ListPeriodValue {
  const period = query.get('period');
  const chosen = { from: query.get('from') ?? '', to: query.get('to') ?? '' };
  return listPeriodValue(isListPeriod(period) ? period : fallback, now, chosen);
}

export function readListState(query: URLSearchParams, config: ListStateConfig, now = new Date()): ListState {
  const { filters = {}, defaultPeriod, defaultSort = [], firstPage = 0 } = config;
  const text = (parameter: string) => query.get(parameter) ?? '';
  const [, field, direction] = SORT.exec(text('sort')) ?? [];
  return {
    search: text('q'),
    period: defaultPeriod && readListPeriod(query, defaultPeriod, now),
    filters: Object.fromEntries(Object.entries(filters).map(([key, fallback]) => [key, query.get(key) ?? fallback])),
    columnFilter: readColumnFilter(query),
    sort: field ? [{ field, sort: direction as 'asc' | 'desc' }] : defaultSort,
    page: /^\d{1,9}$/.test(text('page')) ? Math.max(Number(text('page')) - firstPage, 0) : 0,
  };
}

/** The address of a state: only what differs from its default, other parameters untouched. */
export function writeListState(query: URLSearchParams, state: ListState, config: ListStateConfig): URLSearchParams {
  const { filters = {}, defaultPeriod, defaultSort, firstPage = 0 } = config;
  const next = new URLSearchParams(query);
  for (const parameter of [...OWN_PARAMETERS, ...Object.keys(filters)]) next.delete(parameter);

  const { search, period, columnFilter, sort, page } = state;
  if (search) next.set('q', search);
  if (defaultPeriod && period) {
    if (period.period !== defaultPeriod) next.set('period', period.period);
    if (period.period === 'custom') {
      if (period.from) next.set('from', period.from);
      if (period.to) next.set('to', period.to);
    }
  }
  for (const [key, fallback] of Object.entries(filters)) {
    const value = state.filters[key] ?? fallback;
    if (value !== fallback) next.set(key, value);
  }
  const columns = columnFilterText(columnFilter?.items);
  if (columns) next.set('columns', columns);
  const written = sortText(sort);
  if (written && written !== sortText(defaultSort)) next.set('sort', written);
  if (page > 0) next.set('page', String(page + firstPage));
  return next;
}

/** The same for a list that keeps the rest of its view in the address by itself. */
export function useColumnFilterInAddress(): Pick<GridViewProps, 'filterModel' | 'onFilterModelChange'> {
  const { search } = useLocation();
  const changeQuery = useAddressQuery();
  return {
    filterModel: useSameWhileEqual(readColumnFilter(new URLSearchParams(search))) ?? NO_COLUMN_FILTER,
    onFilterModelChange: ({ items }) => changeQuery((query) => withParams(query, { columns: columnFilterText(items) })),
  };
}

type GridViewProps = Required<
  Pick<
    DataGridProps,
    | 'filterModel'
    | 'onFilterModelChange'
    | 'sortModel'
    | 'onSortModelChange'
    | 'paginationModel'
    | 'onPaginationModelChange'
  >
> & { gridId: string };

type FilterKey<Config extends ListStateConfig> = keyof NonNullable<Config['filters']> & string;

/** Write the configuration with `satisfies ListStateConfig`, and the filter keys and the period are typed. */
export interface ListStateControls<Config extends ListStateConfig> extends Omit<ListState, 'period' | 'filters'> {
  period: Config extends { defaultPeriod: ListPeriod } ? ListPeriodValue : ListPeriodValue | undefined;
  filters: Record<FilterKey<Config>, string>;
  setSearch(search: string): void;
  setPeriod(period: ListPeriodValue): void;
  setFilter(key: FilterKey<Config>, value: string): void;
  /** Back to an empty search, the default period and default filters; the sort stays. */
  clear(): void;
  hasActiveFilters: boolean;
  /** The grid's id, column filter, sort and paging. `ready` is true once the rows are loaded and not empty. */
  gridProps(ready: boolean): GridViewProps;
}

/** Keeps a list's view in the window's address. */
export function useListState<Config extends ListStateConfig>(config: Config): ListStateControls<Config> {
  const location = useLocation();
  const changeQuery = useAddressQuery();

  const configText = JSON.stringify(config);
  const list = useMemo<ListStateConfig>(() => {
    const given: ListStateConfig = JSON.parse(configText);
    return { ...given, defaultSort: readGridSort(given.gridId) ?? given.defaultSort };
  }, [configText]);
  const today = useToday();
  const read = useMemo(
    () => readListState(new URLSearchParams(location.search), list, readMoment(today)),
    [location.search, list, today],
  );
  const state: ListState = {
    ...read,
    period: useSameWhileEqual(read.period),
    filters: useSameWhileEqual(read.filters),
    columnFilter: useSameWhileEqual(read.columnFilter),
    sort: useSameWhileEqual(read.sort),
  };
  const leftPage = useLeftPage(list.gridId);
  const [pageSize, setPageSize] = useState(leftPage?.pageSize ?? list.defaultPageSize ?? 25);
  const paginationModel = useMemo(() => ({ page: read.page, pageSize }), [read.page, pageSize]);

  useLayoutEffect(() => rememberListUrl(location.pathname, location.search), [location]);

  const change = (patchOf: (present: ListState) => Partial<ListState>, drawing?: { flushSync: boolean }) =>
    changeQuery((query) => {
      const present = readListState(query, list);
      return writeListState(query, { ...present, page: 0, ...patchOf(present) }, list);
    }, drawing);

  const { search, period, filters } = state;
  const { filters: defaults = {}, defaultPeriod } = list;
  return {
    ...(state as Pick<ListStateControls<Config>, keyof ListState>),
    // A search is drawn lazily so that typing stays smooth. Other changes are drawn at once, before the next click.
    setSearch: (search) => change(() => ({ search }), { flushSync: false }),
    setPeriod: (period) => change(() => ({ period })),
    setFilter: (key, value) => change((present) => ({ filters: { ...present.filters, [key]: value } })),
    clear: () =>
      change(() => ({ search: '', period: defaultPeriod && listPeriodValue(defaultPeriod), filters: { ...defaults } })),
    hasActiveFilters:
      search.trim() !== '' ||
      period?.period !== defaultPeriod ||
      Object.entries(defaults).some(([key, fallback]) => filters[key] !== fallback),
    gridProps: (ready) => ({
      gridId: list.gridId,
      filterModel: state.columnFilter ?? NO_COLUMN_FILTER,
      onFilterModelChange: ({ items }) => change(() => ({ columnFilter: { items } })),
      sortModel: state.sort,
      onSortModelChange: (clicked) => {
        const sort = clicked.length === 0 ? afterClearing(state.sort, list.defaultSort) : clicked;
        writeGridSort(list.gridId, sort);
        change(({ page }) => ({ sort, page }));
      },
      paginationModel,
      onPaginationModelChange: (model) => {
        if (model.pageSize !== pageSize) setPageSize(model.pageSize);
        // While rows load, the grid reports that its page no longer exists; the address keeps the page.
        if (ready && model.page !== state.page) change(() => ({ page: model.page }));
      },
    }),
  };
}

/** Keeps the same object while its content is equal, so that turning a page does not filter and sort all rows again. */
export function useSameWhileEqual<Value>(value: Value): Value {
  const text = JSON.stringify(value);
  return useMemo(() => text && JSON.parse(text), [text]);
}

/** Clearing the sort goes back to the default sort. If that is already in use, the click reverses it. */
function afterClearing(present: GridSortModel, defaultSort: GridSortModel = []): GridSortModel {
  const [first] = defaultSort;
  if (!first?.sort || sortText(present) !== sortText(defaultSort)) return [];
  return [{ field: first.field, sort: first.sort === 'asc' ? 'desc' : 'asc' }];
}
