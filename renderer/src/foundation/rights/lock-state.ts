import { createStore } from '@renderer/foundation/state/store';

const locked = createStore(false);

export const isAppLocked = locked.get;

/** Answers the function that stops listening. */
export const onAppLockChanged = locked.watch;

/** Whether the application is locked, as the core last said. Whatever watches keys, menus or clicks for the screens stops while this is true. */
export const useAppLocked = locked.use;

export function setAppLocked(value: boolean): void {
  if (value === isAppLocked()) return;
  locked.set(value);
  globalThis.window?.dispatchEvent?.(new Event('borvik:app-lock-changed'));
}
