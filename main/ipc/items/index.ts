import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_ITEM_CHANNELS = area.channels;
export const registerItemsIpcHandlers = area.register;
