import { showToast } from '@renderer/foundation/page/toasts';
import { useCallback, useRef, useState } from 'react';
import { ipcErrorMessage } from './failures';

/**
 * Runs what a button does; a press while it runs is ignored. What it raises is shown in a toast, or handed to
 * `onFailure`. Answers whether it was done.
 */
export function useAction(onFailure: (message: string) => void = showToast.error): {
  busy: boolean;
  run: (failed: string, work: () => Promise<void>) => Promise<boolean>;
} {
  const [busy, setBusy] = useState(false);
  // The second press may come before the button is drawn as busy.
  const running = useRef(false);
  const run = useCallback(
    async (failed: string, work: () => Promise<void>) => {
      if (running.current) return false;
      running.current = true;
      setBusy(true);
      try {
        await work();
        return true;
      } catch (error) {
        onFailure(ipcErrorMessage(error, failed));
        return false;
      } finally {
        running.current = false;
        setBusy(false);
      }
    },
    [onFailure],
  );
  return { busy, run };
}
