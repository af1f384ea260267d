import { useSyncExternalStore } from 'react';

const APP_LOCK_CHANGED_EVENT = 'borvik:app-lock-changed';

let locked = false;

export const isAppLocked = (): boolean => locked;

export function setAppLocked(value: boolean): void {
  if (value === locked) return;
  locked = value;
  globalThis.window?.dispatchEvent?.(new Event(APP_LOCK_CHANGED_EVENT));
}

/** Answers the function that stops listening. */
export function onAppLockChanged(listener: () => void): () => void {
  globalThis.window?.addEventListener?.(APP_LOCK_CHANGED_EVENT, listener);
  return () => globalThis.window?.removeEventListener?.(APP_LOCK_CHANGED_EVENT, listener);
}

/** Whether the application is locked, as the core last said. Whatever watches keys, menus or clicks for the screens stops while this is true. */
export const useAppLocked = (): boolean => useSyncExternalStore(onAppLockChanged, isAppLocked);
