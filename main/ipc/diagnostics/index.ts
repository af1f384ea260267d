import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_DIAGNOSTICS_CHANNELS = area.channels;
export const registerDiagnosticsIpcHandlers = area.register;
