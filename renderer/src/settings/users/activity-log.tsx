import Stack from '@mui/material/Stack';
import { borvik } from '@renderer/bridge';
import { formatDateTime } from '@renderer/foundation/dates/day-keys';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import type { DayRange } from '@renderer/foundation/lists/list-periods';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { PeriodFilter } from '@renderer/foundation/lists/period-filter';
import { searchRows } from '@renderer/foundation/lists/search-rows';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { compareNames } from '@shared/format/compare-texts';
import type { ActivityEntry } from '@shared/ipc/operations/users';
import { UrpResourceConstants } from '@shared/permissions/resources';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { readableResourceName } from './permission-grid';

const LIST = {
  gridId: 'activity_log',
  defaultPeriod: 'all',
  filters: { user: '', action: '' },
  defaultSort: [{ field: 'activityTime', sort: 'desc' }],
} as const satisfies ListStateConfig;

const idOf = ({ activityId }: ActivityEntry) => activityId;

async function readActivity({ from, to }: DayRange): Promise<ActivityEntry[]> {
  return accepted(await borvik.db.URP_ACTIVITY_LOG_GET({ fromDate: from, toDate: to })).data ?? [];
}

const RESOURCES = new Map(UrpResourceConstants.getList().map(({ id, name }) => [id, name]));

/** What was done, and to what, in words. */
function useWords() {
  const { t } = useTranslation('settings');
  return useMemo(
    () => ({
      action: (operation: string) => t(`activity.actions.${operation}`, { defaultValue: operation }),
      record: ({ activityCode, recordName }: ActivityEntry) => {
        const name = RESOURCES.get(activityCode ?? 0);
        const resource = name && t(`activity.resources.${name}`, { defaultValue: readableResourceName(name) });
        return [resource, recordName].filter(Boolean).join(' ');
      },
    }),
    [t],
  );
}

const optionsFor = (all: string, found: readonly (string | null)[], wordOf = (value: string) => value) => [
  { value: '', label: all },
  ...[...new Set(found)]
    .flatMap((value) => (value ? { value, label: wordOf(value) } : []))
    .sort((one, other) => compareNames(one.label, other.label)),
];

/** Who added, changed or deleted what, and who signed in. */
export function ActivityLog() {
  const { t } = useTranslation('settings');
  const list = useListState(LIST);
  const { search, period, filters } = list;
  const words = useWords();
  const {
    rows: entries,
    loading,
    error,
    reload,
  } = useRows(() => readActivity(period), t('activity.loadFailed'), `${period.from}:${period.to}`);
  const shown = useMemo(() => {
    const { user, action } = filters;
    const chosen = entries.filter(
      ({ userName, operation }) => (!user || userName === user) && (!action || operation === action),
    );
    return searchRows(chosen, search, (entry) => [entry.userName, words.action(entry.operation), words.record(entry)]);
  }, [entries, search, filters, words]);
  const columns = useMemo<GridColumn<ActivityEntry>[]>(
    () => [
      {
        field: 'activityTime',
        headerName: t('activity.time'),
        width: 150,
        valueFormatter: (time) => (time ? formatDateTime(time) : ''),
      },
      { field: 'userName', headerName: t('common:list.user'), flex: 1, minWidth: 100 },
      { field: 'operation', headerName: t('common:list.action'), width: 125, valueGetter: words.action },
      {
        field: 'activityCode',
        headerName: t('activity.resource'),
        flex: 2,
        minWidth: 150,
        valueGetter: (_code, entry) => words.record(entry),
      },
    ],
    [t, words],
  );

  return (
    <Stack id="settings-activity-log" sx={{ gap: 1 }}>
      <FilterToolbar
        search={search}
        onSearchChange={list.setSearch}
        searchPlaceholder={t('activity.search')}
        hasActiveFilters={list.hasActiveFilters}
        onClearAll={list.clear}
      >
        <PeriodFilter value={period} onChange={list.setPeriod} />
        <FilterSelect
          label={t('common:list.user')}
          value={filters.user}
          options={optionsFor(t('common:list.allUsers'), [filters.user, ...entries.map(({ userName }) => userName)])}
          onChange={(user) => list.setFilter('user', user)}
        />
        <FilterSelect
          label={t('common:list.action')}
          value={filters.action}
          options={optionsFor(
            t('common:list.allActions'),
            [filters.action, ...entries.map(({ operation }) => operation)],
            words.action,
          )}
          onChange={(action) => list.setFilter('action', action)}
        />
      </FilterToolbar>
      <Stack sx={{ height: 520 }}>
        <BusinessDataGrid
          {...list.gridProps(entries.length > 0)}
          columns={columns}
          rows={shown}
          getRowId={idOf}
          totalCount={entries.length}
          autoAlignNumeric={false}
          loading={loading}
          error={error}
          onRetry={reload}
          emptyTitle={t('activity.empty')}
          emptyDescription=""
        />
      </Stack>
    </Stack>
  );
}
