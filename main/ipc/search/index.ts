import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_SEARCH_CHANNELS = area.channels;
export const registerSearchIpcHandlers = area.register;
