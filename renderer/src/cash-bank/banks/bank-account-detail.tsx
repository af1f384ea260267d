/*
 * Shows one bank account with its ledger, and lets the user filter, open and change the entries.
 * The account, its ledger rows and the list of all banks load separately and are reloaded together
 * after a change. Filtering works on the loaded rows in memory, and the result feeds the shared
 * list screen. Rights and the account decide which actions a row offers, while the page header
 * starts new entries on this account.
 */
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import { borvik } from '@renderer/bridge';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import { DetailScreen } from '@renderer/foundation/page/screens';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded, useRows } from '@renderer/foundation/requests/use-loaded';
import { useIsSalesman, useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import type { BankLedgerRow as Row } from '@shared/ipc/operations/cash-bank';
import { useCallback, useMemo, useState } from 'react';
import { useParams } from 'react-router';
import { idIn } from '../addresses';
import { useCashTexts } from '../cash-texts';
import { readBankAccounts } from '../kit/account-options';
import { TypeFilter } from '../kit/type-filter';
import { ledgerRowActions } from '../ledgers/ledger-actions';
import { useLedgerActions } from '../ledgers/use-ledger-actions';
import { useBankAccess } from '../rights';
import {
  bankLedgerColumns,
  EMPTY_LEDGER_FILTER,
  filterLedger,
  type LedgerFilter,
  ledgerTypeOptions,
} from './bank-ledger-rows';
import { useBankHeader } from './use-bank-header';

const idOf = ({ id }: Row) => id;

/** Each account gets a page of its own, so that a row of one is never shown, or saved, under another. */
export function BankAccountDetail() {
  const accountId = idIn(useParams().id);
  // The key remounts the page when the id changes, which drops the old filter, rows and open
  // dialogs.
  return <BankAccountPage key={accountId} accountId={accountId} />;
}

function BankAccountPage({ accountId }: { accountId: number }) {
  const t = useCashTexts();
  const failed = t('bankAccounts.detail.loadFailed');
  // An id of zero skips the call and yields null, the same value that stands for an account that
  // no longer exists.
  const account = useLoaded(
    async () => (accountId ? accepted(await borvik.db.BANK_ACCOUNT_GET_BY_ID(accountId)) : null),
    failed,
  );
  const ledger = useRows(
    async () => (accountId ? accepted(await borvik.db.BANK_TRANSACTIONS_GET_LIST(accountId)) : []),
    failed,
  );
  const accounts = useRows(readBankAccounts, failed);
  const banks = accounts.rows.map(({ id, accountName }) => ({ value: id, label: accountName }));
  // One entry can change the balance, the rows and the other banks' data, so all three are read
  // again.
  const reload = () => Promise.all([account.reload(), ledger.reload(), accounts.reload()]);
  // A load error wins over the notice that the account is gone. The strict test for null keeps
  // that notice away while the value is still undefined.
  const accountError = account.error ?? (account.value === null && t('bankAccounts.detail.gone'));

  const { rows } = ledger;
  const [filter, setFilter] = useState(EMPTY_LEDGER_FILTER);
  // Merges into the latest filter, so a change of the search text leaves the types and days as
  // they are.
  const narrow = (change: Partial<LedgerFilter>) => setFilter((filter) => ({ ...filter, ...change }));
  const shown = useMemo(() => filterLedger(rows, filter), [rows, filter]);
  // The options come from all rows and not from the shown ones; otherwise choosing one type would
  // take the others out of the list.
  const types = useMemo(() => ledgerTypeOptions(rows, filter.types), [rows, filter.types]);

  const bank = useBankAccess().allowed;
  const may = useTxnRight();
  const salesman = useIsSalesman();
  // Kept stable between renders, as the ledger actions are built from it and a new function each
  // time would defeat their own memoising.
  const actionsOf = useCallback(
    (row: Row) => ledgerRowActions(row, { accountId, bank, may, salesman }),
    [accountId, bank, may, salesman],
  );
  const actions = useLedgerActions({ account: accountId, banks, actionsOf, onChanged: reload });
  const { header, menu } = useBankHeader(account.value, {
    // The dialog opens with this account already chosen, whichever side of the movement it is on.
    onEntry: (type) => actions.newEntry({ type, bankId: accountId }),
    onAdjustment: actions.newAdjustment,
  });

  const columns = useMemo(() => [...bankLedgerColumns(), actions.column], [actions.column]);
  const title = account.value?.accountName || t('bankAccounts.title');
  // The ledger's own reload is replaced by the joint one, so a refresh from the screen also renews
  // the account and the banks.
  const screen = useListScreen({ title, loaded: { ...ledger, reload }, rows, shown, idOf, columns });
  // Only the first action of the list screen is kept. It is placed after the account's own
  // actions, in the overflow menu.
  const [exporting] = screen.header.actions;

  // The bank header is spread last, so its fields win over those of the list screen. The filter
  // counts as active as soon as one of its values is not empty, which works because texts and
  // lists both have a length.
  return (
    <DetailScreen
      header={{ ...screen.header, ...header, actions: [...header.actions, { ...exporting!, kind: 'overflow' }] }}
    >
      {accountError && <Alert severity="error">{accountError}</Alert>}
      <FilterToolbar
        search={filter.search}
        onSearchChange={(search) => narrow({ search })}
        searchPlaceholder={t('bankAccounts.ledger.search')}
        hasActiveFilters={Object.values(filter).some(({ length }) => length > 0)}
        onClearAll={() => setFilter(EMPTY_LEDGER_FILTER)}
      >
        <TypeFilter options={types} value={filter.types} onChange={(types) => narrow({ types })} />
        {(['from', 'to'] as const).map((end) => (
          <Box key={end} sx={{ width: 190 }}>
            <AppDateInput
              clearable
              fullWidth
              label={t(`common:filters.${end}`)}
              value={filter[end]}
              onChange={(day) => narrow({ [end]: day })}
            />
          </Box>
        ))}
      </FilterToolbar>
      <BusinessDataGrid
        {...screen.grid}
        gridId="bank_account_ledger"
        defaultPageSize={100}
        disableColumnSorting
        onRowOpen={actions.openRow}
        search={{ text: filter.search, onClear: () => narrow({ search: '' }) }}
        emptyTitle={t('bankAccounts.ledger.empty')}
        emptyDescription=""
      />
      {menu}
      {actions.dialogs}
    </DetailScreen>
  );
}
