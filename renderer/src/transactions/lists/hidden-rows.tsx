import Button from '@mui/material/Button';
import type { DayRange } from '@renderer/foundation/lists/list-periods';
import { listPeriodValue } from '@renderer/foundation/lists/list-periods';
import { formatCount } from '@renderer/foundation/page/page-header';
import type { TFunction } from 'i18next';
import type { ReactNode } from 'react';
import type { TxnListChoice, TxnListState } from './txn-filters';

/** What the grid says and offers in place of its rows. */
export interface HiddenRows {
  emptyTitle: string;
  emptyDescription: string;
  noRowsAction: ReactNode;
}

/** How many rows these filters would show. */
type CountShown = (search: string, range: DayRange, filters: TxnListState['filters']) => number;

/** Names the filter that alone hides rows, and takes it away. The period comes first: what is missed is mostly older. */
export function hiddenRows(
  t: TFunction,
  list: TxnListState,
  choices: readonly TxnListChoice[],
  countShown: CountShown,
): HiddenRows {
  const { search, period, filters } = list;
  const said = (emptyTitle: string, emptyDescription: string, action: string, onClick: () => void) => ({
    emptyTitle,
    emptyDescription,
    noRowsAction: (
      <Button size="small" variant="outlined" onClick={onClick}>
        {action}
      </Button>
    ),
  });
  const records = (count: number) => ({ count, formatted: formatCount(count) });

  const inAllPeriods = countShown(search, listPeriodValue('all'), filters);
  if (inAllPeriods > 0) {
    return said(
      t('list.emptyPeriodTitle', { period: t(`list.periods.${period.period}`) }),
      t('list.emptyPeriodHint', records(inAllPeriods)),
      t('list.showAllPeriods'),
      () => list.setPeriod(listPeriodValue('all')),
    );
  }
  const unsearched = countShown('', period, filters);
  if (unsearched > 0) {
    return said(
      t('emptyState.noSearchResults'),
      t('list.hiddenBySearch', { ...records(unsearched), search: search.trim() }),
      t('list.clearSearch'),
      () => list.setSearch(''),
    );
  }
  for (const { name, label, options } of choices) {
    const unfiltered = countShown(search, period, { ...filters, [name]: '' });
    if (unfiltered > 0) {
      const choice = options.find(({ value }) => value === filters[name])?.label ?? filters[name];
      return said(
        t('list.emptyFilterTitle', { filter: label, choice }),
        t('list.hiddenByFilter', records(unfiltered)),
        t('list.removeFilter'),
        () => list.setFilter(name, ''),
      );
    }
  }
  return said(t('emptyState.noSearchResults'), t('emptyState.tryClearing'), t('list.clear'), list.clear);
}
