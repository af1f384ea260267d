import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { toneClass } from '@renderer/foundation/grid/amount-tones';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { ListScreen } from '@renderer/foundation/page/screens';
import { useAddressRequest } from '@renderer/foundation/page/use-address-request';
import { useKeptState } from '@renderer/foundation/page/use-kept-state';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useTimeOn } from '@renderer/foundation/settings/time-of-day';
import { partyTxnDateText } from '@renderer/foundation/transactions/row-texts';
import { useTxnActionContext } from '@renderer/foundation/transactions/use-txn-row-actions';
import type { CashInHandRow as Row } from '@shared/ipc/operations/cash-bank';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { cashText, useCashTexts } from '../cash-texts';
import { BalanceHeadline, currencyColumn, textColumn } from '../kit/list-parts';
import { TypeFilter } from '../kit/type-filter';
import { cashRowActions } from '../ledgers/ledger-actions';
import { useLedgerActions } from '../ledgers/use-ledger-actions';
import { useBankAccess, useCashAccess, useLoanAccess } from '../rights';
import { type CashQuery, cashRequest, DEFAULT_CASH_QUERY } from './cash-query';

/** A search reads the whole ledger, so it waits longer for the typing to end than a list's does. */
const SEARCH_WAIT_MS = 300;
const TYPE_OPTIONS = TxnTypeConstant.getFilterOptionsForCashInHand();
const NO_ROWS: Row[] = [];
/** As the grid says it. Told that there are no rows, it would turn back to the first page. */
const UNKNOWN = -1;

const cashDateText = ({ date, time, type }: Row, timeOn: boolean): string =>
  partyTxnDateText({ txnDate: date, txnTime: time, txnTypeId: type }, timeOn);

const cashSignedAmount = ({ amount, out }: Row): number => (out ? -amount : amount);

const cashColumns = (timeOn: boolean): GridColumn<Row>[] => [
  textColumn('type', cashText('entry.type'), { valueGetter: (_type, row) => row.typeLabel }),
  textColumn('name', cashText('entry.name'), { flex: 1.4 }),
  {
    field: 'date',
    headerName: cashText('entry.date'),
    width: timeOn ? 170 : 110,
    valueGetter: (_date, row) => cashDateText(row, timeOn),
  },
  currencyColumn('amount', cashText('entry.amount'), {
    valueGetter: (_amount, row) => cashSignedAmount(row),
    cellClassName: ({ row }) => toneClass(row.out ? 'pay' : 'receive'),
  }),
  textColumn('description', cashText('entry.description'), { sortable: false }),
];

/** The cash balance and every movement of cash. The core searches, sorts and pages; the screen holds one page. */
export function CashInHand() {
  const t = useCashTexts();
  const [query, setQuery] = useKeptState('cashQuery', DEFAULT_CASH_QUERY);
  const narrow = (change: Partial<CashQuery>) => setQuery((query) => ({ ...query, ...change, page: 0 }));
  const [search, setSearch] = useState(query.search);
  useEffect(() => {
    const take = () => setQuery((query) => (query.search === search ? query : { ...query, search, page: 0 }));
    const timer = setTimeout(take, SEARCH_WAIT_MS);
    return () => clearTimeout(timer);
  }, [search, setQuery]);
  const clearSearch = () => {
    setSearch('');
    narrow({ search: '' });
  };

  const request = cashRequest(query);
  const asked = JSON.stringify(request);
  const balance = useLoaded(
    async () => accepted(await borvik.db.CASH_IN_HAND_GET()),
    t('cashInHand.balanceFailed'),
    asked,
  );
  const ledger = useLoaded(
    async () => accepted(await borvik.db.CASH_IN_HAND_GET_TXNS(request)),
    t('cashInHand.loadFailed'),
    asked,
  );
  const reload = () => void Promise.all([balance.reload(), ledger.reload()]);

  const cash = useCashAccess().allowed;
  const bank = useBankAccess().allowed;
  const loan = useLoanAccess().allowed;
  const txn = useTxnActionContext();
  const actionsOf = useCallback((row: Row) => cashRowActions(row, { cash, bank, loan, txn }), [cash, bank, loan, txn]);
  const actions = useLedgerActions({ account: 'cash', actionsOf, onChanged: reload });
  useAddressRequest('adjust', cash.add, actions.newAdjustment);

  const timeOn = useTimeOn();
  const columns = useMemo(() => [...cashColumns(timeOn), actions.column], [timeOn, actions.column]);
  const paginationModel = useMemo(() => ({ page: query.page, pageSize: query.pageSize }), [query.page, query.pageSize]);

  return (
    <ListScreen
      header={{
        title: t('cashInHand.title'),
        info: t('cashInHand.info'),
        headline: (
          <BalanceHeadline title={t('cashInHand.balance')} balance={balance.error ? undefined : balance.value} />
        ),
        onRefresh: reload,
        refreshing: ledger.loading,
        primaryAction: cash.add && (
          <Button variant="contained" onClick={actions.newAdjustment}>
            {t('cashInHand.adjust')}
          </Button>
        ),
      }}
      filters={
        <>
          {balance.error && <Alert severity="error">{balance.error}</Alert>}
          <FilterToolbar
            search={search}
            onSearchChange={setSearch}
            searchPlaceholder={t('cashInHand.search')}
            hasActiveFilters={search !== '' || query.types.length > 0}
            onClearAll={() => {
              clearSearch();
              narrow({ types: [] });
            }}
          >
            <TypeFilter options={TYPE_OPTIONS} value={query.types} onChange={(types) => narrow({ types })} />
          </FilterToolbar>
        </>
      }
    >
      <BusinessDataGrid
        gridId="cash_in_hand"
        columns={columns}
        rows={ledger.value?.rows ?? NO_ROWS}
        rowCount={ledger.value?.total ?? UNKNOWN}
        loading={ledger.loading}
        error={ledger.error}
        onRetry={reload}
        paginationMode="server"
        paginationModel={paginationModel}
        onPaginationModelChange={(paging) => setQuery((query) => ({ ...query, ...paging }))}
        sortingMode="server"
        sortModel={query.sort}
        onSortModelChange={(sort) => narrow({ sort })}
        disableColumnFilter
        onRowOpen={actions.openRow}
        search={{ text: query.search, onClear: clearSearch }}
        emptyTitle={t('cashInHand.empty')}
        emptyDescription={t('cashInHand.emptyHint')}
      />
      {actions.dialogs}
    </ListScreen>
  );
}
