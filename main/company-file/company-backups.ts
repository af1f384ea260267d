import { userDataDir } from '@main/app-folders';
import type { BackupFile } from '@shared/ipc/operations/backup';
import { listAutoBackups, originOfArchive } from './auto-backup-files';
import { isOfAnotherCompany } from './company-folders';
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

/** The company file that a backup was made from, when it is another one of this computer. */
export async function otherCompanyOf(backup: string, companyFile: string): Promise<string | undefined> {
  const origin = isZipHeader(backup) ? await originOfArchive(backup) : otherCompanyOfCopy(backup, companyFile);
  return origin && isOfAnotherCompany(userDataDir(), origin, companyFile) ? origin : undefined;
}
