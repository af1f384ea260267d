import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcFailure } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLast } from '@renderer/foundation/state/use-last';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { ProtectedCall } from './passcode';
import { useTxnPasscode } from './passcode-prompt';

/** A delete that the transaction passcode may protect. */
export interface ConfirmedDelete {
  title: string;
  message: string;
  send: ProtectedCall<unknown>;
  /** Why the answer is a failure, for requests that `ipcFailure` cannot read. */
  failureOf?: (answer: unknown) => string | null;
  done: string;
  failed: string;
}

/** Asks the question, then for the passcode if the core wants it, and tells the outcome. */
export function useConfirmedDelete(onDeleted: () => void): {
  ask: (deletion: ConfirmedDelete) => void;
  dialogs: ReactNode;
} {
  const { t } = useTranslation();
  const { run } = useAction();
  const passcode = useTxnPasscode();
  const [asked, ask] = useState<ConfirmedDelete | null>(null);
  const shown = useLast(asked);

  const remove = () => {
    if (!asked) return;
    const { send, done, failed, failureOf = (answer) => ipcFailure(answer, failed) } = asked;
    ask(null);
    void run(failed, async () => {
      const answer = await passcode.withPasscode(send);
      if (answer === null) return;
      const failure = failureOf(answer);
      if (failure) return showToast.error(failure);
      showToast.success(done);
      onDeleted();
    });
  };

  const dialogs = (
    <>
      <ConfirmDialog
        open={asked !== null}
        severity="error"
        title={shown?.title}
        message={shown?.message}
        confirmLabel={t('actions.delete')}
        onConfirm={remove}
        onCancel={() => ask(null)}
      />
      {passcode.dialog}
    </>
  );
  return { ask, dialogs };
}
