import { existsSync } from 'node:fs';
import { userDataDir } from '@main/app-folders';
import { findCompanyNameByPath, readCompanyList } from '@main/companies/company-list';
import { createBackupArchive, NOT_OVER_COMPANY, whyNotWritten } from '@main/company-file/backup-archive';
import { getDatabasePath } from '@main/company-file/open-company';
import { createSqliteSafeCopy } from '@main/company-file/safe-copy';
import { inTurnWithBackups } from '@main/company-file/staging';
import { getDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { MANUAL_BACKUP_LAST_KEY } from '@main/repositories/settings/key-kinds';
import { saveMultipleSettings } from '@main/repositories/settings/settings-store';
import { samePath } from '@main/support/files';
import { sanitizeFileName, shorten } from '@main/support/safe-file-names';
import { calendarDay } from '@shared/format/stored-days';
import type { Answer } from '@shared/ipc/operations';
import { BACKUP_CANCELED, type BackupResult } from '@shared/ipc/operations/backup';
import { ErrorCode } from '@shared/vocabulary/status-messages';

const failed = (message: string) => ({ success: false as const, message });

/** The save dialog asks before it replaces a file, but does not know that this one is a company. */
const isCompanyFile = (path: string): boolean =>
  samePath(path, getDatabasePath()) || findCompanyNameByPath(readCompanyList(userDataDir()), path) !== undefined;

const LONGEST_COMPANY = 100;

/**
 * Names the company where there are several: else the backups of one day would replace each other, or reach the wrong
 * owner.
 */
function proposeName(kind: string, ending: string): string {
  const companies = readCompanyList(userDataDir());
  const name = companies.size > 1 ? findCompanyNameByPath(companies, getDatabasePath()) : undefined;
  const company = shorten(sanitizeFileName(name), LONGEST_COMPANY);
  return `Borvik-${kind}-${calendarDay(new Date())}${company && ` ${company}`}.${ending}`;
}

/** The backup is good even when its time cannot be stored. */
function recordBackupTime(): void {
  const status = saveMultipleSettings(getDataSource(), [
    { key: MANUAL_BACKUP_LAST_KEY, value: new Date().toISOString() },
  ]);
  if (status !== ErrorCode.ERROR_SETTING_SAVE_SUCCESS) console.error('Could not record the backup time');
}

export async function createBackup(): Promise<BackupResult> {
  const path = await getDesktop().chooseSavePath({
    title: 'Save Database Backup',
    proposedName: proposeName('Backup', 'zip'),
    type: { name: 'Zip Archive', extensions: ['zip'] },
  });
  if (!path) return failed(BACKUP_CANCELED);
  if (isCompanyFile(path)) return failed(NOT_OVER_COMPANY);
  const result = await createBackupArchive(path);
  if (result.success) recordBackupTime();
  return result;
}

/** A bare copy of the company file. It is not verified, so that a damaged company can be handed to support. */
export async function createDump(): Promise<Answer<'CREATE_DUMP_DB_FILE'>> {
  const companyFile = getDatabasePath();
  if (!existsSync(companyFile)) return failed(`Database file not found at ${companyFile}`);
  const path = await getDesktop().chooseSavePath({
    title: 'Save Database Dump',
    proposedName: proposeName('Dump', 'sqlite'),
    type: { name: 'SQLite Database', extensions: ['sqlite', 'db'] },
  });
  if (!path) return failed('Dump canceled');
  if (isCompanyFile(path)) return failed(`Dump failed: ${NOT_OVER_COMPANY}`);
  return inTurnWithBackups(() => createSqliteSafeCopy(companyFile, path)).then(
    () => ({ success: true, path }),
    (error) => failed(`Dump failed: ${whyNotWritten(error)}`),
  );
}
