import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_VERIFY_DATA_CHANNELS = area.channels;
export const registerVerifyDataIpcHandlers = area.register;
