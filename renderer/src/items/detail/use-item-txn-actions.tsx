import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { statusCodeFailure } from '@renderer/foundation/requests/failures';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { invokeTxnDelete } from '@renderer/foundation/transactions/invoke-txn-delete';
import { useTxnActionContext, useTxnRowActions } from '@renderer/foundation/transactions/use-txn-row-actions';
import type { ItemHistoryRow, ItemListRow } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { StockAdjustmentModal } from '../adjustment/stock-adjustment-modal';
import { itemEditRoute } from '../item-actions';
import type { ItemRights } from '../item-list-checks';
import { type ItemTxnAction, type ItemTxnContext, itemTxnActions, itemTxnOpenAction } from './item-txn-rules';

const { ERROR_ITEM_ADJ_DELETE_SUCCESS: DELETED, ERROR_ITEM_ADJ_DELETE_FAILED: NOT_DELETED } = ErrorCode;

/** The row menus of an item's history: those of any transaction, and those of stock adjustments. */
export function useItemTxnActions(
  item: ItemListRow,
  rights: ItemRights,
  onChanged: () => void,
): { column: GridColumn<ItemHistoryRow>; open: (row: ItemHistoryRow) => void; dialogs: ReactNode } {
  const { t } = useTranslation('items');
  const navigate = useNavigate();
  const adjustment = useDialog<number>();
  const common = useTxnActionContext();
  const context = useMemo<ItemTxnContext>(() => ({ ...common, ...rights }), [common, rights]);

  const { run, menu, dialogs } = useTxnRowActions<ItemHistoryRow, ItemTxnAction>({
    describe: ({ txnId, type, invoiceNo }) => ({ txnId, type, number: invoiceNo }),
    onChanged,
    runOwn(action, _row, askToDelete) {
      switch (action.kind) {
        case 'editItem':
          return void navigate(itemEditRoute(item));
        case 'editAdj':
          return adjustment.show(action.adjId);
        case 'deleteAdj':
          return askToDelete({
            title: t('detail.deleteAdjTitle'),
            message: t('detail.deleteAdjMessage'),
            send: (passcode) => invokeTxnDelete('STOCK_ADJUSTMENT_DELETE', action.adjId, passcode),
            failureOf: (answer) => statusCodeFailure(answer, DELETED, NOT_DELETED),
            done: DELETED,
            failed: NOT_DELETED,
          });
      }
    },
  });

  const column = useMemo(
    () =>
      actionsCol<ItemHistoryRow>((row) => {
        const actions = itemTxnActions(row, context);
        return actions.length > 0 && <RowOptionsMenu actions={() => menu(actions, row)} />;
      }),
    [context, menu],
  );

  return {
    column,
    open: (row) => run(itemTxnOpenAction(row, context), row),
    dialogs: (
      <>
        {dialogs}
        <StockAdjustmentModal
          open={adjustment.open}
          item={item}
          adjustmentId={adjustment.subject}
          onSave={onChanged}
          onClose={adjustment.close}
        />
      </>
    ),
  };
}
