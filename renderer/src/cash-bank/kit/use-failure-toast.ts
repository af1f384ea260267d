import { showToast } from '@renderer/foundation/page/toasts';
import { useEffect } from 'react';

/** Tells of a failed read that has no place of its own on the screen. */
export function useFailureToast(error: string | null): void {
  useEffect(() => {
    if (error) showToast.error(error);
  }, [error]);
}
