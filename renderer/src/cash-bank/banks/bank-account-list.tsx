/*
 * Lists the bank accounts with their balances and leads to everything that can be done with one.
 * The loaded rows are narrowed by the search text and handed to the list screen, whose seen rows
 * also feed the total below the grid. Rights decide which buttons and menu entries appear.
 * Transfers open in a dialog on this page, while statements, edits and adjustments have pages of
 * their own. After a transfer or a deletion the rows are read again, so that balances stay
 * current.
 */
import SwapHoriz from '@mui/icons-material/SwapHoriz';
import Alert from '@mui/material/Alert';
import Chip from '@mui/material/Chip';
import Tooltip from '@mui/material/Tooltip';
import { borvik } from '@renderer/bridge';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { RowLink } from '@renderer/foundation/grid/row-link';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { menuColumn } from '@renderer/foundation/lists/row-options-menu';
import { searchRows } from '@renderer/foundation/lists/search-rows';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import { ListScreen, ListSummary } from '@renderer/foundation/page/screens';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { moneyColumn } from '@renderer/transactions/lists/txn-columns';
import { sumOf } from '@shared/format/lenient-numbers';
import type { BankAccountRecord as Row } from '@shared/ipc/operations/cash-bank';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useMemo, useState } from 'react';
import { useNavigate } from 'react-router';
import { ADJUSTMENT_ROUTE, bankAccountRoute, editBankAccountRoute, NEW_BANK_ACCOUNT_ROUTE } from '../addresses';
import type { TransferStart } from '../bank-entries/bank-entry';
import { MoneyTransferModal } from '../bank-entries/money-transfer-modal';
import { cashText, useCashTexts } from '../cash-texts';
import { readBankAccounts } from '../kit/account-options';
import { AddButton, isOverdrawn, signTone, textColumn } from '../kit/list-parts';
import { useBankAccess } from '../rights';

const LIST: ListStateConfig = { gridId: 'bank_accounts_list' };

const idOf = ({ id }: Row) => id;

/**
 * The texts are looked up while the columns are built, and the currency symbol is passed in, so
 * the caller has to build them again when either changes.
 */
const bankColumns = (symbol: string): GridColumn<Row>[] => [
  textColumn('accountName', cashText('entry.accountName'), {
    flex: 1.6,
    minWidth: 200,
    // An account without a name still needs something to click, so a general label takes its place
    // in the link. The chip appears once the account is printed for at least one firm.
    renderCell: ({ row }) => (
      <>
        <RowLink to={bankAccountRoute(row.id)}>{row.accountName || cashText('bankAccounts.unnamed')}</RowLink>
        {row.printFirmIds.length > 0 && (
          <Tooltip title={cashText('bankAccounts.printingHint')} describeChild>
            <Chip
              variant="outlined"
              size="small"
              label={cashText('bankAccounts.printing')}
              sx={{ marginInlineStart: 1 }}
            />
          </Tooltip>
        )}
      </>
    ),
  }),
  textColumn('bankName', cashText('bankAccounts.form.bankName')),
  textColumn('accountNumber', cashText('entry.accountNumber')),
  moneyColumn('openingBalance', cashText('entry.openingBalance'), symbol, {
    // The opening balance keeps a neutral tone whatever its sign; only the current balance is
    // coloured by it.
    tone: () => 'idle',
    flex: 1.3,
    minWidth: 130,
  }),
  moneyColumn('currentBalance', cashText('bankAccounts.currentBalance'), symbol, {
    tone: signTone,
    flex: 1.3,
    minWidth: 130,
  }),
];

