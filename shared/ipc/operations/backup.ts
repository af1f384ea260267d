import type { DataReply } from '../answers';
import type { ListedCompany } from './companies';

/** The answers to a closed file dialog, by which the screens tell it from a failure. */
export const BACKUP_CANCELED = 'Backup canceled';
export const RESTORE_CANCELED = 'Restore canceled';

/** The endings of the files that a company can be imported from. */
export const DATABASE_FILE_TYPES = ['vkb', 'vkf', 'sqlite', 'db', 'zip'];

export interface BackupResult {
  success: boolean;
  message: string;
  /** A backup of other books has become this company, beside the open one. */
  company?: ListedCompany;
}

export interface RestoreStep {
  step: string;
  ok: boolean;
  detail?: string;
}

export interface RestoreReport extends BackupResult {
  steps: RestoreStep[];
  /** It was refused because the open company's books are none of the backup's. */
  holdsOtherBooks?: true;
}

/** A backup that the program made by itself. */
export interface BackupFile {
  /** A safety copy holds what a restore replaced. */
  kind: 'automatic' | 'safety';
  path: string;
  fileName: string;
  sizeBytes: number;
  createdAt: string;
  /** Other companies that it may belong to, where that is not certain. */
  mayBeOf?: string;
}

/** All times are ISO texts in UTC. */
export interface BackupStatus {
  lastBackupAt: string | null;
  lastBackupKind: 'manual' | 'auto' | null;
  autoBackup: { enabled: boolean; periodDays: number; lastAt: string | null };
  /** While the last automatic backup is one that failed. */
  autoFailure: { at: string; message: string } | null;
  /** Newest first. */
  backups: BackupFile[];
}

export interface DatabaseInfo {
  databasePath: string;
  databaseType: string;
  fileSize: string;
  version: string;
  dbVersion: number | 'Unknown';
}

export interface BackupOperations {
  BACKUP_CREATE(): BackupResult;
  CREATE_DUMP_DB_FILE(): { success: true; path: string } | { success: false; message: string };
  /** Without a path the core asks for the file. */
  BACKUP_RESTORE(path?: string): RestoreReport | BackupResult;
  BACKUP_STATUS_GET(): DataReply<BackupStatus>;
  DATABASE_IMPORT_FILE(path?: string): RestoreReport | BackupResult;
  DATABASE_GET_INFO(): DatabaseInfo;
  DATABASE_SHOW_IN_FOLDER(): { ok: true } | { ok: false; error: 'FILE_NOT_FOUND' };
}
