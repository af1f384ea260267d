import { type LeaveGuard, setLeaveGuard } from '@renderer/foundation/page/leave-guards';
import { type ReactNode, use, useLayoutEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ConfirmDialog, type ConfirmDialogProps, DialogCloseGuard } from './dialogs';
import { FormTabContext } from './form-exit';

interface UnsavedChanges {
  /** For the form's own ways out, such as Cancel: goes on at once while nothing was changed. */
  confirmNavigation: LeaveGuard;
  /** To be drawn among the form's dialogs. */
  question: ReactNode;
}

type Wording = Pick<ConfirmDialogProps, 'title' | 'message' | 'confirmLabel' | 'cancelLabel'>;

/** Asks before a changed form is left, be it by a key, by the navigation or by closing the dialog that it stands in. */
export function useUnsavedChanges(isChanged: boolean, wording?: Wording): UnsavedChanges {
  const { t } = useTranslation('forms');
  const [goOn, setGoOn] = useState<() => void>();
  const showPrompt = goOn !== undefined;
  const closeGuard = use(DialogCloseGuard);
  const tab = use(FormTabContext);
  const ask: LeaveGuard = (goOn) => setGoOn(() => goOn);

  // biome-ignore lint/correctness/useExhaustiveDependencies: asking is the same at any time
  useLayoutEffect(() => {
    if (!isChanged) return;
    const remove = setLeaveGuard(ask);
    closeGuard.current.ask = ask;
    const release = tab?.holdWork();
    return () => {
      remove();
      release?.();
      closeGuard.current.ask = undefined;
    };
  }, [isChanged, closeGuard, tab]);

  return {
    confirmNavigation: isChanged ? ask : (goOn) => goOn(),
    question: (
      <ConfirmDialog
        open={showPrompt}
        title={t('dialogs.discardTitle')}
        message={t('dialogs.discardMessage')}
        confirmLabel={t('dialogs.discardConfirm')}
        cancelLabel={t('dialogs.keepEditing')}
        {...wording}
        discards
        onConfirm={() => {
          setGoOn(undefined);
          goOn?.();
        }}
        onCancel={() => setGoOn(undefined)}
      />
    ),
  };
}
