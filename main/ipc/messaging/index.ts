import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_MESSAGING_CHANNELS = area.channels;
export const registerMessagingIpcHandlers = area.register;
