import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_SYNC_CHANNELS = area.channels;
export const registerSyncIpcHandlers = area.register;
