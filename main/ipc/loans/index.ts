import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_LOAN_CHANNELS = area.channels;
export const registerLoanIpcHandlers = area.register;
