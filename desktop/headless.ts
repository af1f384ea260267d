import type { Desktop } from './types';

/** What would reach beyond the window: the user's system, printers and dialogs. */
const OUTWARD = [
  'setStartAtLogin',
  'relaunch',
  'showError',
  'chooseFile',
  'chooseSavePath',
  'createTray',
  'notify',
  'openExternal',
  'openPath',
  'showInFolder',
  'startDetached',
  'prefersDark',
  'printers',
  'printHtml',
  'printRaw',
] as const satisfies (keyof Desktop)[];

/** What the process that started the program is told, and what it answers or lets happen. */
export type OutwardCall = { id: number; name: (typeof OUTWARD)[number]; args: unknown[] };
export type OutwardReply = { id: number; answer?: unknown } | { call: number };

/**
 * The desktop of a run without a screen. The process that started it stands in for the user's system: it is told each
 * call, answers it, and may call back the functions among the arguments (the click on a notification, a tray's entry).
 */
export function outwardToParent(): Pick<Desktop, (typeof OUTWARD)[number]> {
  const waiting = new Map<number, (answer: unknown) => void>();
  const functions: (() => void)[] = [];
  let lastId = 0;

  process.on('message', (reply: OutwardReply) => {
    if ('call' in reply) return functions[reply.call]?.();
    waiting.get(reply.id)?.(reply.answer);
    waiting.delete(reply.id);
  });

  const portable = (value: unknown): unknown => {
    if (typeof value === 'function') return { call: functions.push(value as () => void) - 1 };
    if (Array.isArray(value)) return value.map(portable);
    if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
    return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, portable(part)]));
  };
  const tell =
    (name: OutwardCall['name']) =>
    (...args: unknown[]) =>
      new Promise((resolve) => {
        if (!process.send) return resolve(undefined);
        const id = ++lastId;
        waiting.set(id, resolve);
        process.send({ id, name, args: args.map(portable) } satisfies OutwardCall);
      });
  return Object.fromEntries(OUTWARD.map((name) => [name, tell(name)])) as never;
}
