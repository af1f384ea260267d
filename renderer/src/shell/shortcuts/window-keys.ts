import { useEffect, useEffectEvent } from 'react';
import { useAppLocked } from '../lock/lock-state';

/**
 * Watches every key press of the window, after the controls have had it or, as an early watcher, before.
 * Nothing is watched while the application is locked.
 */
export function useWindowKeys(onPress: (event: KeyboardEvent) => void, early = false): void {
  const locked = useAppLocked();
  const press = useEffectEvent(onPress);
  useEffect(() => {
    if (locked) return;
    // On the document, because at the window the desktop cancels the browser's own keys that the page left alone.
    const listener = (event: KeyboardEvent) => press(event);
    document.addEventListener('keydown', listener, early);
    return () => document.removeEventListener('keydown', listener, early);
  }, [locked, early]);
}
