import { getRequiredDataSource } from '@main/db/data-source';
import { readBackupStatus } from '@main/services/backup-status';
import { defineArea } from '../area';
import { dataReply } from '../result';
import { importDatabase, restoreBackup } from './bring-in';
import { createBackup, createDump } from './copy-out';
import { getDatabaseInfo, showDatabaseInFolder } from './database-info';

const area = defineArea({
  BACKUP_CREATE: createBackup,
  CREATE_DUMP_DB_FILE: createDump,
  BACKUP_RESTORE: restoreBackup,
  BACKUP_STATUS_GET: () => dataReply(() => readBackupStatus(getRequiredDataSource())),
  DATABASE_IMPORT_FILE: importDatabase,
  DATABASE_GET_INFO: getDatabaseInfo,
  DATABASE_SHOW_IN_FOLDER: showDatabaseInFolder,
});

export const IMPLEMENTED_BACKUP_CHANNELS = area.channels;
export const registerBackupIpcHandlers = area.register;
