import { createStore } from '@renderer/foundation/state/store';

const locked = createStore(false);

/** Whether the application is locked, as the core last said. Whatever watches keys, menus or clicks for the screens stops while this is true. */
export const useAppLocked = locked.use;

export function setAppLocked(value: boolean): void {
  if (value !== locked.get()) locked.set(value);
}
