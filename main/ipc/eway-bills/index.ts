import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_EWAY_BILL_CHANNELS = area.channels;
export const registerEwayBillIpcHandlers = area.register;
