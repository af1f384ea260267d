import { decode, encode } from '@shared/ipc/codec';
import type { MessageToCore, MessageToWindow, Notices, WindowMessages } from '@shared/ipc/messages';

/** The desktop's connection to the core. Only this script receives it; the page never sees it. */
declare const desktopChannel: {
  send(message: string): void;
  onMessage(listener: (message: string) => void): void;
};

type Listener = (...args: unknown[]) => void;
type Waiting = { name: string; resolve(value: unknown): void; reject(error: Error): void };

const waiting = new Map<number, Waiting>();
const listeners = new Map<string, Set<Listener>>();
/** Request ids start at a random number, so that late answers to the previous page load match no request. */
let lastId = Math.floor(Math.random() * 2 ** 52);

const send = (message: MessageToCore): void => desktopChannel.send(encode(message));

export function request(name: string, ...args: unknown[]): Promise<unknown> {
  return new Promise((resolve, reject) => {
    const id = ++lastId;
    send({ id, name, args });
    waiting.set(id, { name, resolve, reject });
  });
}

/** Answers a function that tells whether something asked from now on still waits for its answer. */
export function watchAnswers(): () => boolean {
  const last = lastId;
  return () => [...waiting.keys()].some((id) => id > last);
}

export function tell<Name extends keyof WindowMessages>(name: Name, ...args: WindowMessages[Name]): void {
  send({ name, args });
}

export function subscribe<Name extends keyof Notices>(
  name: Name,
  listener: (...args: Notices[Name]) => void,
): () => void {
  // Wrapped, so that subscribing the same function twice gives two separate subscriptions.
  const subscription: Listener = (...args) => listener(...(args as Notices[Name]));
  const subscriptions = listeners.get(name);
  if (subscriptions) subscriptions.add(subscription);
  else listeners.set(name, new Set([subscription]));

  return () => void listeners.get(name)?.delete(subscription);
}

function answer({ id, ...outcome }: Extract<MessageToWindow, { id: number }>): void {
  const request = waiting.get(id);
  if (!request) return;
  waiting.delete(id);
  if ('error' in outcome) request.reject(new Error(`Error invoking remote method '${request.name}': ${outcome.error}`));
  else request.resolve(outcome.value);
}

function notify(name: string, args: unknown[]): void {
  for (const subscription of [...(listeners.get(name) ?? [])]) {
    // A listener that throws must not stop the others from getting the notice.
    try {
      subscription(...args);
    } catch (error) {
      reportError(error);
    }
  }
}

desktopChannel.onMessage((text) => {
  const message = decode(text) as MessageToWindow;
  if ('id' in message) answer(message);
  else notify(message.name, message.args);
});
