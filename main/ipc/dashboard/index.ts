import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_DASHBOARD_CHANNELS = area.channels;
export const registerDashboardIpcHandlers = area.register;
