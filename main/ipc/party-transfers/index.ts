import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PARTY_TO_PARTY_CHANNELS = area.channels;
export const registerPartyToPartyIpcHandlers = area.register;
