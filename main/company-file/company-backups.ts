import { existsSync } from 'node:fs';
import { userDataDir } from '@main/app-folders';
import { samePath } from '@main/support/files';
import type { BackupFile } from '@shared/ipc/operations/backup';
import { listAutoBackups, originOfArchive } from './auto-backup-files';
import { isListed } from './company-folders';
import { otherCompanyOfCopy } from './origin-notes';
import { isZipHeader } from './safe-copy';
import { listSafetyCopies } from './safety-copies';

/**
 * What a company can be restored from without looking for a file: its automatic backups and its safety copies, newest
 * first. The company file itself is not read, and may be damaged or gone.
 */
export const listCompanyBackups = async (companyFile: string): Promise<BackupFile[]> =>
  [...(await listAutoBackups(companyFile)), ...listSafetyCopies(companyFile)].sort((one, other) =>
    other.createdAt.localeCompare(one.createdAt),
  );

/** The company file that a backup names as its own, when that is another one of this computer. */
export async function otherCompanyOf(backup: string, companyFile: string): Promise<string | undefined> {
  const isArchive = isZipHeader(backup);
  const origin = isArchive ? await originOfArchive(backup) : otherCompanyOfCopy(backup, companyFile);
  if (!origin || samePath(origin, companyFile)) return undefined;
  // On a flash drive, the company that an archive names may have come along without being one of this computer.
  return isListed(userDataDir(), origin) || (!isArchive && existsSync(origin)) ? origin : undefined;
}
