import { useUrpSession } from '@renderer/foundation/rights/session';
import { createStore } from '@renderer/foundation/state/store';
import { useLayoutEffect, useSyncExternalStore } from 'react';

interface SharedListState<Value> {
  value: Value;
  /** It could not be read, and nothing older stands in. */
  failed: boolean;
}

/**
 * A list that all open forms share. The first form to open gets it as last seen and has it read again behind that;
 * forms that open beside it ask nothing.
 */
export function sharedList<Value>(load: () => Promise<Value>, empty: Value, failure: string) {
  const store = createStore<SharedListState<Value>>({ value: empty, failed: false });
  // Apart from the value, so that a read does not draw every form twice.
  const isReading = createStore(false);
  let forms = 0;
  let reading: Promise<Value> | undefined;
  let readFor: number | undefined;

  function reload(): Promise<Value> {
    const request: Promise<Value> = load()
      .then(
        (value) => ({ value, failed: false }),
        (error) => {
          console.error(failure, error);
          const { value } = store.get();
          return { value, failed: value === empty };
        },
      )
      .then((state) => {
        if (reading !== request) return reading ?? store.get().value;
        reading = undefined;
        store.set(state);
        isReading.set(false);
        return state.value;
      });
    reading = request;
    isReading.set(true);
    return request;
  }

  function open(userId: number | undefined) {
    // What one user was allowed to see is not shown to the next.
    if (userId !== readFor) store.set({ value: empty, failed: false });
    const isStale = forms === 0 || userId !== readFor || store.get().failed;
    if (isStale && !reading) void reload();
    readFor = userId;
    forms++;
    return () => void forms--;
  }

  return {
    open,
    get: store.get,
    watch: store.watch,
    useIsReading: isReading.use,
    /** A failed read answers what was there before. */
    reload,
    /** The value once no read is under way. */
    settled: async (): Promise<Value> => reading ?? store.get().value,
    update: (change: (value: Value) => Value) => store.set({ ...store.get(), value: change(store.get().value) }),
    refresh: () => void (forms > 0 && reload()),
  };
}

type SharedList<Value> = ReturnType<typeof sharedList<Value>>;

/** The list for a form, for as long as the form is open. */
export function useSharedList<Value>(list: SharedList<Value>): SharedListState<Value> {
  const userId = useUrpSession().user?.userId;
  useLayoutEffect(() => list.open(userId), [list, userId]);
  return useSyncExternalStore(list.watch, list.get);
}
