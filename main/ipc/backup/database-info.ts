import { existsSync, statSync } from 'node:fs';
import { getAppVersion } from '@main/app-version';
import { getDatabasePath } from '@main/company-file/open-company';
import { readSqliteUserVersion } from '@main/company-file/safe-copy';
import { getDesktop } from '@main/desktop';
import { formatSize } from '@shared/format/plain-numbers';
import type { Answer } from '@shared/ipc/operations';
import type { DatabaseInfo } from '@shared/ipc/operations/backup';

export function getDatabaseInfo(): DatabaseInfo {
  const path = getDatabasePath();
  const known = { databasePath: path || 'Unknown', databaseType: 'SQLite', version: getAppVersion() };
  if (!existsSync(path)) return { ...known, fileSize: 'Unknown', dbVersion: 'Unknown' };
  try {
    return { ...known, fileSize: formatSize(statSync(path).size, 2), dbVersion: readSqliteUserVersion(path) };
  } catch {
    return { ...known, fileSize: 'N/A', dbVersion: 'Unknown' };
  }
}

export async function showDatabaseInFolder(): Promise<Answer<'DATABASE_SHOW_IN_FOLDER'>> {
  const path = getDatabasePath();
  if (!existsSync(path)) return { ok: false, error: 'FILE_NOT_FOUND' };
  await getDesktop().showInFolder(path);
  return { ok: true };
}
