import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_ANALYTICS_CHANNELS = area.channels;
export const registerAnalyticsIpcHandlers = area.register;
