import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_GOOGLE_CHANNELS = area.channels;
export const registerGoogleIpcHandlers = area.register;
