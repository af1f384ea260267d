import ToggleOff from '@mui/icons-material/ToggleOffOutlined';
import ToggleOn from '@mui/icons-material/ToggleOnOutlined';
import { borvik } from '@renderer/bridge';
import { BulkActionBar, BulkButton } from '@renderer/foundation/lists/bulk-actions';
import { useMoveOrDelete } from '@renderer/foundation/lists/move-or-delete';
import type { MoveTarget } from '@renderer/foundation/lists/move-to-dialog';
import { runPerRow } from '@renderer/foundation/lists/run-per-row';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isItemActive, itemIdOf, itemLabel } from '../item-rows';
import { itemDeleteFailure, markItems } from './item-requests';

interface ItemBulkActionsProps {
  selected: readonly ItemListRow[];
  may: Record<'mark' | 'move' | 'delete', boolean>;
  onClear: () => void;
  onChanged: () => Promise<unknown>;
}

/** What can be done with all ticked items at once. */
export function useItemBulkActions({ selected, may, onClear, onChanged }: ItemBulkActionsProps) {
  const { t } = useTranslation('items');
  const action = useAction();
  const { busy, run } = action;
  const [categories, setCategories] = useState<readonly MoveTarget[]>([]);
  const { length: count } = selected;
  const finish = async () => {
    onClear();
    await onChanged();
  };

  const markButton = (active: boolean) => {
    const changing = selected.filter((item) => isItemActive(item) !== active);
    const mark = () => run(ErrorCode.ERROR_ITEM_UPDATE_FAILED, () => markItems(changing, active).then(finish));
    return (
      <BulkButton
        label={t(active ? 'bulk.markActive' : 'bulk.markInactive')}
        icon={active ? <ToggleOn /> : <ToggleOff />}
        disabled={busy || changing.length === 0}
        onClick={mark}
      />
    );
  };

  const { buttons, dialogs } = useMoveOrDelete({
    action,
    count,
    move: {
      offered: may.move,
      texts: {
        button: t('bulk.moveToCategory'),
        title: t('bulk.moveToCategory'),
        message: t('bulk.moveIntro', { count }),
        target: t('form.category'),
        confirm: t('bulk.move'),
        failed: t('bulk.moveFailed'),
      },
      targets: categories,
      onOpen() {
        setCategories([]);
        void run(t('bulk.categoriesFailed'), async () =>
          setCategories(accepted(await borvik.db.ITEMS_GET_CATEGORIES())),
        );
      },
      async send({ id: categoryId, name }) {
        accepted(await borvik.db.ITEMS_MOVE_TO_CATEGORY({ categoryId, itemIds: selected.map(itemIdOf) }));
        return t('bulk.moved', { count, name });
      },
    },
    remove: {
      offered: may.delete,
      texts: {
        button: t('bulk.delete'),
        title: t('bulk.deleteTitle'),
        message: t('bulk.deleteMessage', { count }),
        verb: t('bulk.deletedVerb'),
        failed: t('list.deleteFailed'),
      },
      send: () =>
        runPerRow(selected, {
          idOf: itemIdOf,
          labelOf: itemLabel,
          run: ({ id }) => borvik.db.ITEMS_DELETE(id),
          failureOf: itemDeleteFailure,
          fallback: ErrorCode.ERROR_ITEM_DELETE_FAILED,
        }),
    },
    onDone: finish,
  });

  const bar = count > 0 && (
    <BulkActionBar count={count} onClear={onClear}>
      {may.mark && markButton(true)}
      {may.mark && markButton(false)}
      {buttons}
    </BulkActionBar>
  );
  return { bar, dialogs };
}
