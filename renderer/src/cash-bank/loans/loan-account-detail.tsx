/*
 * Shows one loan with its lines, and lets the user search, add, open and delete them or edit the
 * account itself. The address gives the account id, loadData reads the account and its lines, and
 * the search narrows only what the grid shows. Two dialogs and the delete confirmation work on
 * that loaded data, and each of them ends in reload, so the balance and the lines are renewed
 * together. An id that matches no account leads back to the list with a message.
 */
import AddCardOutlined from '@mui/icons-material/AddCardOutlined';
import DescriptionOutlined from '@mui/icons-material/DescriptionOutlined';
import EditOutlined from '@mui/icons-material/EditOutlined';
import RequestQuoteOutlined from '@mui/icons-material/RequestQuoteOutlined';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { listReturnHref } from '@renderer/foundation/page/list-memory';
import type { PageAction } from '@renderer/foundation/page/page-header';
import { BalanceChip, DetailScreen } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { useAddressRequest } from '@renderer/foundation/page/use-address-request';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { balanceChanges } from '@renderer/foundation/transactions/balance-changes';
import { invokeTxnDelete } from '@renderer/foundation/transactions/invoke-txn-delete';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { formatCurrency } from '@shared/format/currency';
import { LOAN_MESSAGES } from '@shared/loans/loan-limits';
import { LoanTxnType, roundLoanAmount } from '@shared/loans/loan-rules';
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { Navigate, useNavigate, useParams } from 'react-router';
import { idIn, LOAN_ACCOUNTS_ROUTE } from '../addresses';
import { useCashTexts } from '../cash-texts';
import { useFailureToast } from '../kit/use-failure-toast';
import { useLoanAccess } from '../rights';
import { LoanAccountFormModal } from './loan-account-form-modal';
import { loanLineColumns } from './loan-columns';
import { loanMoney } from './loan-money';
import {
  filterLoanTxns,
  type LoanLine,
  loanLines,
  loanTxnOpenAction,
  loanTxnToOpen,
  readLoanAccounts,
} from './loan-rows';
import { LoanTransactionFormModal, type LoanTxnStart } from './loan-txn-modal';
import { loanKindTexts } from './loan-txn-values';

const { EMI, ADJUSTMENT, CHARGE } = LoanTxnType;
/**
 * One shared array, so that lines keeps its identity until the data arrives; a new [] on every
 * render would make the memos below run each time.
 */
const NO_LINES: LoanLine[] = [];

const idOf = ({ loan_txn_id }: LoanLine) => loan_txn_id;

/** Null when there is no such account. */
async function loadData(accountId: number) {
  // The whole list is read, not just one account, because the account form compares names with the
  // other loans. The transactions are asked for only once the account is found.
  const accounts = await readLoanAccounts();
  const account = accounts.find(({ loan_account_id }) => loan_account_id === accountId);
  if (!account) return null;
  return { accounts, account, lines: loanLines(accepted(await borvik.db.LOAN_TRANSACTIONS_GET(accountId))) };
}

/** One loan with its transactions and what is owed after each. */
export function LoanAccountDetail() {
  const accountId = idIn(useParams().id);
  // The key remounts the page when the address moves to another loan, so the search text, the open
  // dialogs and the loaded data of the previous one are not carried over.
  return <LoanAccountPage key={accountId} accountId={accountId} />;
}

/**
 * The EMI button needs the right to add, a loaded account and a balance that does not round to
 * zero; a remainder that roundLoanAmount takes to 0 hides it. Adjustments and charges stay on
 * offer at a zero balance.
 */
