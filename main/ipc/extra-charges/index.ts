import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_EXTRA_CHARGES_CHANNELS = area.channels;
export const registerExtraChargesHandlers = area.register;
