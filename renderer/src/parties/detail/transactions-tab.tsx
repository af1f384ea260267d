/*
 * Lists a party's transactions under a toolbar of filters. The filter belongs to the page and
 * passes through three steps: asked turns a named period into days, shown holds the rows that
 * match, and seen is what the grid's own column filters leave of them. The totals are taken from
 * seen, so they agree with the visible list and not with the whole history. Each toolbar control
 * sends back only the fields it changes.
 */
import { readMoment } from '@renderer/foundation/dates/day-keys';
import { useToday } from '@renderer/foundation/dates/today';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { useSeenRows } from '@renderer/foundation/grid/column-filter';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { MultiFilter } from '@renderer/foundation/lists/multi-filter';
import { DayRangeFields } from '@renderer/foundation/lists/period-filter';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { moneyCol } from '@renderer/foundation/reports/report-columns';
import { periodRange } from '@renderer/foundation/reports/report-periods';
import { PARTY_TXN_PERIODS } from '@renderer/foundation/transactions/row-filters';
import type { PartyTxnRow } from '@shared/ipc/operations/parties';
import { type Dispatch, type SetStateAction, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { filterPartyTxns, type PartyTxnFilter, partyTxnTypeOptions } from '../ledger/txn-filter';
import { partyTxnStatusOptions } from '../ledger/txn-status';
import { partyTxnTotals } from '../ledger/txn-totals';
import type { PartyReads } from './party-reads';
import { NO_TOTAL_OF_COLOR, partyTxnColumns, useLedgerSwitches } from './txn-columns';
import type { PartyRowActions } from './use-party-txn-actions';

/**
 * Kept outside the component so that useSeenRows gets the same function on every render.
 */
const idOf = ({ id }: PartyTxnRow) => id;

/**
 * Every field is required, so each control has a value from the start, and the period can only be
 * one that the list offers.
 */
type Filter = Required<PartyTxnFilter> & { period: (typeof PARTY_TXN_PERIODS)[number] };

/**
 * Serves as the page's starting state and as what clearing the filters restores. The toolbar
 * counts an empty text or list as no filter.
 */
export const NO_FILTER: Filter = { search: '', period: 'allTime', fromDate: '', toDate: '', types: [], statuses: [] };

interface TransactionsTabProps {
  loaded: PartyReads['transactions'];
  actions: PartyRowActions;
  /** The page keeps it while another tab is shown. */
  filter: Filter;
  onFilter: Dispatch<SetStateAction<Filter>>;
}

export function TransactionsTab({ loaded, actions, filter, onFilter }: TransactionsTabProps) {
  const { t } = useTranslation('parties');
  const switches = useLedgerSwitches();
  const { billToBill, paymentTerms, timeOn } = switches;
  const { rows } = loaded;
  const today = useToday();
  // For a named period, the days worked out from today replace those stored in the filter, and
  // they move on when the day changes. For custom the condition is false, spreading it adds
  // nothing, and the stored days stand.
  const asked = useMemo(
    () => ({ ...filter, ...(filter.period !== 'custom' && periodRange(filter.period, readMoment(today))) }),
    [filter, today],
  );
  // Works from the resolved days, so the filter function needs no knowledge of today.
  const shown = useMemo(() => filterPartyTxns(rows, asked, timeOn), [rows, asked, timeOn]);
  // Hands the grid a callback for its column filters and gets back the rows that remain; rows are
  // told apart by their id.
  const { seen, onColumnFilter } = useSeenRows(shown, idOf);
  // Summed over all remaining rows, not just the page of the grid in view. When none remain, the
  // grid gets no totals row at all.
  const { count, totalAmount, balance } = useMemo(() => partyTxnTotals(seen), [seen]);
  // The header mentions unused amounts only while bill to bill is on. The field balanceColumn is
  // also the key under which the totals row carries its sum, so the two names have to match.
  const columns = useMemo(() => {
    const header = t(`detail.transactions.columns.${switches.billToBill ? 'balanceUnused' : 'balance'}`);
    // To all transactions, so that a search leaves the columns as they are.
    return [...fitToContent(partyTxnColumns(t, switches, [moneyCol('balanceColumn', header)]), rows), actions.column];
  }, [t, switches, actions.column, rows]);

  // Taken from asked and not from filter, so the days are the resolved ones. Switching from a
  // named period to custom thus stores its first and last day as the starting range. The check for
  // active filters also notices a period only through these days; a custom range with both ends
  // empty counts as none.
  const { search, period, fromDate, toDate, types, statuses } = asked;
  // Merges into the latest filter instead of the one from this render, so two changes in quick
  // succession do not undo each other.
  const change = (patch: Partial<Filter>) => onFilter((filter) => ({ ...filter, ...patch }));
  const allLabel = t('detail.transactions.all');

  return (
    <>
      <FilterToolbar
        search={search}
        onSearchChange={(search) => change({ search })}
        searchPlaceholder={t('detail.transactions.searchPlaceholder')}
        hasActiveFilters={[search, fromDate, toDate, types, statuses].some(({ length }) => length > 0)}
        onClearAll={() => onFilter(NO_FILTER)}
      >
        <FilterSelect
          label={t('common:filters.dateRange')}
          value={period}
          options={PARTY_TXN_PERIODS.map((value) => ({
            value,
            label: t(`common:filters.${value}`),
          }))}
          // A custom range starts with the days of the previous choice.
          onChange={(period) => change({ period, fromDate, toDate })}
        />
        {period === 'custom' && (
          <DayRangeFields
            value={{ from: fromDate, to: toDate }}
            onChange={({ from, to }) => change({ fromDate: from, toDate: to })}
          />
        )}
        <MultiFilter
          label={t('detail.transactions.typeFilter')}
          allLabel={allLabel}
          options={partyTxnTypeOptions()}
          value={types}
          onChange={(types) => change({ types })}
        />
        {billToBill && (
          <MultiFilter
            label={t('detail.transactions.statusFilter')}
            allLabel={allLabel}
            options={partyTxnStatusOptions(paymentTerms)}
            value={statuses}
            onChange={(statuses) => change({ statuses })}
          />
        )}
      </FilterToolbar>
      <BusinessDataGrid
        gridId="party_transactions"
        columns={columns}
        rows={shown}
        totalCount={rows.length}
        onColumnFilter={onColumnFilter}
        loading={loaded.loading}
        error={loaded.error}
        onRetry={loaded.reload}
        defaultPageSize={100}
        totals={count > 0 ? { ...NO_TOTAL_OF_COLOR, totalAmount, balanceColumn: balance } : undefined}
        totalsLabel={t('detail.transactions.totalsLabel', { count })}
        onRowOpen={actions.open}
        emptyTitle={t('detail.transactions.emptyTitle')}
        emptyDescription={t('detail.transactions.emptyDescription')}
        sx={NARROW_CELLS_SX}
      />
    </>
  );
}
