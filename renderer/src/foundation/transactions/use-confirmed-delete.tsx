import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLast } from '@renderer/foundation/state/use-last';
import { type ReactNode, useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { ProtectedCall } from './passcode';
import { useTxnPasscode } from './passcode-prompt';

/** A delete that the transaction passcode may protect. */
export interface ConfirmedDelete {
  /** Of what is deleted, for an `onDeleted` that has to know it. */
  id?: number;
  title: string;
  message: string;
  /** What else the delete changes, as the question names it; empty where that is nothing. */
  consequence?: () => Promise<string>;
  send: ProtectedCall<unknown>;
  /** Why the answer is a failure, for requests that `ipcFailure` cannot read. */
  failureOf?: (answer: unknown) => string | null;
  /** The toast after the delete, if there is one. */
  done?: string;
  failed: string;
}

interface DeleteManner {
  /** The buttons say "Yes" and "No". */
  yesOrNo?: boolean;
  /** The question stays after a failure, so that it can be answered again. */
  staysOpen?: boolean;
  /** Shows a failure in place of the toast. */
  onFailed?: (failure: string) => void;
}

/** Asks the question, then for the passcode if the core wants it, and tells the outcome. */
export function useConfirmedDelete(
  onDeleted: (id?: number) => void,
  { yesOrNo, staysOpen, onFailed = showToast.error }: DeleteManner = {},
): {
  ask: (deletion: ConfirmedDelete) => void;
  dialogs: ReactNode;
} {
  const { t } = useTranslation();
  const { runFor, busy } = useAction();
  const passcode = useTxnPasscode();
  const [asked, setAsked] = useState<ConfirmedDelete | null>(null);
  const shown = useLast(asked);

  const ask = useCallback(
    (deletion: ConfirmedDelete) => {
      const { consequence, message, failed } = deletion;
      if (!consequence) return setAsked(deletion);
      void runFor(deletion, failed, async () => {
        setAsked({ ...deletion, message: `${message} ${await consequence()}`.trim() });
      });
    },
    [runFor],
  );

  const remove = () => {
    if (!asked) return;
    const { send, done, failed, failureOf = (answer) => ipcFailure(answer, failed) } = asked;
    if (!staysOpen) setAsked(null);
    void runFor(asked, failed, async () => {
      try {
        const answer = await passcode.withPasscode(send);
        const failure = answer !== null && failureOf(answer);
        if (failure) return onFailed(failure);
        if (staysOpen) setAsked(null);
        if (answer === null) return;
        if (done) showToast.success(done);
        onDeleted(asked.id);
      } catch (error) {
        onFailed(ipcErrorMessage(error, failed));
      }
    });
  };

  const dialogs = (
    <>
      <ConfirmDialog
        open={asked !== null}
        severity="error"
        title={shown?.title}
        message={shown?.message}
        confirmLabel={t(yesOrNo ? 'actions.yes' : 'actions.delete')}
        cancelLabel={yesOrNo ? t('actions.no') : undefined}
        busy={staysOpen && busy}
        onConfirm={remove}
        onCancel={() => setAsked(null)}
      />
      {passcode.dialog}
    </>
  );
  return { ask, dialogs };
}
