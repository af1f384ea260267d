/*
 * Shows the categories on the left and, on the right, the transactions of the one that is picked.
 * Loans are listed among the categories, but they get a note and a link to their account instead
 * of a grid, and no menu. The picked key and both search texts live in the screen's view, so
 * picking, saving and deleting all work by setView, and a reload then brings the new rows. Adding
 * and editing share one dialog, and deletion is kept in a hook of its own.
 */
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { ListScreen } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { TwoPanes } from '@renderer/foundation/page/two-panes';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { deleteEntry, editEntry } from '@renderer/transactions/lists/row-menus';
import { formatCurrency } from '@shared/format/currency';
import { EXPENSE_TYPE_DIRECT, EXPENSE_TYPE_INDIRECT, type ExpenseCategoryRow } from '@shared/ipc/operations/expenses';
import { useCallback, useMemo } from 'react';
import { useNavigate } from 'react-router';
import { CategoryDialog } from '../dialogs/category-dialog';
import { ENTRY_KINDS, useExpenseTexts } from '../kinds';
import { nameMatches } from '../names';
import { ExpenseTxnGrid } from './expense-txn-grid';
import { Detail, LIST_WIDTH, NameList, TxnSearch } from './panes';
import { AddEntryButton, useScreenHeader } from './screen-header';
import {
  type CategoryListRow,
  categoryKey,
  categoryListRows,
  rowsForCategory,
  selectedOrFirst,
  txnMatchesSearch,
} from './screen-rows';
import type { Screen } from './use-screen';

const LOAN_ACCOUNTS = '/cash-bank/loan-accounts';

/**
 * Gives the last part of a text key under "types". A stored value other than the two constants,
 * such as null, gives 'none'.
 */
function expenseTypeKey(stored: ExpenseCategoryRow['expenseType']) {
  if (stored === EXPENSE_TYPE_DIRECT) return 'direct';
  return stored === EXPENSE_TYPE_INDIRECT ? 'indirect' : 'none';
}

export function CategoryTab({ screen }: { screen: Screen }) {
  const t = useExpenseTexts();
  const { kind, view, setView, txns, categories, loans, may, loaded } = screen;
  const rows = useMemo(
    () => categoryListRows(categories, loans).filter(({ name }) => nameMatches(name, view.q)),
    [categories, loans, view.q],
  );
  // Until a category is chosen, an entry that was just saved is in sight.
  const savedIn = txns.find(({ txnId }) => txnId === screen.txnToSelect)?.categoryId;
  // A category that was picked wins over that of the saved transaction. With neither, the key is
  // empty and selectedOrFirst decides. It looks in the filtered rows, so the search in the list
  // also affects what is shown on the right.
  const current = selectedOrFirst(rows, view.cat || (savedIn ? categoryKey(savedIn) : ''));
  // Undefined for a loan row as well as when nothing is current, which is why the panes below test
  // category and loan separately.
  const category = current?.category;
  const shown = useMemo(
    () => rowsForCategory(txns, category?.nameId).filter((row) => txnMatchesSearch(row, view.tq)),
    [txns, category?.nameId, view.tq],
  );
  const { header, apiRef } = useScreenHeader(screen, shown, category?.nameId);

  // The subject is the category to edit. Calling form.show() without one leaves it undefined, and
  // the dialog then adds a category.
  const { subject: edited, ...form } = useDialog<ExpenseCategoryRow>();
  const deletion = useCategoryDelete(screen);
  // Refusing loan rows here is what makes category! valid in the delete action below, because
  // NameList draws a menu only where this is true. It is memoized since the columns of NameList
  // are rebuilt when it changes.
  const hasMenu = useCallback((row: CategoryListRow) => !row.loan && (may.modify || may.delete), [may]);
  const categoryRowActions = ({ category }: CategoryListRow) => [
    may.modify && editEntry(t('screen.viewEdit'), () => form.show(category)),
    may.delete && deleteEntry(t('categories.delete'), () => deletion.ask(category!.nameId)),
  ];
  // Shown for expenses only; an income category has a button to add an entry in this place.
  const facts = ({ expenseType, balance }: ExpenseCategoryRow) => [
    t(`types.${expenseTypeKey(expenseType)}`),
    t('screen.balance', { amount: formatCurrency(balance) }),
  ];

  return (
    <ListScreen header={header}>
      <TwoPanes listWidth={LIST_WIDTH}>
        <NameList
          screen={screen}
          gridId={`${kind}_categories`}
          of="categories"
          nameHeader={t(`${kind}.categoryColumn`)}
          rows={rows}
          current={current}
          add={may.add && { label: t(`${kind}.addCategory`), onClick: () => form.show() }}
          hasMenu={hasMenu}
          menuOf={categoryRowActions}
          onPick={({ key }) => setView({ cat: key, tq: '' })}
          onOpen={({ category }) => category && form.show(category)}
        />
        {current && category && (
          <Detail
            key={current.key}
            row={current}
            facts={kind === 'expense' ? facts(category) : undefined}
            action={kind === 'income' && <AddEntryButton screen={screen} categoryId={category.nameId} />}
          >
            <TxnSearch screen={screen} />
            <ExpenseTxnGrid screen={screen} gridId={`${kind}_category_txns`} rows={shown} apiRef={apiRef} />
          </Detail>
        )}
        {current?.loan && <LoanDetail row={current} loanAccountId={current.loan.loanAccountId} />}
        {!current && <div>{!loaded.loading && !loaded.error && <EmptyState title={t('categories.select')} />}</div>}
      </TwoPanes>
      <CategoryDialog
        open={form.open}
        kind={kind}
        category={edited}
        readOnly={edited !== undefined && !may.modify}
        onClose={form.close}
        onSaved={(nameId) => {
          // A new category is picked at once, and the list search is emptied because it could hide
          // the new name. After an edit, the choice and the search stay.
          if (!edited) setView({ cat: categoryKey(nameId), q: '' });
          void loaded.reload();
        }}
      />
      {deletion.dialogs}
    </ListScreen>
  );
}

