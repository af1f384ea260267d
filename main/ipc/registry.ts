import { runWithOrigin } from '@main/support/request-origin';
import { noteRunningRequest } from '@main/support/running-requests';
import type { OperationName } from '@shared/ipc/catalogue';
import type { Operation } from '@shared/ipc/operations';

export type Handler = (...args: never[]) => unknown;

/** Looks at a request before its handler runs; whatever it answers goes back in place of the handler's answer. */
export type Guard = (name: string, args: readonly unknown[]) => object | undefined;

const handlers = new Map<string, Handler>();
let guard: Guard | undefined;

/** Sets the guard that every request must pass. Later calls are ignored. */
export function installGuard(check: Guard): void {
  guard ??= check;
}

export function handleRequest<Name extends OperationName>(
  name: Name,
  handler: (
    ...args: Parameters<Operation<Name>>
  ) => ReturnType<Operation<Name>> | Promise<Awaited<ReturnType<Operation<Name>>>>,
): void {
  if (handlers.has(name)) throw new Error(`Two handlers for ${name}`);
  handlers.set(name, handler as Handler);
}

export function removeHandler(name: OperationName): void {
  handlers.delete(name);
}

export const handledOperations = (): string[] => [...handlers.keys()];

/** Serves one request of a window. What a handler raises reaches the caller. */
export async function answerRequest(name: string, args: readonly unknown[], windowId: number): Promise<unknown> {
  const handler = handlers.get(name);
  if (!handler) throw new Error(`No handler registered for '${name}'`);
  const answer = runWithOrigin(windowId, () => guard?.(name, args) ?? handler(...(args as never[])));
  if (answer instanceof Promise) noteRunningRequest(answer);
  return answer;
}
