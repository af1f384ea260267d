import { existsSync, readdirSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { replaceFile } from '@main/support/files';
import type { CloseBookBackup } from '@shared/ipc/operations/close-book';
import { backupsDir, noteOrigin, otherCompanyOfCopy } from './origin-notes';
import { createVerifiedSqliteBackup } from './safe-copy';
import { withStagingFile } from './staging';

const COPY_NAME = /^pre-close-book-(\d{4}-\d\d-\d\d)-(\d+)\.sqlite$/;

/** Copies the company before a close, and answers the copy's path. Only a verified copy gets a name that is listed. */
export async function createCloseBookBackup(companyFile: string, day: string): Promise<string> {
  const path = join(backupsDir(companyFile), `pre-close-book-${day}-${Date.now()}.sqlite`);
  // Beside the company, where the next start clears away what a killed program has left.
  await withStagingFile(dirname(companyFile), async (unverified) => {
    await createVerifiedSqliteBackup(companyFile, unverified);
    noteOrigin(path, companyFile);
    replaceFile(unverified, path);
  });
  return path;
}

/** Newest first, without those of the other companies in its folder. */
export function listCloseBookBackups(companyFile: string): CloseBookBackup[] {
  const folder = backupsDir(companyFile);
  if (!existsSync(folder)) return [];
  return readdirSync(folder)
    .flatMap((fileName) => {
      const [, closingDate, time] = COPY_NAME.exec(fileName) ?? [];
      const path = join(folder, fileName);
      if (!closingDate || otherCompanyOfCopy(path, companyFile)) return [];
      const createdAt = new Date(Number(time)).toISOString();
      return { path, fileName, closingDate, sizeBytes: statSync(path).size, createdAt };
    })
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}