/**
 * Deletes a category in two stages: a check against the loaded transactions, then a confirmation
 * that sends the request. The caller must render the returned dialogs, or the question never
 * appears.
 */
function useCategoryDelete({ kind, txns, view, setView, loaded }: Screen) {
  const t = useExpenseTexts();
  const { deleteCategory, categoryInUse, categoryDeleted } = ENTRY_KINDS[kind];
  const { ask, dialogs } = useConfirmedDelete((nameId) => {
    // Drops the picked key if it was that of the deleted category, so that the view does not go on
    // naming a row that is gone.
    if (view.cat === categoryKey(nameId!)) setView({ cat: '' });
    void loaded.reload();
  });
  return {
    dialogs,
    ask(nameId: number) {
      // A category with transactions is refused here, before any question or request. The same
      // text serves as the failure message of the request.
      if (txns.some(({ categoryId }) => categoryId === nameId)) return showToast.error(categoryInUse);
      ask({
        id: nameId,
        title: t('categories.delete'),
        message: t(`${kind}.deleteCategoryQuestion`),
        // The name of the operation comes from ENTRY_KINDS, so expenses and income share this
        // hook.
        send: () => borvik.db[deleteCategory](nameId),
        done: categoryDeleted,
        failed: categoryInUse,
      });
    },
  };
}

/**
 * Without an account id, the button leads to the list of loan accounts and its label changes to
 * match.
 */
function LoanDetail({ row, loanAccountId }: { row: CategoryListRow; loanAccountId: number | null }) {
  const t = useExpenseTexts();
  const navigate = useNavigate();
  return (
    <Detail row={row} facts={[t('types.indirect')]}>
      <Alert severity="info">{t('loans.note')}</Alert>
      <Button
        variant="outlined"
        sx={{ alignSelf: 'start' }}
        onClick={() => navigate(loanAccountId ? `${LOAN_ACCOUNTS}/${loanAccountId}` : LOAN_ACCOUNTS)}
      >
        {t(loanAccountId ? 'loans.openAccount' : 'loans.openAccounts')}
      </Button>
    </Detail>
  );
}
