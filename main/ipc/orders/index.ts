import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_ORDERS_CHANNELS = area.channels;
export const registerOrdersEstimatesIpcHandlers = area.register;
