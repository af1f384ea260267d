/*
 * Lets the user tick parties from a given list and moves them into the group in one request. The
 * list opens the dialog and null closes it; the ticks live in the inner form, which hands their
 * ids to the dialog when the user confirms. Once the request is accepted, the dialog asks to be
 * closed first and then reports the move.
 */
import { borvik } from '@renderer/bridge';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { TickList, type TickRow } from '@renderer/foundation/lists/tick-list';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLast } from '@renderer/foundation/state/use-last';
import type { PartyGroupSummary } from '@shared/ipc/operations/parties';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

interface MovePartiesDialogProps {
  group: PartyGroupSummary | undefined;
  /** The parties of all other groups; none closes the dialog. */
  parties: readonly TickRow[] | null;
  onClose: () => void;
  onMoved: () => void;
}

/** Brings parties of other groups into the group. */
export function MovePartiesDialog({ group, parties, onClose, onMoved }: MovePartiesDialogProps) {
  const { t } = useTranslation('parties');
  // The frame opens and closes by parties, but the form is drawn from this value, so it need not
  // vanish the moment parties turns null.
  const shown = useLast(parties);
  const { busy, run } = useAction();

  const move = (nameIds: number[]) =>
    run(t('groups.move.failed'), async () => {
      // The group has to be given by the time a move starts. A refusal raised here skips the lines
      // below, so the dialog stays open.
      accepted(await borvik.db.PARTIES_MOVE_TO_GROUP({ groupId: group!.id, nameIds }));
      showToast.success(t('groups.move.done'));
      onClose();
      onMoved();
    });

  // While the move runs, a request to close is ignored.
  return (
    <Modal
      open={parties !== null}
      onClose={busy ? () => {} : onClose}
      title={t('groups.move.title', { group: group?.name })}
      size="form-m"
      rawContent
    >
      {shown && <MoveForm parties={shown} busy={busy} onMove={move} />}
    </Modal>
  );
}

interface MoveFormProps {
  parties: readonly TickRow[];
  busy: boolean;
  onMove: (nameIds: number[]) => void;
}

function MoveForm({ parties, busy, onMove }: MoveFormProps) {
  const { t } = useTranslation('parties');
  // Being a set, it cannot send a party twice.
  const [ticked, setTicked] = useState<ReadonlySet<number>>(new Set());
  return (
    <DialogBody
      cancelLabel={t('groups.cancel')}
      primaryAction={{
        label: t('groups.move.button'),
        onClick: () => onMove([...ticked]),
        disabled: ticked.size === 0,
        loading: busy,
      }}
    >
      <TickList
        rows={parties}
        ticked={ticked}
        onChange={setTicked}
        texts={{
          list: t('groups.move.listLabel'),
          search: t('groups.move.search'),
          searchPlaceholder: t('groups.partySearchPlaceholder'),
          all: t('groups.move.selectAll'),
          count: t('groups.move.selected', { count: ticked.size }),
          noMatch: t('groups.noPartyMatch'),
        }}
      />
    </DialogBody>
  );
}
