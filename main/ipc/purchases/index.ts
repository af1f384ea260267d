import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PURCHASE_CHANNELS = area.channels;
export const registerPurchaseIpcHandlers = area.register;
