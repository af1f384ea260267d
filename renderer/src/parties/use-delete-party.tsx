import { borvik } from '@renderer/bridge';
import { ConfirmModal } from '@renderer/foundation/lists/confirm-modal';
import { showToast } from '@renderer/foundation/page/toasts';
import { type NamedParty, partyNameOf } from '@renderer/foundation/parties/party-name';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { type ReactNode, useCallback } from 'react';
import { useTranslation } from 'react-i18next';

/** Deletes a party after a question, which is asked only when the party may go. */
export function useDeleteParty(
  onDeleted: () => void,
  { onFailure, cancelText }: { onFailure?: (message: string) => void; cancelText?: string } = {},
): { ask: (party: NamedParty) => void; busy: boolean; question: ReactNode } {
  const { t } = useTranslation('parties');
  const { runFor, busy } = useAction(onFailure);
  const { open, subject, show, close } = useDialog<NamedParty>();
  const name = subject ? partyNameOf(subject) : '';

  const ask = useCallback(
    (party: NamedParty) =>
      void runFor(party.nameId, t('detail.delete.failed'), async () => {
        accepted(await borvik.db.PARTY_CAN_DELETE(party.nameId));
        show(party);
      }),
    [runFor, show, t],
  );
  const remove = () => {
    if (!open || !subject) return;
    close();
    void runFor(subject.nameId, t('detail.delete.failed'), async () => {
      accepted(await borvik.parties.delete(subject.nameId));
      showToast.success(t('detail.delete.done', { name }));
      onDeleted();
    });
  };
  const question = (
    <ConfirmModal
      open={open}
      destructive
      title={t('detail.delete.title')}
      message={t('detail.delete.message', { name })}
      confirmText={t('detail.delete.confirm')}
      cancelText={cancelText}
      onConfirm={remove}
      onCancel={close}
    />
  );
  return { ask, busy, question };
}