function LoanAccountPage({ accountId }: { accountId: number }) {
  const t = useCashTexts();
  const navigate = useNavigate();
  const symbol = useCurrencySymbol();
  const { allowed } = useLoanAccess();
  const { value: loan, loading, error, reload } = useLoaded(() => loadData(accountId), t('loanAccounts.loadFailed'));
  // Null means that the account was not found, undefined that nothing has been loaded yet. Both
  // give empty defaults here, but only null sets off the toast and the redirect below.
  const { account, accounts = [], lines = NO_LINES } = loan ?? {};
  const [search, setSearch] = useState('');
  const shown = useMemo(() => filterLoanTxns(lines, search), [lines, search]);
  useFailureToast(loan === null ? t('loanAccounts.detail.notFound') : null);

  const accountForm = useDialog();
  // A start without a row is a new transaction, one with a row opens that row. Changing the type
  // in the dialog shows a fresh start with the type alone, so a row that was open is dropped.
  const txnForm = useDialog<LoanTxnStart>();
  const { ask, dialogs } = useConfirmedDelete(reload);
  // Waits for the loaded lines, as the wanted id is looked up among them. An id that matches no
  // line opens nothing.
  useAddressRequest('loanTxnId', !!loan && !loading, (wanted) => {
    const row = loanTxnToOpen(lines, idIn(wanted));
    if (row) txnForm.show({ type: row.loan_txn_type, row });
  });

  const onOpen = useCallback(
    (row: LoanLine) => {
      // A line opens in one of three ways: not at all, in the account form, or in the transaction
      // form with its own type. The message for a line that cannot open comes before the check of
      // rights, so users without the right to modify see it too; for other lines they get no
      // response.
      const place = loanTxnOpenAction(row);
      if (place === 'none') return showToast.info(LOAN_MESSAGES.cannotOpen);
      if (!allowed.modify) return;
      if (place === 'account') accountForm.show();
      else txnForm.show({ type: row.loan_txn_type, row });
    },
    [allowed, accountForm.show, txnForm.show],
  );
  const columns = useMemo(() => {
    const onDelete = (line: LoanLine) =>
      ask({
        title: t('loanAccounts.detail.deleteTitle'),
        message: t('loanAccounts.detail.deleteMessage'),
        // Worked out from the line already on the page, so unlike the deletion of a whole account
        // it needs no further request.
        consequence: () => balanceChanges([loanMoney(line)]),
        send: (passcode) => invokeTxnDelete('LOAN_TRANSACTION_DELETE', idOf(line), passcode),
        done: t('loanAccounts.detail.deleted'),
        failed: t('loanAccounts.detail.deleteFailed'),
      });
    // Widths are fitted to all lines and not to the filtered ones, so the columns do not jump
    // while the user types a search.
    return fitToContent(loanLineColumns(symbol, { rights: allowed, onOpen, onDelete }), lines);
  }, [t, symbol, allowed, ask, onOpen, lines]);

  // Must stay below the hooks: React needs the same hooks in the same order on every render, and
  // loan turns null only after the first ones.
  if (loan === null) return <Navigate to={LOAN_ACCOUNTS_ROUTE} replace />;

  // Builds a header action that starts a new transaction of the given type. The type also serves
  // as the action's id, so it must differ from the other ids in the header.
  const newTxn = (type: number, icon: ReactNode): PageAction => ({
    id: String(type),
    kind: 'secondary',
    label: t(`${loanKindTexts(type)}.title`),
    icon,
    onClick: () => txnForm.show({ type }),
  });
  const balanceTitle = t('loanAccounts.detail.balance');
  return (
    <DetailScreen
      header={{
        title: account?.loan_account_name ?? t('loanAccounts.title'),
        backTo: { label: t('loanAccounts.title'), href: listReturnHref(LOAN_ACCOUNTS_ROUTE) },
        info:
          account &&
          t('loanAccounts.detail.info', { lender: account.lender || '-', number: account.account_number || '-' }),
        headline: account && (
          <BalanceChip
            title={balanceTitle}
            tone="error"
            label={`${balanceTitle}: ${formatCurrency(account.currentBalance)}`}
          />
        ),
        primaryAction: allowed.add && account && roundLoanAmount(account.currentBalance) !== 0 && (
          <Button variant="contained" onClick={() => txnForm.show({ type: EMI })}>
            {t(`${loanKindTexts(EMI)}.title`)}
          </Button>
        ),
        actions: [
          allowed.add && newTxn(ADJUSTMENT, <AddCardOutlined />),
          allowed.add && newTxn(CHARGE, <RequestQuoteOutlined />),
          {
            id: 'statement',
            label: t('loanAccounts.detail.statement'),
            icon: <DescriptionOutlined />,
            onClick: () => navigate(`/reports/loan-statement?loanAccountId=${accountId}`),
          },
          allowed.modify &&
            account && {
              id: 'edit',
              label: t('loanAccounts.detail.editAccount'),
              icon: <EditOutlined />,
              onClick: () => accountForm.show(),
            },
        ],
      }}
    >
      {account?.isCloseBook && (
        <Alert severity="info">{t('loanAccounts.detail.closeBook', { date: formatDate(account.openingDate) })}</Alert>
      )}
      <FilterToolbar
        search={search}
        onSearchChange={setSearch}
        searchPlaceholder={t('loanAccounts.detail.search')}
        hasActiveFilters={search !== ''}
        onClearAll={() => setSearch('')}
      />
      <BusinessDataGrid
        gridId="loan-transactions"
        columns={columns}
        rows={shown}
        getRowId={idOf}
        totalCount={lines.length}
        loading={loading}
        error={error}
        onRetry={reload}
        disableColumnSorting
        onRowOpen={onOpen}
        search={{ text: search, onClear: () => setSearch('') }}
        emptyTitle={t('loanAccounts.detail.empty')}
        emptyDescription=""
        sx={NARROW_CELLS_SX}
      />
      {txnForm.subject && (
        <LoanTransactionFormModal
          {...txnForm.subject}
          open={txnForm.open}
          accountId={accountId}
          onTypeChange={(type) => txnForm.show({ type })}
          onClose={txnForm.close}
          onSaved={reload}
        />
      )}
      {account && (
        <LoanAccountFormModal
          open={accountForm.open}
          account={account}
          accounts={accounts}
          onClose={accountForm.close}
          onSaved={reload}
        />
      )}
      {dialogs}
    </DetailScreen>
  );
}
