import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_PARTY_ITEM_RATE_CHANNELS = area.channels;
export const registerPartyItemRateHandlers = area.register;
