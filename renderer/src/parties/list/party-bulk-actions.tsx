import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { BulkActionBar } from '@renderer/foundation/lists/bulk-actions';
import { useMoveOrDelete } from '@renderer/foundation/lists/move-or-delete';
import { runPerRow } from '@renderer/foundation/lists/run-per-row';
import { partyNameOf } from '@renderer/foundation/parties/party-name';
import { accepted, ipcFailure } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import type { Party, PartyGroupSummary } from '@shared/ipc/operations/parties';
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
export function usePartyBulkActions({
  selected,
  hiddenCount,
  groups,
  canMove,
  canDelete,
  onClear,
  onChanged,
}: PartyBulkActionsProps) {
  const { t } = useTranslation('parties');
  const { length: count } = selected;
  const deleteFailed = t('detail.delete.failed');
  const { buttons, dialogs } = useMoveOrDelete({
    action: useAction(),
    count,
    move: {
      offered: canMove,
      texts: {
        button: t('list.move.button'),
        title: t('list.move.title'),
        message: t('list.move.message', { count }),
        target: t('list.move.groupLabel'),
        confirm: t('list.move.confirm'),
        failed: t('list.move.failed'),
      },
      targets: groups,
      async send({ id: groupId, name: group }) {
        accepted(await borvik.db.PARTIES_MOVE_TO_GROUP({ groupId, nameIds: selected.map(({ nameId }) => nameId) }));
        return t('list.move.done', { count, group });
      },
    },
    remove: {
      offered: canDelete,
      texts: {
        button: t('list.bulkDelete.button'),
        title: t('list.bulkDelete.title'),
        message: t('list.bulkDelete.message', { count }),
        verb: 'deleted',
        failed: deleteFailed,
      },
      send: () =>
        runPerRow(selected, {
          idOf: ({ nameId }) => nameId,
          labelOf: partyNameOf,
          run: ({ nameId }) => borvik.parties.delete(nameId),
          failureOf: (answer) => ipcFailure(answer, deleteFailed),
          fallback: deleteFailed,
        }),
    },
    onDone() {
      onClear();
      onChanged();
    },
  });

  const hidden = hiddenCount > 0 && t('list.hiddenTicks', { count: hiddenCount });
  const bar = count + hiddenCount > 0 && (
    <BulkActionBar count={count + hiddenCount} onClear={onClear}>
      {buttons}
      {hidden && (
        <Typography variant="secondary" noWrap title={hidden}>
          {hidden}
        </Typography>
      )}
    </BulkActionBar>
  );
  return { bar, dialogs };
}
