import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_URP_CHANNELS = area.channels;
export const registerUrpIpcHandlers = area.register;
