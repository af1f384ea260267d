import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_COMPANY_CHANNELS = area.channels;
export const registerCompanyIpcHandlers = area.register;
