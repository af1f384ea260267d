import { copyFileSync, existsSync, readdirSync, rmSync, statSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import { replaceFile } from '@main/support/files';
import { DAY_MS } from '@shared/format/days';
import type { BackupFile } from '@shared/ipc/operations/backup';
import { FILE_TIME, fileTime, timeOfFile } from './file-times';
import { backupsDir, noteOrigin, originNoteOf, otherCompanyOfCopy } from './origin-notes';
import { createSqliteSafeCopy, removeDbFiles } from './safe-copy';
import { withStagingFile } from './staging';

const COPY_NAME = new RegExp(`^pre-restore-${FILE_TIME}\\.sqlite$`);
/** Earlier releases kept one copy beside the company, the second while a restore was under way. */
const OLDER_ENDINGS = ['.pre_restore_bak', '.pre_restore_new'];

/** So many stay whatever their age, and all others for a month. */
const KEPT = 7;
const ONE_MONTH_MS = 30 * DAY_MS;

function freeName(folder: string): string {
  for (let time = Date.now(); ; time += 1000) {
    const path = join(folder, `pre-restore-${fileTime(new Date(time))}.sqlite`);
    if (!existsSync(path)) return path;
  }
}

/** Keeps what a restore is about to replace, and answers where. */
export async function createSafetyCopy(companyFile: string): Promise<string> {
  const path = freeName(backupsDir(companyFile));
  await withStagingFile(dirname(companyFile), async (unfinished) => {
    await createSqliteSafeCopy(companyFile, unfinished).catch((error) => {
      // A damaged company is what a restore is for. It is kept as it is, for whoever may mend it.
      if (!/malformed|not a database/.test(errorText(error))) throw error;
      copyFileSync(companyFile, unfinished);
    });
    noteOrigin(path, companyFile);
    replaceFile(unfinished, path);
  });
  return path;
}

export function deleteSafetyCopy(path: string): void {
  try {
    removeDbFiles(path);
    rmSync(originNoteOf(path), { force: true });
  } catch (error) {
    logger.warn(`The safety copy ${path} could not be deleted: ${error}`);
  }
}

/** Newest first. */
export function listSafetyCopies(companyFile: string): BackupFile[] {
  const folder = backupsDir(companyFile);
  const names = existsSync(folder) ? readdirSync(folder).filter((name) => COPY_NAME.test(name)) : [];
  const copies = names.map((name) => join(folder, name)).filter((path) => !otherCompanyOfCopy(path, companyFile));
  const older = OLDER_ENDINGS.map((ending) => companyFile + ending).filter((path) => existsSync(path));
  return [...copies, ...older]
    .map((path): BackupFile => {
      const { size, mtime } = statSync(path);
      const fileName = basename(path);
      const createdAt = (COPY_NAME.test(fileName) ? timeOfFile(fileName) : mtime).toISOString();
      return { kind: 'safety', path, fileName, sizeBytes: size, createdAt };
    })
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}

/** Deletes old copies only: a day with many restores must not cost the first one, which holds the day's work. */
export function pruneSafetyCopies(companyFile: string): void {
  const monthAgo = new Date(Date.now() - ONE_MONTH_MS).toISOString();
  for (const { path, createdAt } of listSafetyCopies(companyFile).slice(KEPT)) {
    if (createdAt < monthAgo) deleteSafetyCopy(path);
  }
}
