/*
 * Lists the loan accounts with their balances and leads to viewing, adding, editing and deleting
 * them. The rows are loaded once for the screen, filtered by the search kept in the list state,
 * and handed to the grid through useListScreen. The name link, the View button and opening a row
 * go to the same detail page. Saving in the form and deleting both reload the rows, and the rights
 * decide which buttons appear.
 */
import Box from '@mui/material/Box';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { actionsCol } from '@renderer/foundation/grid/grid-column';
import { RowLink } from '@renderer/foundation/grid/row-link';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import { ListScreen } from '@renderer/foundation/page/screens';
import { useAddressRequest } from '@renderer/foundation/page/use-address-request';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { balanceChanges } from '@renderer/foundation/transactions/balance-changes';
import { invokeTxnDelete } from '@renderer/foundation/transactions/invoke-txn-delete';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { moneyColumn } from '@renderer/transactions/lists/txn-columns';
import type { LoanAccountRecord as Row } from '@shared/ipc/operations/loans';
import { useMemo } from 'react';
import { useNavigate } from 'react-router';
import { loanAccountRoute } from '../addresses';
import { useCashTexts } from '../cash-texts';
import { AddButton, CellButton, textColumn } from '../kit/list-parts';
import { useLoanAccess } from '../rights';
import { LoanAccountFormModal } from './loan-account-form-modal';
import { moneyOfLoan } from './loan-money';
import { filterLoanAccounts, readLoanAccounts } from './loan-rows';

/**
 * Kept outside the component so that every render passes the same object.
 */
const LIST: ListStateConfig = { gridId: 'loan-accounts' };

const idOf = ({ loan_account_id }: Row) => loan_account_id;

export function LoanAccountList() {
  const t = useCashTexts();
  const navigate = useNavigate();
  const symbol = useCurrencySymbol();
  const { ready, allowed } = useLoanAccess();
  const list = useListState(LIST);
  const loaded = useRows(readLoanAccounts, t('loanAccounts.loadFailed'));
  const { rows, reload } = loaded;
  // The grid gets the filtered rows, but the form further down gets all of them, so that a new
  // name is also compared with loans that the search hides.
  const shown = useMemo(() => filterLoanAccounts(rows, list.search), [rows, list.search]);
  // With a row as its subject the dialog edits that loan; shown without one it adds a loan.
  const form = useDialog<Row>();
  // Held back until ready, because the handler reads allowed.add when it runs. Without that right
  // the request opens nothing.
  useAddressRequest('add', ready, () => allowed.add && form.show());
  const { ask, dialogs } = useConfirmedDelete(reload);

  // Lists form.show and not form, so opening or closing the dialog does not by itself rebuild the
  // columns.
  const columns = useMemo(() => {
    const askToDelete = (row: Row) =>
      ask({
        title: t('loanAccounts.deleteTitle'),
        message: t('loanAccounts.deleteMessage'),
        // The row holds only balances, so the money tied to the loan is fetched when the
        // consequence is asked for, not when the list loads.
        consequence: async () => balanceChanges(await moneyOfLoan(idOf(row))),
        // The passcode comes from the confirmation and is passed on with the id of the row.
        send: (passcode) => invokeTxnDelete('LOAN_ACCOUNT_DELETE', idOf(row), passcode),
        done: t('loanAccounts.deleted'),
        failed: t('loanAccounts.deleteFailed'),
      });
    // View is there for everyone; Edit and Delete each depend on their own right, so a row can
    // have one, two or three buttons.
    const buttons = (row: Row) => (
      <Box sx={{ display: 'flex' }}>
        <CellButton onClick={() => navigate(loanAccountRoute(idOf(row)))}>{t('loanAccounts.view')}</CellButton>
        {allowed.modify && <CellButton onClick={() => form.show(row)}>{t('common:actions.edit')}</CellButton>}
        {allowed.delete && (
          <CellButton color="error" onClick={() => askToDelete(row)}>
            {t('common:actions.delete')}
          </CellButton>
        )}
      </Box>
    );
    return [
      textColumn<Row>('loan_account_name', t('entry.accountName'), {
        flex: 1.4,
        minWidth: 130,
        renderCell: ({ row }) => <RowLink to={loanAccountRoute(idOf(row))}>{row.loan_account_name}</RowLink>,
      }),
      textColumn<Row>('lender', t('loanAccounts.lender')),
      textColumn<Row>('account_number', t('entry.accountNumber')),
      moneyColumn<Row>('openingBalance', t('entry.openingBalance'), symbol, { flex: 1.3, minWidth: 105 }),
      moneyColumn<Row>('currentBalance', t('entry.balance'), symbol, { tone: () => 'pay', flex: 1, minWidth: 105 }),
      { ...actionsCol(buttons, 246), headerName: t('entry.actions') },
    ];
  }, [t, symbol, allowed, navigate, ask, form.show]);
  // Supplies the props of the header, the toolbar and the grid. The props written after each
  // spread below win over those of the same name, so their order matters.
  const screen = useListScreen({ title: t('loanAccounts.title'), list, loaded, rows, shown, idOf, columns });

  return (
    <ListScreen
      header={{
        ...screen.header,
        primaryAction: allowed.add && <AddButton label={t('loanAccounts.new')} onClick={form.show} />,
      }}
      filters={<FilterToolbar {...screen.toolbar} searchPlaceholder={t('loanAccounts.search')} />}
    >
      <BusinessDataGrid
        {...screen.grid}
        onRowOpen={(row) => navigate(loanAccountRoute(idOf(row)))}
        search={{ text: list.search, onClear: () => list.setSearch(''), title: t('loanAccounts.noMatch') }}
        emptyTitle={t('loanAccounts.empty')}
        emptyDescription={t('loanAccounts.emptyHint')}
      />
      <LoanAccountFormModal
        open={form.open}
        account={form.subject}
        accounts={rows}
        onClose={form.close}
        onSaved={reload}
      />
      {dialogs}
    </ListScreen>
  );
}
