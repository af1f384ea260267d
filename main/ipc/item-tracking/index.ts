import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_SERIAL_NUMBER_CHANNELS = area.channels;
export const registerSerialNumberHandlers = area.register;
