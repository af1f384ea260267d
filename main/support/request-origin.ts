import { AsyncLocalStorage } from 'node:async_hooks';
import type { DesktopWindow } from '@desktop/types';
import { getDesktop } from '@main/desktop';

const origins = new AsyncLocalStorage<number>();

/** The id of the window whose request is being served, also across awaits; undefined for the core's own work. */
export const requestOrigin = (): number | undefined => origins.getStore();

export const callingWindow = (): DesktopWindow | undefined =>
  getDesktop()
    .windows()
    .find(({ id }) => id === requestOrigin());

export const runWithOrigin = <Result>(windowId: number, work: () => Result): Result => origins.run(windowId, work);
