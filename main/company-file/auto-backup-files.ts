import { existsSync, readdirSync, statSync, unlinkSync } from 'node:fs';
import { join, parse } from 'node:path';
import { userDataDir } from '@main/app-folders';
import { logger } from '@main/logger';
import { samePath } from '@main/support/files';
import { sanitizeFileName } from '@main/support/safe-file-names';
import type { BackupFile } from '@shared/ipc/operations/backup';
import { describeCompany, inPresentFolder, isOfAnotherCompany, listedCompanies } from './company-folders';
import { readBackupMetadata } from './extract-backup';
import { FILE_TIME, fileTime, timeOfFile } from './file-times';

const AUTO_BACKUP_KEEP = 7;
const AUTO_NAME = new RegExp(`^auto-backup-${FILE_TIME}\\.zip$`);

/** The default company has the folder itself; every other one a folder in it, named after its file. */
export function autoBackupDir(companyFile: string): string {
  const { base, name } = parse(companyFile);
  const folder = join(userDataDir(), 'AutoBackups');
  return base.toLowerCase() === 'borvik.sqlite' ? folder : join(folder, sanitizeFileName(name) || 'company');
}

export const autoBackupFileName = (time: Date): string => `auto-backup-${fileTime(time)}.zip`;

/** The other companies whose backups lie in the same folder, because their files have the same name. */
const namesakesOf = (companyFile: string): string[] =>
  listedCompanies(userDataDir())
    .map(({ path }) => path)
    .filter((path) => !samePath(path, companyFile) && samePath(autoBackupDir(path), autoBackupDir(companyFile)));

/** Where the company file lies that an archive was made from; older releases did not write it down. */
export async function originOfArchive(archive: string): Promise<string | undefined> {
  const metadata = await readBackupMetadata(archive).catch(() => null);
  return typeof metadata?.companyFile === 'string' ? inPresentFolder(userDataDir(), metadata.companyFile) : undefined;
}

/** The other companies that an archive may belong to; nothing when it certainly is another's. */
async function otherOwners(archive: string, companyFile: string, namesakes: string[]): Promise<string[] | undefined> {
  const origin = await originOfArchive(archive);
  if (!origin) return namesakes;
  if (samePath(origin, companyFile)) return [];
  return isOfAnotherCompany(userDataDir(), origin, companyFile) ? undefined : [origin];
}

/** The automatic backups of a company, newest first. Those of another company with the same file name are left out. */
export async function listAutoBackups(companyFile: string): Promise<BackupFile[]> {
  const folder = autoBackupDir(companyFile);
  if (!existsSync(folder)) return [];
  const namesakes = namesakesOf(companyFile);
  const backups: BackupFile[] = [];
  for (const fileName of readdirSync(folder).filter((name) => AUTO_NAME.test(name))) {
    const path = join(folder, fileName);
    const file = statSync(path, { throwIfNoEntry: false });
    if (!file?.isFile()) continue;
    const owners = await otherOwners(path, companyFile, namesakes);
    if (!owners) continue;
    const createdAt = timeOfFile(fileName).toISOString();
    const mayBeOf = owners.map((owner) => describeCompany(userDataDir(), owner)).join(', ');
    backups.push({ kind: 'automatic', path, fileName, sizeBytes: file.size, createdAt, ...(mayBeOf && { mayBeOf }) });
  }
  return backups.sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}

/**
 * Deletes the oldest archives, so that with the one just written the newest ones remain. Those that may belong to
 * another company stay.
 */
export async function pruneAutoBackups(companyFile: string, written: string): Promise<void> {
  const now = new Date().toISOString();
  const own = (await listAutoBackups(companyFile)).filter(({ path, mayBeOf }) => path !== written && !mayBeOf);
  // Made while the clock was wrong: nobody knows when, but before the one just written.
  const [ahead, dated] = [
    own.filter(({ createdAt }) => createdAt > now),
    own.filter(({ createdAt }) => createdAt <= now),
  ];
  for (const { path, fileName } of [...dated, ...ahead].slice(AUTO_BACKUP_KEEP - 1)) {
    try {
      unlinkSync(path);
    } catch (error) {
      logger.warn(`Could not delete old auto-backup ${fileName}: ${error}`);
    }
  }
}
