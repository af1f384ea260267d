import { type RefreshFlag, refreshFlags } from './refresh-flags';

const FLAGS = Object.keys(refreshFlags) as RefreshFlag[];

class Tracker {
  /** All but that of the payment terms. */
  refreshForAllCache(isNeeded: boolean): void {
    for (const flag of FLAGS) if (flag !== 'paymentTermCacheRefreshNeeded') refreshFlags[flag] = isNeeded;
  }
}

for (const flag of FLAGS) {
  Object.defineProperty(Tracker.prototype, flag, {
    get: () => refreshFlags[flag],
    set(isNeeded: boolean) {
      refreshFlags[flag] = isNeeded;
    },
  });
}

/** Every tracker reads and writes the same flags. */
export const RefreshCacheTracker = Tracker as new () => Tracker & typeof refreshFlags;
