import { useAppLocked } from '@renderer/foundation/rights/lock-state';
import { useEffect, useEffectEvent } from 'react';

/**
 * Listens to every key press: after the controls, or before them if `early`. Does nothing while the application is
 * locked.
 */
export function useWindowKeys(onPress: (event: KeyboardEvent) => void, early = false): void {
  const locked = useAppLocked();
  const press = useEffectEvent(onPress);
  useEffect(() => {
    if (locked) return;
    // On the document, which hears a key before the window, where the desktop cancels unhandled browser keys.
    const listener = (event: KeyboardEvent) => press(event);
    document.addEventListener('keydown', listener, early);
    return () => document.removeEventListener('keydown', listener, early);
  }, [locked, early]);
}
