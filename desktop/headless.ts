import type { Desktop } from './types';

/** The calls that reach the user's system, printers and dialogs, each with its default answer. */
const OUTWARD = {
  setStartAtLogin: undefined,
  relaunch: undefined,
  showError: undefined,
  chooseFile: undefined,
  chooseSavePath: undefined,
  createTray: undefined,
  notify: undefined,
  openExternal: undefined,
  openPath: undefined,
  showInFolder: undefined,
  startDetached: undefined,
  prefersDark: false,
  printers: [],
  printHtml: { printed: true },
  printRaw: undefined,
} satisfies Partial<Record<keyof Desktop, unknown>>;
type OutwardName = keyof typeof OUTWARD;

/** A call as it is sent to the parent process. */
export type OutwardCall = { id: number; name: OutwardName; args: unknown[] };
export type OutwardReply = { id: number; answer?: unknown } | { call: number };

/**
 * The desktop of a run without a screen. The process that started it stands in for the user's system: it is told each
 * call, answers it, and may call back the functions among the arguments (the click on a notification, a tray's entry).
 */
export function outwardToParent(): Pick<Desktop, OutwardName | 'notificationsSupported'> {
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
  const tell = async (name: OutwardName, args: unknown[]): Promise<unknown> => {
    if (!process.send) return OUTWARD[name];
    const id = ++lastId;
    const answered = new Promise((resolve) => waiting.set(id, resolve));
    process.send({ id, name, args: args.map(portable) } satisfies OutwardCall);
    return (await answered) ?? OUTWARD[name];
  };

  const names = Object.keys(OUTWARD) as OutwardName[];
  const outward = Object.fromEntries(names.map((name) => [name, (...args: unknown[]) => tell(name, args)]));
  return { ...(outward as unknown as Pick<Desktop, OutwardName>), notificationsSupported: () => true };
}
