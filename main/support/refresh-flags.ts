/** Raised for the caches of `legacy/`, which adds flags of its own: that these have to be read again. */
export const refreshFlags = { settingCacheRefreshNeeded: false, taxCodeCacheRefreshNeeded: false };
