/*
 * Lists the transactions of one kind across all categories, narrowed by period and search text.
 * Both choices are kept in the screen's view; allTabRange turns the period into days, and the rows
 * that pass go to the header and to the grid. The grid reports its column filters back through
 * onColumnFilter, and the total in its summary is taken from the rows that are then left.
 */
import { useSeenRows } from '@renderer/foundation/grid/column-filter';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { DayRangeFields } from '@renderer/foundation/lists/period-filter';
import { ListScreen } from '@renderer/foundation/page/screens';
import { PARTY_TXN_PERIODS } from '@renderer/foundation/transactions/row-filters';
import { formatCurrency } from '@shared/format/currency';
import { useMemo } from 'react';
import { useExpenseTexts } from '../kinds';
import { ExpenseTxnGrid, idOf } from './expense-txn-grid';
import { useScreenHeader } from './screen-header';
import { allTabRange, txnMatchesSearch, txnsInRange, txnsTotal } from './screen-rows';
import type { Screen } from './use-screen';

/**
 * The empty period stands for all time: choose stores 'allTime' as this, and clearing the filters
 * writes it as well.
 */
const ALL_TIME = { period: '', from: '', to: '' };

export function AllTab({ screen }: { screen: Screen }) {
  const t = useExpenseTexts();
  const { kind, view, setView, txns } = screen;
  const { period, from, to } = allTabRange(view);
  // Keep this memoized. The grid goes to the wanted transaction whenever it gets a new rows array,
  // so a fresh array at each render would keep undoing the user's page and selection.
  const shown = useMemo(
    () => txnsInRange(txns, from, to).filter((row) => txnMatchesSearch(row, view.tq)),
    [txns, from, to, view.tq],
  );
  const { seen, onColumnFilter } = useSeenRows(shown, idOf);
  const total = useMemo(() => txnsTotal(seen), [seen]);
  const { header, apiRef } = useScreenHeader(screen, shown);

  // A custom range starts with the days of the previous choice.
  const choose = (period: string) =>
    setView(period === 'custom' ? { period, from, to } : { ...ALL_TIME, period: period === 'allTime' ? '' : period });

  // Clearing resets the period and the search text in one setView, the same two that decide
  // whether a filter counts as active.
  const filters = (
    <FilterToolbar
      search={view.tq}
      onSearchChange={(tq) => screen.setSearch({ tq })}
      searchPlaceholder={t('screen.searchTxns')}
      hasActiveFilters={view.tq !== '' || period !== 'allTime'}
      onClearAll={() => setView({ ...ALL_TIME, tq: '' })}
    >
      <FilterSelect
        label={t('screen.dateRange')}
        value={period}
        options={PARTY_TXN_PERIODS.map((value) => ({ value, label: t(`periods.${value}`) }))}
        onChange={choose}
      />
      {period === 'custom' && <DayRangeFields value={{ from, to }} onChange={setView} />}
    </FilterToolbar>
  );

  return (
    <ListScreen header={header} filters={filters}>
      <ExpenseTxnGrid
        showCategory
        screen={screen}
        gridId={`${kind}_records_list`}
        rows={shown}
        apiRef={apiRef}
        summary={t('screen.total', { amount: formatCurrency(total) })}
        totalCount={txns.length}
        onColumnFilter={onColumnFilter}
      />
    </ListScreen>
  );
}
