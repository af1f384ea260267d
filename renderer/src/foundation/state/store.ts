import { useSyncExternalStore } from 'react';

/** One value outside the view tree that views can watch. */
export function createStore<Value>(initial: Value) {
  let value = initial;
  const watchers = new Set<() => void>();
  const watch = (changed: () => void) => {
    watchers.add(changed);
    return () => {
      watchers.delete(changed);
    };
  };
  const get = () => value;
  return {
    get,
    watch,
    set(next: Value) {
      value = next;
      for (const changed of watchers) changed();
    },
    use: () => useSyncExternalStore(watch, get),
  };
}
