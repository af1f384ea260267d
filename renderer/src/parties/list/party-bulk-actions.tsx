import Delete from '@mui/icons-material/DeleteOutlined';
import DriveFileMove from '@mui/icons-material/DriveFileMoveOutlined';
import Button from '@mui/material/Button';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { BulkActionBar, type BulkResult, BulkResultDialog } from '@renderer/foundation/lists/bulk-actions';
import { ConfirmModal } from '@renderer/foundation/lists/confirm-modal';
import { type MoveTarget, MoveToDialog } from '@renderer/foundation/lists/move-to-dialog';
import { runPerRow } from '@renderer/foundation/lists/run-per-row';
import { showToast } from '@renderer/foundation/page/toasts';
import { partyNameOf } from '@renderer/foundation/parties/party-name';
import { accepted, ipcFailure } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import type { Party, PartyGroupSummary } from '@shared/ipc/operations/parties';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

interface PartyBulkActionsProps {
  selected: readonly Party[];
  /** Ticked parties that the list does not show now: nothing happens to them. */
  hiddenCount: number;
  groups: readonly PartyGroupSummary[];
  canMove: boolean;
  canDelete: boolean;
  onClear: () => void;
  /** Called after a change, so that the list is loaded again. */
  onChanged: () => void;
}

/** What can be done with all ticked parties at once. */
export function PartyBulkActions({
  selected,
  hiddenCount,
  groups,
  canMove,
  canDelete,
  onClear,
  onChanged,
}: PartyBulkActionsProps) {
  const { t } = useTranslation('parties');
  const { busy, run } = useAction();
  const [asked, setAsked] = useState<'move' | 'delete' | null>(null);
  const [result, setResult] = useState<BulkResult | null>(null);
  const { length: count } = selected;
  const cannotAct = busy || count === 0;
  const close = () => setAsked(null);
  const finish = () => {
    onClear();
    onChanged();
  };

  const move = ({ id: groupId, name: group }: MoveTarget) =>
    run(t('list.move.failed'), async () => {
      const nameIds = selected.map(({ nameId }) => nameId);
      accepted(await borvik.db.PARTIES_MOVE_TO_GROUP({ groupId, nameIds }));
      showToast.success(t('list.move.done', { count, group }));
      close();
      finish();
    });

  const remove = () => {
    close();
    void run(t('detail.delete.failed'), async () => {
      const outcome = await runPerRow(selected, {
        idOf: ({ nameId }) => nameId,
        labelOf: partyNameOf,
        run: ({ nameId }) => borvik.parties.delete(nameId),
        failureOf: (answer) => ipcFailure(answer, t('detail.delete.failed')),
        fallback: t('detail.delete.failed'),
      });
      setResult({ title: t('list.bulkDelete.title'), verb: 'deleted', outcome });
      finish();
    });
  };

  return (
    <>
      <BulkActionBar count={count + hiddenCount} onClear={onClear}>
        {canMove && (
          <Button size="small" startIcon={<DriveFileMove />} disabled={cannotAct} onClick={() => setAsked('move')}>
            {t('list.move.button')}
          </Button>
        )}
        {canDelete && (
          <Button
            size="small"
            color="error"
            startIcon={<Delete />}
            disabled={cannotAct}
            onClick={() => setAsked('delete')}
          >
            {t('list.bulkDelete.button')}
          </Button>
        )}
        {hiddenCount > 0 && (
          <Typography variant="secondary">{t('list.hiddenTicks', { count: hiddenCount })}</Typography>
        )}
      </BulkActionBar>
      <MoveToDialog
        open={asked === 'move'}
        texts={{
          title: t('list.move.title'),
          message: t('list.move.message', { count }),
          target: t('list.move.groupLabel'),
          confirm: t('list.move.confirm'),
        }}
        targets={groups}
        busy={busy}
        onMove={move}
        onClose={close}
      />
      <ConfirmModal
        open={asked === 'delete'}
        destructive
        title={t('list.bulkDelete.title')}
        message={t('list.bulkDelete.message', { count })}
        onConfirm={remove}
        onCancel={close}
      />
      <BulkResultDialog result={result} onClose={() => setResult(null)} />
    </>
  );
}
