import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_EXPENSES_CHANNELS = area.channels;
export const registerExpensesIpcHandlers = area.register;
