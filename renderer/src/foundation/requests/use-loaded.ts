import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { ipcErrorMessage, Refused } from './failures';

/** What the loaded value belongs to, such as the id of a record. */
type Key = string | number | null | undefined;

export interface Loaded<Value> {
  value: Value | undefined;
  loading: boolean;
  error: string | null;
  /** Loads again and returns the new value. */
  reload: () => Promise<Value | undefined>;
}

/**
 * Loads data when the screen opens, when `of` changes and on `reload`. Only the newest request counts. After an error
 * the previous value stays, unless the core refused the request or `of` has changed.
 */
export function useLoaded<Value>(load: () => Promise<Value>, fallback: string, of?: Key): Loaded<Value> {
  const [{ of: _of, ...state }, setState] = useState<Omit<Loaded<Value>, 'reload'> & { of?: Key }>({
    value: undefined,
    loading: true,
    error: null,
  });
  const present = useRef({ load, fallback, of });
  useLayoutEffect(() => {
    present.current = { load, fallback, of };
  });
  const newest = useRef(0);

  const reload = useCallback(async () => {
    const turn = ++newest.current;
    const { load, fallback, of } = present.current;
    setState((shown) => (shown.loading && !shown.error ? shown : { ...shown, loading: true, error: null }));
    try {
      const value = await load();
      if (turn === newest.current) setState({ value, of, loading: false, error: null });
      return value;
    } catch (error) {
      if (turn !== newest.current) return undefined;
      setState((shown) => {
        const stays = shown.of === of && !(error instanceof Refused);
        return { value: stays ? shown.value : undefined, of, loading: false, error: ipcErrorMessage(error, fallback) };
      });
      return undefined;
    }
  }, []);

  // Starts before the screen is painted, so that the core works in the meantime.
  // biome-ignore lint/correctness/useExhaustiveDependencies: its change is what asks anew
  useLayoutEffect(() => void reload(), [reload, of]);
  return { ...state, reload };
}

const NONE: readonly never[] = [];

/** The same for a list, which is empty until it is there. */
export function useRows<Row>(load: () => Promise<readonly Row[]>, fallback: string, of?: Key) {
  const { value: rows = NONE, ...loaded } = useLoaded(load, fallback, of);
  return { rows, ...loaded };
}
