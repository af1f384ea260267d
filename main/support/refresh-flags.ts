/**
 * Which caches of the previous generation's interface have to be read again. They stand here, below `legacy/`, because
 * the writers of settings and taxes raise theirs.
 */
export const refreshFlags = {
  nameCacheRefreshNeeded: false,
  itemCacheRefreshNeeded: false,
  firmCacheRefreshNeeded: false,
  itemUnitCacheRefreshNeeded: false,
  partyGroupCacheRefreshNeeded: false,
  itemCategoryCacheRefreshNeeded: false,
  settingCacheRefreshNeeded: false,
  taxCodeCacheRefreshNeeded: false,
  customFieldsCacheRefreshNeeded: false,
  paymentCacheRefreshNeeded: false,
  loanAccountCacheRefreshNeeded: false,
  messageConfigCacheRefreshNeeded: false,
  paymentTermCacheRefreshNeeded: false,
  itemUnitMappingCacheRefreshNeeded: false,
  udfCacheRefreshNeeded: false,
};

export type RefreshFlag = keyof typeof refreshFlags;
