import { AsyncLocalStorage } from 'node:async_hooks';

const origins = new AsyncLocalStorage<number>();

/** The number of the window whose request is being served, also after its waits; none for work of the core's own. */
export const requestOrigin = (): number | undefined => origins.getStore();

export const runWithOrigin = <Result>(windowId: number, work: () => Result): Result => origins.run(windowId, work);
