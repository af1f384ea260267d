import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { setLeaveGuard } from '@renderer/foundation/page/leave-guards';
import { showAfterReload } from '@renderer/foundation/page/toasts';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLayoutEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';

const RELOAD_DELAY_MS = 1200;

/** How a backup or a restore has ended. */
export interface Outcome {
  ok: boolean;
  text: string;
  /** The company was replaced, and the window is about to reload. */
  replaced?: boolean;
}

/** A refusal of the guard has a message too. */
export const hasSucceeded = (reply: object): boolean => 'success' in reply && reply.success === true;

/** Whatever the window holds belongs to the old company, so it starts afresh, wherever the user has gone by then. */
function reloadAtStartSoon(): void {
  setTimeout(() => {
    location.hash = '#/';
    borvik.app.reload();
  }, RELOAD_DELAY_MS);
}

/** Runs one backup or restore at a time and keeps its outcome. The work answers nothing when the user gave up. */
export function useOutcome() {
  const [outcome, setOutcome] = useState<Outcome>();
  const action = useAction();
  const run = (failed: string, work: () => Promise<Outcome | undefined>) =>
    action.run(failed, async () => {
      setOutcome(undefined);
      const ended = await work().catch((error): Outcome => ({ ok: false, text: ipcErrorMessage(error, failed) }));
      setOutcome(ended);
      if (!ended?.replaced) return;
      showAfterReload(ended.text);
      reloadAtStartSoon();
    });
  return { busy: action.busy, outcome, setOutcome, run };
}

/** Keeps the screen from being left, reloaded or closed, so that the user learns what became of the company. */
export function useHoldWindow(isHeld: boolean): void {
  useLayoutEffect(() => (isHeld ? setLeaveGuard(() => {}) : undefined), [isHeld]);
}

interface OutcomeAlertProps {
  outcome: Outcome | undefined;
  onClose?: () => void;
  /** The button that reloads at once after the company was replaced. */
  reloadLabel?: string;
}

export function OutcomeAlert({ outcome, onClose, reloadLabel }: OutcomeAlertProps) {
  const { t } = useTranslation('utilities', { keyPrefix: 'restore' });
  if (!outcome) return null;
  return (
    <Alert severity={outcome.ok ? 'success' : 'error'} onClose={onClose} sx={{ overflowWrap: 'anywhere' }}>
      {outcome.text} {outcome.replaced && t('reloading')}
      {outcome.replaced && reloadLabel && (
        <Button color="inherit" size="small" sx={{ marginInlineStart: 2, my: -1 }} onClick={() => borvik.app.reload()}>
          {reloadLabel}
        </Button>
      )}
    </Alert>
  );
}
