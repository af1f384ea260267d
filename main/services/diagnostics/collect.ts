import { statSync } from 'node:fs';
import { readdir } from 'node:fs/promises';
import { dirname } from 'node:path';
import { getAppVersion } from '@main/app-version';
import { getDatabasePath } from '@main/company-file/open-company';
import { backupsDir } from '@main/company-file/origin-notes';
import { getRequiredDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { countRecords, quickCheck, schemaVersion } from '@main/repositories/company-health';
import type { Diagnostics } from '@shared/ipc/operations/diagnostics';

async function countCloseBookBackups(companyFile: string): Promise<number> {
  const names = await readdir(backupsDir(companyFile)).catch(() => []);
  return names.filter((name) => name.startsWith('pre-close-book-') && name.endsWith('.sqlite')).length;
}

export async function collectDiagnostics(): Promise<Diagnostics> {
  const desktop = getDesktop();
  const databasePath = getDatabasePath();
  const [browserVersion, freeDiskBytes, closeBookBackups] = await Promise.all([
    desktop.shellVersion().catch(() => null),
    desktop.freeSpace(dirname(databasePath)).catch(() => null),
    countCloseBookBackups(databasePath),
  ]);
  const db = getRequiredDataSource();
  return {
    generatedAt: new Date().toISOString(),
    appVersion: getAppVersion(),
    browserVersion,
    nodeVersion: process.versions.node,
    platform: desktop.platform,
    osRelease: desktop.release,
    databasePath,
    databaseSizeBytes: statSync(databasePath, { throwIfNoEntry: false })?.size ?? 0,
    databaseVersion: schemaVersion(db),
    integrity: quickCheck(db),
    freeDiskBytes,
    counts: countRecords(db),
    closeBookBackups,
  };
}
