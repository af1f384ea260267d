import Delete from '@mui/icons-material/DeleteOutlined';
import ToggleOff from '@mui/icons-material/ToggleOffOutlined';
import ToggleOn from '@mui/icons-material/ToggleOnOutlined';
import type { GridApi } from '@mui/x-data-grid';
import { borvik } from '@renderer/bridge';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { type RowAction, RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { emptySelection } from '@renderer/foundation/lists/selection';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { type ItemActionContext, type ItemActionKey, itemRowActions } from '../item-actions';
import { isItemActive, isService } from '../item-rows';
import { useItemControls } from '../use-item-controls';
import { itemDeleteFailure, markItems } from './item-requests';

/** The column of row menus, and the dialogs that their entries open. */
export function useItemRowMenu(
  items: readonly ItemListRow[],
  context: ItemActionContext,
  onChanged: () => void,
): { column: GridColumn<ItemListRow>; dialogs: ReactNode } {
  const { t } = useTranslation('items');
  const { runFor } = useAction();
  const { controlsOf, dialogs: controlDialogs } = useItemControls(items, onChanged);
  const { ask, dialogs: question } = useConfirmedDelete(onChanged, { yesOrNo: true });

  const column = useMemo(() => {
    const toggle = (item: ItemListRow, grid: GridApi) =>
      runFor(item.id, ErrorCode.ERROR_ITEM_UPDATE_FAILED, async () => {
        await markItems([item], !isItemActive(item));
        grid.setRowSelectionModel(emptySelection());
        onChanged();
      });
    const askToDelete = (item: ItemListRow) =>
      runFor(item.id, t('list.deleteFailed'), async () => {
        accepted(await borvik.db.ITEM_CAN_DELETE(item.id));
        const kind = isService(item) ? 'services' : 'products';
        ask({
          title: t(`${kind}.deleteTitle`),
          message: t(`${kind}.deleteMessage`, { name: item.itemName }),
          send: () => borvik.db.ITEMS_DELETE(item.id),
          failureOf: itemDeleteFailure,
          done: t('list.deleted'),
          failed:
            kind === 'services'
              ? t('list.deleteFailed')
              : t('common:errors.failedToDelete', { title: t('products.title') }),
        });
      });
    const menuOf = (item: ItemListRow, keys: readonly ItemActionKey[], grid: GridApi): RowAction[] => {
      const entries: Record<ItemActionKey, Omit<RowAction, 'key'>> = {
        ...controlsOf(item),
        toggleActive: {
          label: t(isItemActive(item) ? 'bulk.rowMarkInactive' : 'bulk.rowMarkActive'),
          icon: isItemActive(item) ? <ToggleOff /> : <ToggleOn color="success" />,
          onClick: () => toggle(item, grid),
        },
        delete: {
          label: t('products.actions.delete'),
          icon: <Delete />,
          color: 'error',
          onClick: () => askToDelete(item),
        },
      };
      return keys.map((key, place) => ({ key, ...entries[key], divider: keys[place + 1] === 'delete' }));
    };
    return actionsCol<ItemListRow>((item, grid) => {
      const keys = itemRowActions(item, context);
      return keys.length > 0 && <RowOptionsMenu actions={() => menuOf(item, keys, grid)} />;
    });
  }, [t, runFor, ask, context, controlsOf, onChanged]);

  const dialogs = (
    <>
      {controlDialogs}
      {question}
    </>
  );
  return { column, dialogs };
}
