import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_CASH_BANK_CHANNELS = area.channels;
export const registerCashBankIpcHandlers = area.register;
