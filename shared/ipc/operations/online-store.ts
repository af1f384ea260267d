/*
 * Types the online store requests; an item sync answers the not-configured reply with a count, and
 * sharing answers a url.
 */
import type { NotConfiguredReply } from '../answers';

export interface OnlineStoreOperations {
  ONLINE_STORE_GET_STATUS(): {
    isEnabled: boolean;
    storeName: string;
    storeUrl: string;
    minOrderAmount: number;
    deliveryCharge: number;
  };
  ONLINE_STORE_SYNC_ITEMS(itemIds: number[]): NotConfiguredReply & { syncedCount: number };
  ONLINE_STORE_SHARE_LINK(storeUrl: string): { url: string };
}
