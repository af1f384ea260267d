import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PURCHASE_RETURN_CHANNELS = area.channels;
export const registerPurchaseReturnIpcHandlers = area.register;
