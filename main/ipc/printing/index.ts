import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PRINTING_CHANNELS = area.channels;
export const registerPrintingIpcHandlers = area.register;
