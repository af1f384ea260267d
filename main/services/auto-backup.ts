import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { autoBackupDir, autoBackupFileName, pruneAutoBackups } from '@main/company-file/auto-backup-files';
import { createBackupArchive, whyNotWritten } from '@main/company-file/backup-archive';
import { isRestoreRunning } from '@main/company-file/restore';
import { getRequiredDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { saveMultipleSettings } from '@main/repositories/settings/settings-store';
import { daysSince } from '@shared/format/days';
import type { BackupStatus } from '@shared/ipc/operations/backup';
import { AUTO_BACKUP_KEYS, noteAutoBackup, readAutoBackup } from './backup-status';
import { isCloseBookRunning } from './close-book-state';

const FIRST_CHECK_MS = 60_000;
const CHECK_INTERVAL_MS = 3_600_000;

/**
 * Counted in calendar days, for a shop opens at about the same hour. A last backup in the future was made while the
 * clock was wrong, and tells nothing.
 */
function isAutoBackupDue({ enabled, periodDays, lastAt }: BackupStatus['autoBackup'], now: Date): boolean {
  const last = lastAt ? new Date(lastAt) : undefined;
  return enabled && (!last || last > now || daysSince(last, now)! >= periodDays);
}

/** Backs the open company up when that is due, and answers the archive's path. Never raises. */
export async function runAutoBackupIfDue(now = new Date()): Promise<string | null> {
  if (isCloseBookRunning() || isRestoreRunning()) return null;
  try {
    const db = getRequiredDataSource();
    if (!isAutoBackupDue(readAutoBackup(db), now)) return null;
    const folder = autoBackupDir(db.path);
    mkdirSync(folder, { recursive: true });
    const target = join(folder, autoBackupFileName(now));
    const { success, message } = await createBackupArchive(target);
    if (!success) {
      logger.warn(`Automatic backup failed: ${message}`);
      noteAutoBackup({ at: now.toISOString(), message });
      return null;
    }
    noteAutoBackup(null);
    saveMultipleSettings(db, [{ key: AUTO_BACKUP_KEYS.last, value: now.toISOString() }]);
    await pruneAutoBackups(db.path, target);
    logger.info(`Automatic backup written: ${target}`);
    return target;
  } catch (error) {
    logger.warn(`Automatic backup check failed: ${error}`);
    noteAutoBackup({ at: now.toISOString(), message: whyNotWritten(error) });
    return null;
  }
}

let hourly: NodeJS.Timeout | undefined;

/** Checks for as long as the program runs, without keeping it from quitting. */
export function startAutoBackupScheduler(): void {
  if (hourly) return;
  const check = () => void runAutoBackupIfDue();
  setTimeout(check, FIRST_CHECK_MS).unref();
  hourly = setInterval(check, CHECK_INTERVAL_MS).unref();
}
