import Delete from '@mui/icons-material/DeleteOutlined';
import DriveFileMove from '@mui/icons-material/DriveFileMoveOutlined';
import ToggleOff from '@mui/icons-material/ToggleOffOutlined';
import ToggleOn from '@mui/icons-material/ToggleOnOutlined';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { BulkActionBar, type BulkResult, BulkResultDialog } from '@renderer/foundation/lists/bulk-actions';
import { ConfirmModal } from '@renderer/foundation/lists/confirm-modal';
import { type MoveTarget, MoveToDialog } from '@renderer/foundation/lists/move-to-dialog';
import { runPerRow } from '@renderer/foundation/lists/run-per-row';
import { showToast } from '@renderer/foundation/page/toasts';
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
export function ItemBulkActions({ selected, may, onClear, onChanged }: ItemBulkActionsProps) {
  const { t } = useTranslation('items');
  const { busy, run } = useAction();
  const [asked, setAsked] = useState<'move' | 'delete' | null>(null);
  const [categories, setCategories] = useState<readonly MoveTarget[]>([]);
  const [result, setResult] = useState<BulkResult | null>(null);
  const { length: count } = selected;
  const close = () => setAsked(null);
  const finish = async () => {
    onClear();
    await onChanged();
  };

  const markButton = (active: boolean) => {
    const changing = selected.filter((item) => isItemActive(item) !== active);
    const mark = () => run(ErrorCode.ERROR_ITEM_UPDATE_FAILED, () => markItems(changing, active).then(finish));
    return (
      <Button
        size="small"
        startIcon={active ? <ToggleOn /> : <ToggleOff />}
        disabled={busy || changing.length === 0}
        onClick={mark}
      >
        {t(active ? 'bulk.markActive' : 'bulk.markInactive')}
      </Button>
    );
  };

  const askWhereTo = () => {
    setCategories([]);
    setAsked('move');
    void run(t('bulk.categoriesFailed'), async () => setCategories(accepted(await borvik.db.ITEMS_GET_CATEGORIES())));
  };

  const move = ({ id: categoryId, name }: MoveTarget) =>
    run(t('bulk.moveFailed'), async () => {
      accepted(await borvik.db.ITEMS_MOVE_TO_CATEGORY({ categoryId, itemIds: selected.map(itemIdOf) }));
      showToast.success(t('bulk.moved', { count, name }));
      close();
      await finish();
    });

  const remove = () => {
    close();
    void run(t('list.deleteFailed'), async () => {
      const outcome = await runPerRow(selected, {
        idOf: itemIdOf,
        labelOf: itemLabel,
        run: ({ id }) => borvik.db.ITEMS_DELETE(id),
        failureOf: itemDeleteFailure,
        fallback: ErrorCode.ERROR_ITEM_DELETE_FAILED,
      });
      setResult({ title: t('bulk.deleteTitle'), verb: t('bulk.deletedVerb'), outcome });
      await finish();
    });
  };

  return (
    <>
      <BulkActionBar count={count} onClear={onClear}>
        {may.mark && markButton(true)}
        {may.mark && markButton(false)}
        {may.move && (
          <Button size="small" startIcon={<DriveFileMove />} disabled={busy} onClick={askWhereTo}>
            {t('bulk.moveToCategory')}
          </Button>
        )}
        {may.delete && (
          <Button size="small" color="error" startIcon={<Delete />} disabled={busy} onClick={() => setAsked('delete')}>
            {t('bulk.delete')}
          </Button>
        )}
      </BulkActionBar>
      <MoveToDialog
        open={asked === 'move'}
        texts={{
          title: t('bulk.moveToCategory'),
          message: t('bulk.moveIntro', { count }),
          target: t('form.category'),
          confirm: t('bulk.move'),
        }}
        targets={categories}
        busy={busy}
        onMove={move}
        onClose={close}
      />
      <ConfirmModal
        open={asked === 'delete'}
        destructive
        title={t('bulk.deleteTitle')}
        message={t('bulk.deleteMessage', { count })}
        onConfirm={remove}
        onCancel={close}
      />
      <BulkResultDialog result={result} onClose={() => setResult(null)} />
    </>
  );
}
