import { defineArea } from '../area';

const area = defineArea({});

export const TXN_FORM_EXTRA_CHANNELS = area.channels;
export const registerTxnFormExtrasHandlers = area.register;
