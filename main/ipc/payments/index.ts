import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PAYMENT_CHANNELS = area.channels;
export const registerPaymentIpcHandlers = area.register;
