import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_BACKUP_CHANNELS = area.channels;
export const registerBackupIpcHandlers = area.register;
