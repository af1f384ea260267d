import { existsSync, readdirSync, statSync, unlinkSync } from 'node:fs';
import { join, parse } from 'node:path';
import { userDataDir } from '@main/app-folders';
import { logger } from '@main/logger';
import { sanitizeFileName } from '@main/support/safe-file-names';
import { calendarDateTime } from '@shared/format/stored-days';
import type { AutoBackupFile } from '@shared/ipc/operations/backup';
import { getDatabasePath } from './open-company';

const AUTO_BACKUP_KEEP = 7;
const AUTO_NAME = /^auto-backup-(\d{4})(\d\d)(\d\d)-(\d\d)(\d\d)(\d\d)\.zip$/;

/** The default company has the folder itself; every other one a folder in it, named after its file. */
export function autoBackupDir(companyFile = getDatabasePath()): string {
  const { base, name } = parse(companyFile);
  const folder = join(userDataDir(), 'AutoBackups');
  return base.toLowerCase() === 'borvik.sqlite' ? folder : join(folder, sanitizeFileName(name) || 'company');
}

/** In local time. */
export const autoBackupFileName = (time: Date): string =>
  `auto-backup-${calendarDateTime(time).replace(/[-:]/g, '').replace(' ', '-')}.zip`;

/** Oldest first. */
const archiveNames = (folder: string): string[] =>
  existsSync(folder)
    ? readdirSync(folder)
        .filter((name) => AUTO_NAME.test(name))
        .sort()
    : [];

/** Deletes all but the newest archives. */
export function pruneAutoBackups(folder: string): void {
  for (const name of archiveNames(folder).slice(0, -AUTO_BACKUP_KEEP)) {
    try {
      unlinkSync(join(folder, name));
    } catch (error) {
      logger.warn(`Could not delete old auto-backup ${name}: ${error}`);
    }
  }
}

function timeOf(fileName: string): string {
  const [year = 0, month = 1, ...rest] = AUTO_NAME.exec(fileName)!.slice(1).map(Number);
  return new Date(year, month - 1, ...rest).toISOString();
}

/** Newest first. */
export const listAutoBackups = (folder: string): AutoBackupFile[] =>
  archiveNames(folder)
    .flatMap((fileName) => {
      const path = join(folder, fileName);
      try {
        const file = statSync(path);
        return file.isFile() ? { path, fileName, sizeBytes: file.size, createdAt: timeOf(fileName) } : [];
      } catch {
        // Gone meanwhile, or unreadable: it could not be restored.
        return [];
      }
    })
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
