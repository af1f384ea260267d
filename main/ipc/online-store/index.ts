import { generateWhatsAppShareUrl } from '@shared/messaging-links';
import { defineArea } from '../area';
import { notConfigured } from '../not-configured';

const area = defineArea({
  ONLINE_STORE_GET_STATUS: () => ({
    isEnabled: false,
    storeName: '',
    storeUrl: '',
    minOrderAmount: 0,
    deliveryCharge: 0,
  }),
  ONLINE_STORE_SYNC_ITEMS: () => ({
    syncedCount: 0,
    ...notConfigured(
      'Online store integration is not configured. Set up your online store in Settings before syncing items.',
    ),
  }),
  ONLINE_STORE_SHARE_LINK: (storeUrl) => ({
    url: generateWhatsAppShareUrl('', `Check out our online catalog and order items directly: ${storeUrl}`),
  }),
});

export const IMPLEMENTED_ONLINE_STORE_CHANNELS = area.channels;
export const registerOnlineStoreIpcHandlers = area.register;
