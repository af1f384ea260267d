import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_CHEQUE_CHANNELS = area.channels;
export const registerChequeIpcHandlers = area.register;
