/*
 * Turns a backup into a further company beside those already listed. The backup is unpacked into a
 * staging file in the folder of company files, inspected, opened without becoming the active
 * database, cut off from synchronisation and closed; only then does it move to its final path.
 * Listing comes last, so a restore that fails on the way adds no company to the list. Errors
 * thrown at any of these steps end in one catch, which logs them and answers with a failure
 * message.
 */
import { existsSync, statSync } from 'node:fs';
import { userDataDir } from '@main/app-folders';
import { businessNamesDir } from '@main/company-file/company-folders';
import { extractVerifiedBackupDatabase } from '@main/company-file/extract-backup';
import { ERROR_FILE_MISSING, inspectCompanyFile } from '@main/company-file/inspect-company';
import { initDataSource, preUpgradeCopyOf } from '@main/company-file/open-company';
import { timeOfCopy } from '@main/company-file/origin-notes';
import { whyNotRestored } from '@main/company-file/restore-words';
import { replaceDatabaseFile } from '@main/company-file/safe-copy';
import { withStagingFile } from '@main/company-file/staging';
import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { logger } from '@main/logger';
import { defaultFirmId } from '@main/repositories/settings/default-firm';
import { errorText } from '@main/support/error-text';
import { renameFile, toForwardSlashes } from '@main/support/files';
import { sanitizeFileName } from '@main/support/safe-file-names';
import { MyDate } from '@shared/format/my-date';
import type { CompanyReply, ListedCompany } from '@shared/ipc/operations/companies';
import { Queries } from '@shared/settings/keys';
import { markAsCopy } from './company-list';
import { listNewFile } from './create-company';
import { companyNameFromFile, restoreTargetFor } from './file-names';

/** The restored company is one of its own: it takes no part in the synchronisation of the one it was copied from. */
function resetSync(ds: DataSource): void {
  const values: [key: string, value: string | null][] = [
    [Queries.SETTING_SYNC_ENABLED, '0'],
    [Queries.SETTING_COMPANY_GLOBAL_ID, null],
    [Queries.SETTING_CHANGE_LOG_NUMBER, '0'],
  ];
  // One transaction, so that the file never keeps the old company id with synchronisation already
  // switched off, or the reverse.
  ds.transaction(() => {
    for (const [key, value] of values) {
      updateRow(ds, 'kb_settings', { setting_value: value }, { setting_key: key });
    }
  });
}

/** The default firm's name, when a file can be named by it. */
function firmNameOf(ds: DataSource): string | undefined {
  const firm = ds.get<{ firm_name: string | null }>(
    'SELECT firm_name FROM kb_firms WHERE firm_id = ?',
    defaultFirmId(ds),
  );
  const name = firm?.firm_name?.trim() ?? '';
  // The sanitised form only serves as a test; the name itself is returned unchanged. Undefined
  // rather than an empty string lets the fallbacks of the callers take effect, as they use ?? and
  // a default value.
  return sanitizeFileName(name) ? name : undefined;
}

/** Opens a backup as a company beside the others; the open one stays as it is. */
export async function restoreBackupAsNewCompany(backupPath: string): Promise<CompanyReply<ListedCompany>> {
  if (!existsSync(backupPath)) return { success: false, message: 'Backup file does not exist.' };
  try {
    const folder = businessNamesDir(userDataDir());
    // The path that comes back is the final one, no longer that of the staging file.
    const restored = await withStagingFile(folder, (stagingPath) => restoreInto(stagingPath, backupPath));
    const { path, madeAt, firmName = companyNameFromFile(path) } = restored;
    // The day comes first: a long name is cut at its end.
    const name = listNewFile(`Copy ${MyDate.getDate('d/m/y', madeAt)}: ${firmName}`, path);
    // Marks the entry under the name that listNewFile answered, not the one it was asked for.
    markAsCopy(userDataDir(), name);
    return { success: true, name, path: toForwardSlashes(path) };
  } catch (error) {
    logger.error(`Restoring ${backupPath} as a company failed: ${errorText(error)}`);
    return { success: false, message: `This backup could not be restored as a company: ${whyNotRestored(error)}` };
  }
}

async function restoreInto(
  stagingPath: string,
  backupPath: string,
): Promise<{ path: string; madeAt: Date; firmName?: string }> {
  const { metadata, entryName = '' } = await extractVerifiedBackupDatabase(backupPath, stagingPath);
  const objection = inspectCompanyFile(stagingPath);
  if (objection) throw new Error(objection === ERROR_FILE_MISSING ? 'The backup contains no company file.' : objection);

  // Only archives that name their database after a company tell its name.
  const companyEntry = /\.vkf\s*$/i.test(entryName) ? entryName : undefined;
  const restored = await initDataSource(stagingPath, { setActive: false });
  let firmName: string | undefined;
  try {
    resetSync(restored);
    // An archive entry "Acme.vkf" names the company by itself, so firmName stays undefined and the
    // caller takes the name from the final path. With "borvik.sqlite", the firm in the database is
    // asked.
    if (!companyEntry) firmName = firmNameOf(restored);
  } finally {
    // Must come before the file is moved: Windows does not let an open database be replaced.
    restored.destroy();
  }
  const madeAt = timeOfCopy(backupPath) ?? new Date(metadata?.createdAt ?? statSync(backupPath).mtime);
  const path = restoreTargetFor(userDataDir(), companyEntry ?? firmName ?? companyNameFromFile(backupPath));
  replaceDatabaseFile(stagingPath, path);
  // The copy's path derives from that of the database, so it has to follow the database to its new
  // place to be found there.
  if (existsSync(preUpgradeCopyOf(stagingPath))) renameFile(preUpgradeCopyOf(stagingPath), preUpgradeCopyOf(path));
  return { path, madeAt, firmName };
}
