import { useLayoutEffect, useRef, useState } from 'react';

type Handler = (...details: unknown[]) => unknown;

/** Event handlers only; functions that decide how cells look must still redraw the grid. */
const isHandler = (name: string, option: unknown): option is Handler =>
  typeof option === 'function' && (/^on[A-Z]/.test(name) || name === 'getRowId');

/**
 * Replaces the handlers by stable ones that call the newest. Screens write handlers inline, and the grid redraws all
 * its cells whenever an option changes.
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
