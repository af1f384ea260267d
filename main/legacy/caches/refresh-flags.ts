/** Which caches have to be read again. */
export const refreshFlags = {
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
  settingCacheRefreshNeeded: false,
  taxCodeCacheRefreshNeeded: false,
};

export type RefreshFlag = keyof typeof refreshFlags;
