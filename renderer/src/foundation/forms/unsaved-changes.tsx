import { type LeaveGuard, setLeaveGuard } from '@renderer/foundation/page/leave-guards';
import { createStore } from '@renderer/foundation/state/store';
import { useLast } from '@renderer/foundation/state/use-last';
import { use, useId, useLayoutEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { ConfirmDialog, type ConfirmDialogProps, DialogCloseGuard } from './dialogs';
import { FormTabContext } from './form-exit';

type Wording = Pick<ConfirmDialogProps, 'title' | 'message' | 'confirmLabel' | 'cancelLabel'>;

/** What is asked now: by which form, and what follows a yes. */
const question = createStore<{ form: string; goOn: () => void; wording?: Wording } | undefined>(undefined);

/**
 * Asks before a changed form is left, be it by a key, by the navigation or by closing the dialog that it stands in. The
 * form's own ways out, such as Cancel, take the answer: it goes on at once while nothing was changed.
 */
export function useUnsavedChanges(isChanged: boolean, wording?: Wording): LeaveGuard {
  const form = useId();
  const closeGuard = use(DialogCloseGuard);
  const tab = use(FormTabContext);
  const ask: LeaveGuard = (goOn) => question.set({ form, goOn, wording });

  // biome-ignore lint/correctness/useExhaustiveDependencies: asking is the same at any time
  useLayoutEffect(() => {
    if (!isChanged || closeGuard === null) return;
    // A dialog goes with the form beneath it, which is more to lose.
    const remove = setLeaveGuard(ask, closeGuard ? -1 : 0);
    if (closeGuard) closeGuard.current.ask = ask;
    const release = tab?.holdWork();
    return () => {
      remove();
      release?.();
      if (closeGuard) closeGuard.current.ask = undefined;
      if (question.get()?.form === form) question.set(undefined);
    };
  }, [isChanged, closeGuard, tab]);

  return isChanged ? ask : (goOn) => goOn();
}

/** The question of whichever form is left; mounted once, beside the application. */
export function UnsavedChangesQuestion() {
  const { t } = useTranslation('forms');
  const asked = question.use();
  const shown = useLast(asked);
  const close = () => question.set(undefined);
  return (
    <ConfirmDialog
      open={asked !== undefined}
      title={t('dialogs.discardTitle')}
      message={t('dialogs.discardMessage')}
      confirmLabel={t('dialogs.discardConfirm')}
      cancelLabel={t('dialogs.keepEditing')}
      {...shown?.wording}
      discards
      onConfirm={() => {
        close();
        asked?.goOn();
      }}
      onCancel={close}
    />
  );
}
