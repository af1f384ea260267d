import { useLayoutEffect, useRef, useState } from 'react';

type Handler = (...details: unknown[]) => unknown;

/** What only answers the grid, unlike a function that says how its cells look. */
const isHandler = (name: string, option: unknown): option is Handler =>
  typeof option === 'function' && (/^on[A-Z]/.test(name) || name === 'getRowId');

/**
 * The same handlers at every drawing, which call the newest ones of the screen. The grid draws all of its cells anew for
 * every new option, and screens write their handlers inline.
 */
export function useSteadyHandlers<Options extends object>(options: Options): Options {
  const newest = useRef(options as Record<string, unknown>);
  useLayoutEffect(() => {
    newest.current = options as Record<string, unknown>;
  });
  const [steady] = useState<Record<string, Handler>>({});
  const entries = Object.entries(options).map(([name, option]) => {
    if (!isHandler(name, option)) return [name, option];
    steady[name] ??= (...details) => (newest.current[name] as Handler | undefined)?.(...details);
    return [name, steady[name]];
  });
  return Object.fromEntries(entries);
}
