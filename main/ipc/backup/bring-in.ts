import type { OpenDialogOptions, Question } from '@desktop/types';
import { appDir } from '@main/app-folders';
import { restoreBackupAsNewCompany } from '@main/companies/restore-as-company';
import { importDatabaseFile, restoreBackupArchive } from '@main/company-file/restore';
import { runOneTimeSettingMoves } from '@main/company-file/setting-moves';
import { getRequiredDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { notifySettingsChanged } from '@main/repositories/settings/setting-changes';
import { rejectUnsafePath } from '@main/shell/content-security';
import { getMainWindow } from '@main/shell/state';
import { type BackupResult, DATABASE_FILE_TYPES, RESTORE_CANCELED } from '@shared/ipc/operations/backup';

export const restoreBackup = (path?: string) =>
  replaceCompany(path, restoreBackupArchive, RESTORE_CANCELED, {
    title: 'Select Backup File (.vkf, .vkb, .zip, .sqlite, .db)',
    filters: [{ name: 'Borvik Backup Files', extensions: ['vkf', 'vkb', 'zip', 'sqlite', 'db'] }],
  });

export const importDatabase = (path?: string) =>
  replaceCompany(path, importDatabaseFile, 'Import canceled', {
    title: 'Select Database to Import (.vkb, .sqlite, .db, .zip)',
    filters: [{ name: 'Borvik Database Files', extensions: DATABASE_FILE_TYPES }],
  });

async function replaceCompany(
  given: string | undefined,
  replace: typeof restoreBackupArchive,
  canceled: string,
  dialog: OpenDialogOptions,
): Promise<BackupResult> {
  const refusal = rejectUnsafePath(given, appDir);
  if (refusal) return { success: false, message: refusal };
  const source = given || (await getDesktop().chooseFile(dialog));
  if (!source) return { success: false, message: canceled };
  const report = await replace(source);
  if (report.success) afterCompanyFileReplaced();
  return report.holdsOtherBooks ? offerNewCompany(source, report) : report;
}

/** A backup of other books needs no way through the list of companies. */
async function offerNewCompany(backup: string, refusal: BackupResult): Promise<BackupResult> {
  const question: Question = {
    kind: 'question',
    title: 'Borvik — Restore Backup',
    message: refusal.message,
    detail: 'The open company stays as it is, and both are in the list of companies.',
    buttons: ['Restore as a New Company', 'Cancel'],
    defaultButton: 0,
    cancelButton: 1,
  };
  const { button } = await getDesktop().ask(question, getMainWindow());
  if (button !== 0) return refusal;
  const restored = await restoreBackupAsNewCompany(backup);
  if (!restored.success) return restored;
  const { name, path } = restored;
  return {
    success: true,
    message: `The backup is now the company "${name}". Borvik starts again to open it.`,
    company: { name, path },
  };
}

/** What a start does for a file of an older release. The company is replaced by now, whatever fails here. */
function afterCompanyFileReplaced(): void {
  try {
    notifySettingsChanged(runOneTimeSettingMoves(getRequiredDataSource()));
  } catch (error) {
    console.error('One-time settings moves after a restore failed', error);
  }
}
