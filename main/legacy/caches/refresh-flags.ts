import { refreshFlags as raisedByWriters } from '@main/support/refresh-flags';

/** Which caches have to be read again: the same object that the writers of settings and taxes hold. */
export const refreshFlags = Object.assign(raisedByWriters, {
  nameCacheRefreshNeeded: false,
  itemCacheRefreshNeeded: false,
  firmCacheRefreshNeeded: false,
  itemUnitCacheRefreshNeeded: false,
  partyGroupCacheRefreshNeeded: false,
  itemCategoryCacheRefreshNeeded: false,
  customFieldsCacheRefreshNeeded: false,
  paymentCacheRefreshNeeded: false,
  loanAccountCacheRefreshNeeded: false,
  messageConfigCacheRefreshNeeded: false,
  paymentTermCacheRefreshNeeded: false,
  itemUnitMappingCacheRefreshNeeded: false,
  udfCacheRefreshNeeded: false,
});

export type RefreshFlag = keyof typeof refreshFlags;