export function BankAccountList() {
  const t = useCashTexts();
  const navigate = useNavigate();
  const symbol = useCurrencySymbol();
  const { allowed } = useBankAccess();
  const list = useListState(LIST);
  const loaded = useRows(readBankAccounts, t('bankAccounts.loadFailed'));
  const { rows, reload } = loaded;
  // Matches on the account name, the bank name and the account number. Balances are not searched.
  const shown = useMemo(
    () => searchRows(rows, list.search, (row) => [row.accountName, row.bankName, row.accountNumber]),
    [rows, list.search],
  );

  const transfer = useDialog<TransferStart>();
  // Holds the reason why a deletion did not happen, whether it was refused here or failed when
  // sent. It stays above the grid until it is closed or a later deletion succeeds.
  const [failure, setFailure] = useState<string | null>(null);
  // An older failure is cleared first, as it would otherwise stand above a list from which the
  // account has just gone.
  const deleted = () => {
    setFailure(null);
    void reload();
  };
  const { ask, dialogs } = useConfirmedDelete(deleted, { yesOrNo: true, onFailed: setFailure });

  const columns = useMemo(() => {
    const entry = (key: string, onClick: () => void) => ({ key, label: t(`bankAccounts.${key}`), onClick });
    const askToDelete = ({ id, accountName: name, canDelete }: Row) => {
      // An account in use is refused before any question is asked, so the user does not confirm
      // something that cannot be done.
      if (!canDelete) return setFailure(ErrorCode.ERROR_BANK_USED_IN_TRANSACTION);
      ask({
        title: t('bankAccounts.deleteTitle'),
        message: t('bankAccounts.deleteMessage', { name }),
        // Runs only once the user has confirmed. Until then the id is merely held in this closure.
        send: () => borvik.db.BANK_ACCOUNT_DELETE(id),
        failed: ErrorCode.ERROR_BANK_DELETE_FAILED,
      });
    };
    // An entry without the right for it becomes false in the array instead of being shown
    // disabled. The statement is open to everyone who sees the list. A transfer starts from the
    // row's account as its source, and an adjustment passes the account on in the address.
    return [
      ...bankColumns(symbol),
      menuColumn<Row>((row) => [
        entry('statement', () => navigate(bankAccountRoute(row.id))),
        allowed.modify && entry('edit', () => navigate(editBankAccountRoute(row.id))),
        allowed.add && entry('transfer', () => transfer.show({ bankId: row.id })),
        allowed.add && entry('adjustment', () => navigate(`${ADJUSTMENT_ROUTE}?accountId=${row.id}`)),
        allowed.delete && { ...entry('delete', () => askToDelete(row)), color: 'error' },
      ]),
    ];
  }, [t, symbol, allowed, navigate, transfer.show, ask]);
  const screen = useListScreen({ title: t('bankAccounts.title'), list, loaded, rows, shown, idOf, columns });
  // Adds up the rows that the screen reports as seen, not all that were loaded, so the total can
  // differ from the sum over all accounts. Balances of 500 and -200 give 300, and a total that
  // counts as overdrawn is shown in the negative colour.
  const total = sumOf(screen.seen, ({ currentBalance }) => currentBalance);

  return (
    <ListScreen
      header={{
        ...screen.header,
        info: t('bankAccounts.info'),
        primaryAction: allowed.add && (
          <AddButton label={t('bankAccounts.new')} onClick={() => navigate(NEW_BANK_ACCOUNT_ROUTE)} />
        ),
        actions: [
          allowed.add && {
            id: 'transfer',
            kind: 'secondary',
            label: t('bankAccounts.transfer'),
            icon: <SwapHoriz />,
            // Called without an argument on purpose of the dialog's start values: passing `show`
            // directly would hand it the click event as its subject. With no subject, the dialog
            // offers a transfer with both banks still to be chosen.
            onClick: () => transfer.show(),
          },
          ...screen.header.actions,
        ],
      }}
      filters={<FilterToolbar {...screen.toolbar} searchPlaceholder={t('bankAccounts.search')} />}
      above={
        failure && (
          <Alert severity="error" onClose={() => setFailure(null)}>
            {failure}
          </Alert>
        )
      }
    >
      <BusinessDataGrid
        {...screen.grid}
        search={{ text: list.search, onClear: () => list.setSearch('') }}
        onRowOpen={({ id }) => navigate(bankAccountRoute(id))}
        emptyTitle={t('bankAccounts.empty')}
        emptyDescription={t('bankAccounts.emptyHint')}
        summary={
          <ListSummary
            items={[
              {
                id: 'balance',
                label: t('bankAccounts.currentBalance'),
                amount: total,
                color: isOverdrawn(total) ? 'tokens.negative' : 'tokens.positive',
              },
            ]}
          />
        }
      />
      <MoneyTransferModal open={transfer.open} start={transfer.subject} onClose={transfer.close} onSaved={reload} />
      {dialogs}
    </ListScreen>
  );
}
