import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLast } from '@renderer/foundation/state/use-last';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import type { PartyGroupSummary } from '@shared/ipc/operations/parties';
import { type ReactNode, useState } from 'react';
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
  const [asked, setAsked] = useState<{ group: PartyGroupSummary; targetId: number } | null>(null);
  const shown = useLast(asked);
  const close = () => setAsked(null);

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
    setAsked({ group, targetId });
  };

  const moveAndRemove = () =>
    run(t('groups.deleteFailed'), async () => {
      const { group, targetId } = shown!;
      const request = { groupId: group.id, targetGroupId: targetId };
      const { moved } = accepted(await borvik.db.PARTY_GROUP_DELETE_MOVE(request));
      const target = groups.find(({ id }) => id === targetId)?.name;
      showToast.success(t('groups.deleteMove.done', { count: moved, group: target }));
      close();
      onDeleted(group.id, targetId);
    });

  const question = (
    <>
      {plain.dialogs}
      <Modal
        open={asked !== null}
        onClose={busy ? () => {} : close}
        title={t('groups.deleteMove.title')}
        size="form-s"
        primaryAction={{
          label: t('groups.deleteMove.button'),
          onClick: moveAndRemove,
          color: 'error',
          loading: busy,
        }}
      >
        <DialogFormBody>
          <Typography>
            {t('groups.deleteMove.message', { name: shown?.group.name, count: shown?.group.partyCount })}
          </Typography>
          <TextField
            select
            autoFocus
            label={t('groups.deleteMove.target')}
            value={shown?.targetId ?? ''}
            onChange={({ target }) => setAsked({ ...shown!, targetId: Number(target.value) })}
          >
            {groups
              .filter(({ id }) => id !== shown?.group.id)
              .map(({ id, name }) => (
                <MenuItem key={id} value={id}>
                  {name}
                </MenuItem>
              ))}
          </TextField>
        </DialogFormBody>
      </Modal>
    </>
  );
  return { ask, question };
}
