import type { OperationName } from '@shared/ipc/catalogue';
import type { Operation } from '@shared/ipc/operations';
import { type Handler, handleRequest } from './registry';

export type Handlers = {
  [Name in OperationName]?: (
    ...args: Parameters<Operation<Name>>
  ) => ReturnType<Operation<Name>> | Promise<Awaited<ReturnType<Operation<Name>>>>;
};

/** An area of the core: one table from the names of its operations to the functions that serve them. */
export function defineArea(handlers: Handlers) {
  const channels = Object.keys(handlers) as OperationName[];
  return {
    channels: Object.freeze(channels) as readonly OperationName[],
    register(): void {
      for (const name of channels) handleRequest(name, handlers[name] as Handler as never);
    },
  };
}
