import { getAppVersion } from '@main/app-version';
import { createBackupArchive } from '@main/company-file/backup-archive';
import { getDatabasePath } from '@main/company-file/open-company';
import { importDatabaseFile, restoreBackupArchive } from '@main/company-file/restore';

/** An unpackaged run may report the desktop shell's version as its own, so that one is the last resort. */
function pickAppVersion(
  buildVersion: string,
  appVersion: string | undefined,
  shellVersion: string,
  readPackageVersion: () => string | undefined,
): string {
  if (buildVersion.trim()) return buildVersion.trim();
  if (appVersion && appVersion !== shellVersion) return appVersion;
  return readPackageVersion() || appVersion || '0.0.0';
}

/** Backups as one group of operations; the requests call the functions themselves. */
export const backup = Object.freeze({
  createBackupArchive,
  getAppVersion,
  getDatabasePath,
  importDatabaseFile,
  pickAppVersion,
  restoreBackupArchive,
});
