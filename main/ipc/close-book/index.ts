import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_CLOSE_BOOK_CHANNELS = area.channels;
export const registerCloseBookIpcHandlers = area.register;
