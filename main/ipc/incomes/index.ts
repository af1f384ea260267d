import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_INCOMES_CHANNELS = area.channels;
export const registerIncomesIpcHandlers = area.register;
