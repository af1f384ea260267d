import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PARTY_CHANNELS = area.channels;
export const registerPartiesIpc = area.register;
