import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PREFIX_CHANNELS = area.channels;
export const registerPrefixHandlers = area.register;
