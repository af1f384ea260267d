import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_APP_LOCK_CHANNELS = area.channels;
export const registerAppLockIpcHandlers = area.register;
