import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_ONLINE_STORE_CHANNELS = area.channels;
export const registerOnlineStoreIpcHandlers = area.register;
