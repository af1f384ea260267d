import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { replaceFile, samePath, writeFileAtomic } from '@main/support/files';
import type { CloseBookBackup } from '@shared/ipc/operations/close-book';
import { createVerifiedSqliteBackup } from './safe-copy';
import { withStagingFile } from './staging';

const COPY_NAME = /^pre-close-book-(\d{4}-\d\d-\d\d)-(\d+)\.sqlite$/;

export const backupsDir = (companyFile: string): string => join(dirname(companyFile), 'backups');

/**
 * The companies of one folder share its backups folder, so a note beside each copy names the company file it was made
 * from. It holds the name without the folder, which stays true when the whole folder is moved.
 */
const originNoteOf = (copy: string): string => `${copy}.origin.txt`;

/** A copy without a note, as older releases made them, is nobody's for certain. */
export function isCopyOfAnotherCompany(copy: string, companyFile: string): boolean {
  const note = originNoteOf(copy);
  const name = existsSync(note) ? readFileSync(note, 'utf8').trim() : '';
  if (!name) return false;
  const origin = join(dirname(dirname(copy)), name);
  // Away from its company, as on a flash drive, only the name can tell.
  return !samePath(existsSync(origin) ? origin : join(dirname(companyFile), name), companyFile);
}

/** Copies the company before a close, and answers the copy's path. Only a verified copy gets a name that is listed. */
export async function createCloseBookBackup(companyFile: string, day: string): Promise<string> {
  const path = join(backupsDir(companyFile), `pre-close-book-${day}-${Date.now()}.sqlite`);
  // Beside the company, where the next start clears away what a killed program has left.
  await withStagingFile(dirname(companyFile), async (unverified) => {
    await createVerifiedSqliteBackup(companyFile, unverified);
    writeFileAtomic(originNoteOf(path), basename(companyFile));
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
      if (!closingDate || isCopyOfAnotherCompany(path, companyFile)) return [];
      const createdAt = new Date(Number(time)).toISOString();
      return { path, fileName, closingDate, sizeBytes: statSync(path).size, createdAt };
    })
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}
