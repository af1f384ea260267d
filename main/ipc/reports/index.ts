import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_REPORT_CHANNELS = area.channels;
export const registerReportsIpcHandlers = area.register;
