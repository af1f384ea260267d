/*
 * Shows the expense items on the left and, on the right, the transactions that contain the picked
 * one. The view holds the picked key and the two search texts, and the rows of both panes are
 * derived from it and from the loaded data. Saving an item reloads that data, as does deleting
 * one, which first asks the database whether the item may go.
 */
import { borvik } from '@renderer/bridge';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { ListScreen } from '@renderer/foundation/page/screens';
import { TwoPanes } from '@renderer/foundation/page/two-panes';
import { accepted, statusCodeFailure } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { deleteEntry, editEntry } from '@renderer/transactions/lists/row-menus';
import type { ExpenseItemRow } from '@shared/ipc/operations/expenses';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useCallback, useMemo } from 'react';
import { ExpenseItemDialog } from '../dialogs/expense-item-dialog';
import { useExpenseTexts } from '../kinds';
import { nameMatches } from '../names';
import { ExpenseTxnGrid } from './expense-txn-grid';
import { Detail, LIST_WIDTH, NameList, TxnSearch } from './panes';
import { useScreenHeader } from './screen-header';
import { rowsForItem, selectedOrFirst, txnMatchesSearch } from './screen-rows';
import type { Screen } from './use-screen';

/**
 * The delete request answers with a status code: DELETED is the one for success, and IN_USE is
 * what a failure is reported as.
 */
const { ERROR_ITEM_DELETE_FAILED: IN_USE, ERROR_ITEM_DELETE_SUCCESS: DELETED } = ErrorCode;

export function ItemsTab({ screen }: { screen: Screen }) {
  const t = useExpenseTexts();
  const { view, setView, txns, items, may, loaded } = screen;
  // The key is the id as text, because the view stores the choice as a string: item 12 is found by
  // '12'. The item itself stays on the row for the menu and for rowsForItem.
  const rows = useMemo(
    () =>
      items
        .filter(({ itemName }) => nameMatches(itemName, view.q))
        .map((item) => ({ key: String(item.itemId), name: item.itemName, amount: item.amount, item })),
    [items, view.q],
  );
  // Looked up among the rows that match the search, so typing in the list can change which item is
  // shown on the right.
  const current = selectedOrFirst(rows, view.item);
  const shown = useMemo(
    () => rowsForItem(txns, current?.item).filter((row) => txnMatchesSearch(row, view.tq)),
    [txns, current?.item, view.tq],
  );
  const { header, apiRef } = useScreenHeader(screen, shown);

  // Without a subject the dialog adds an item; with one it edits that item.
  const form = useDialog<ExpenseItemRow>();
  const showTax = useFeature('item_wise_tax_enabled');
  const deletion = useItemDelete(screen);
  // The same for each row, as it depends on permissions alone. Memoized because the columns of
  // NameList depend on it.
  const hasMenu = useCallback(() => may.itemModify || may.itemDelete, [may]);

  return (
    <ListScreen header={header}>
      <TwoPanes listWidth={LIST_WIDTH}>
        <NameList
          screen={screen}
          gridId="expense_items"
          of="items"
          nameHeader={t('columns.item')}
          rows={rows}
          current={current}
          add={may.itemAdd && { label: t('items.add'), onClick: () => form.show() }}
          hasMenu={hasMenu}
          menuOf={({ item }) => [
            may.itemModify && editEntry(t('screen.viewEdit'), () => form.show(item)),
            may.itemDelete && deleteEntry(t('items.delete'), () => deletion.ask(item.itemId)),
          ]}
          onPick={({ key }) => setView({ item: key, tq: '' })}
        />
        {current ? (
          <Detail key={current.key} row={current}>
            <TxnSearch screen={screen} />
            <ExpenseTxnGrid screen={screen} gridId="expense_item_txns" rows={shown} apiRef={apiRef} />
          </Detail>
        ) : (
          <div>{!loaded.loading && !loaded.error && <EmptyState title={t('items.select')} />}</div>
        )}
      </TwoPanes>
      <ExpenseItemDialog
        open={form.open}
        item={form.subject}
        showTax={showTax}
        onSaved={() => void loaded.reload()}
        onClose={form.close}
      />
      {deletion.dialogs}
    </ListScreen>
  );
}

/**
 * The caller must render the returned dialogs, since ask only opens the question there.
 */
function useItemDelete({ view, setView, loaded }: Screen) {
  const t = useExpenseTexts();
  const { runFor } = useAction();
  // If the deleted item was the picked one, the choice is emptied before the reload, so that the
  // view does not keep the id of an item that is gone.
  const { ask, dialogs } = useConfirmedDelete((itemId) => {
    if (view.item === String(itemId)) setView({ item: '' });
    void loaded.reload();
  });
  return {
    dialogs,
    // The order is check, question, request. The check runs under runFor with the item's id, and a
    // failure in it is reported with IN_USE.
    ask: (itemId: number) =>
      runFor(itemId, IN_USE, async () => {
        // The result of accepted is not used, so a refusal has to throw here to keep the question
        // from being asked.
        accepted(await borvik.db.ITEM_CAN_DELETE(itemId));
        ask({
          id: itemId,
          title: t('items.delete'),
          message: t('items.deleteQuestion'),
          send: () => borvik.db.ITEMS_DELETE(itemId),
          failureOf: (answer) => statusCodeFailure(answer, DELETED, IN_USE),
          done: DELETED,
          failed: IN_USE,
        });
      }),
  };
}
