import { showToast } from '@renderer/foundation/page/toasts';
import { useCallback, useState } from 'react';
import { ipcErrorMessage } from './failures';

/** Runs what a button does, one at a time. What it raises is told in a toast; answers whether it was done. */
export function useAction(): { busy: boolean; run: (failed: string, work: () => Promise<void>) => Promise<boolean> } {
  const [busy, setBusy] = useState(false);
  const run = useCallback(async (failed: string, work: () => Promise<void>) => {
    setBusy(true);
    try {
      await work();
      return true;
    } catch (error) {
      showToast.error(ipcErrorMessage(error, failed));
      return false;
    } finally {
      setBusy(false);
    }
  }, []);
  return { busy, run };
}
