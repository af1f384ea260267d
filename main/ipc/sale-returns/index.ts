import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_SALE_RETURN_CHANNELS = area.channels;
export const registerSaleReturnIpcHandlers = area.register;
