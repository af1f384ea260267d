import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_SETTINGS_CHANNELS = area.channels;
export const registerSettingsIpcHandlers = area.register;
