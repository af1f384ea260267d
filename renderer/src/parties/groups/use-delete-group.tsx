import { borvik } from '@renderer/bridge';
import { type MoveTarget, MoveToDialog } from '@renderer/foundation/lists/move-to-dialog';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import type { PartyGroupSummary } from '@shared/ipc/operations/parties';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { defaultMoveTarget, isGeneralGroup } from './party-group-rules';

interface DeleteGroupOptions {
  groups: readonly PartyGroupSummary[];
  canMoveParties: boolean;
  /** Called with the group that took the parties in, if there were any. */
  onDeleted: (deletedId?: number, targetId?: number) => void;
}

/** Deletes a group after a question; one that has parties gives them to another group first. */
export function useDeleteGroup({ groups, canMoveParties, onDeleted }: DeleteGroupOptions): {
  ask: (group: PartyGroupSummary) => void;
  question: ReactNode;
} {
  const { t } = useTranslation('parties');
  const { busy, run } = useAction();
  const plain = useConfirmedDelete(onDeleted, { yesOrNo: true });
  /** A group with parties, and where they go. */
  const { open, subject, show, close } = useDialog<{ group: PartyGroupSummary; targetId: number }>();

  const ask = (group: PartyGroupSummary) => {
    if (isGeneralGroup(group)) return showToast.info(t('groups.generalLocked'));
    if (group.partyCount === 0) {
      return plain.ask({
        id: group.id,
        title: t('groups.deleteTitle'),
        message: t('groups.deleteConfirm', { name: group.name }),
        send: () => borvik.partyGroups.delete(group.id),
        done: t('groups.deleted'),
        failed: t('groups.deleteFailed'),
      });
    }
    if (!canMoveParties) return showToast.error(t('groups.inUse'));
    const targetId = defaultMoveTarget(groups, group.id);
    if (targetId === null) return showToast.error(t('groups.deleteMove.noTarget'));
    show({ group, targetId });
  };

  const moveAndRemove = ({ id: targetGroupId, name }: MoveTarget) =>
    run(t('groups.deleteFailed'), async () => {
      const groupId = subject!.group.id;
      const { moved } = accepted(await borvik.db.PARTY_GROUP_DELETE_MOVE({ groupId, targetGroupId }));
      showToast.success(t('groups.deleteMove.done', { count: moved, group: name }));
      close();
      onDeleted(groupId, targetGroupId);
    });

  const question = (
    <>
      {plain.dialogs}
      <MoveToDialog
        open={open}
        destructive
        targets={groups.filter(({ id }) => id !== subject?.group.id)}
        startId={subject?.targetId}
        texts={{
          title: t('groups.deleteMove.title'),
          message: t('groups.deleteMove.message', { name: subject?.group.name, count: subject?.group.partyCount }),
          target: t('groups.deleteMove.target'),
          confirm: t('groups.deleteMove.button'),
        }}
        busy={busy}
        onMove={moveAndRemove}
        onClose={busy ? () => {} : close}
      />
    </>
  );
  return { ask, question };
}
