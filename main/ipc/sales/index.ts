import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_SALE_CHANNELS = area.channels;
export const registerSalesIpcHandlers = area.register;
