import { existsSync } from 'node:fs';
import { dirname } from 'node:path';
import { clearCurrentLoggedUser, getCurrentLoggedUser } from '@main/access/signed-in-user';
import { userDataDir } from '@main/app-folders';
import { type DataSource, getDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { refreshAppLockFromDb } from '@main/repositories/settings/app-lock-switches';
import { clearPendingWrites } from '@main/repositories/settings/pending-writes';
import { refreshUtilitySettingsFromDb } from '@main/repositories/settings/utility-settings';
import { errorText } from '@main/support/error-text';
import type { RestoreReport, RestoreStep } from '@shared/ipc/operations/backup';
import { otherCompanyOf } from './company-backups';
import { describeCompany } from './company-folders';
import { checksumMatches, extractCandidateDatabase, type StepLogger, WRONG_CHECKSUM } from './extract-backup';
import { inspectCompanyFile } from './inspect-company';
import { getDatabasePath, initDataSource, reconnectDataSource } from './open-company';
import { mayHoldBooksOf, wouldReplaceOthers } from './other-books';
import { whyNotRestored } from './restore-words';
import { createSqliteSafeCopy, replaceDatabaseFile, verifySqliteFile } from './safe-copy';
import { createSafetyCopy, deleteSafetyCopy, pruneSafetyCopies } from './safety-copies';
import { inTurnWithBackups, withStagingFile } from './staging';

const belongsTo = (company: string): string =>
  `This backup belongs to another company, ${company}, so nothing was changed. Open that company to restore it, or restore it as a new company.`;
const OTHER_BOOKS =
  'This backup holds other books than the open company, so nothing was changed. Restore it as a new company.';

/** A restore that would replace other books than those in the backup. */
class OtherBooks extends Error {}

/** Checks and upgrades the staged file, then closes it. Raises when the file cannot be used. */
async function openStagedCopy(stagingPath: string): Promise<void> {
  const objection = inspectCompanyFile(stagingPath);
  if (objection) throw new Error(objection);
  const staged = await initDataSource(stagingPath, { setActive: false });
  staged.destroy();
}

/** Puts the previous company back after its replacement turned out not to open. */
async function rollbackToPreRestoreBackup(target: string, copy: string | undefined, log: StepLogger): Promise<void> {
  try {
    if (!copy) throw new Error('No pre-restore backup was available to roll back to.');
    getDataSource()?.destroy();
    await createSqliteSafeCopy(copy, target);
    await reconnectDataSource(target);
    log('rollback', true);
  } catch (error) {
    log('rollback', false, errorText(error));
  }
}

/**
 * After a restore: signs out a user who does not exist in the restored company, drops unsaved values typed for the old
 * one, and reloads the settings.
 */
function followNewCompany(restored: DataSource): void {
  const user = getCurrentLoggedUser();
  const known =
    user &&
    restored.get(
      `SELECT 1 FROM urp_users WHERE user_id = ? AND user_name = ? AND user_role_id IS ?
       AND coalesce(user_is_active, 1) = 1 AND coalesce(user_is_deleted, 0) = 0`,
      user.userId,
      user.userName,
      user.roleId,
    );
  if (!known) clearCurrentLoggedUser();
  clearPendingWrites();
  refreshUtilitySettingsFromDb(restored);
  refreshAppLockFromDb(restored);
}

type Step = <Result>(name: string, work: () => Result | Promise<Result>) => Promise<Result>;

/** Writes the company of a backup to the staging path, ready to be opened. */
async function prepareCompany(archivePath: string, stagingPath: string, log: StepLogger, step: Step): Promise<void> {
  const extracted = await extractCandidateDatabase(archivePath, stagingPath, log).catch((error) => {
    log('extract-and-validate-archive', false, errorText(error));
    throw error;
  });
  const matches = await checksumMatches(extracted, stagingPath);
  if (matches) log('verify-checksum', true);
  if (matches === false) {
    log('verify-checksum', false, 'Extracted database does not match the checksum recorded in backup-metadata.json');
    throw new Error(WRONG_CHECKSUM);
  }
  await step('validate-and-migrate-staged-copy', () => openStagedCopy(stagingPath));
  await step('post-migration-integrity-check', async () => {
    const { ok, integrityCheck } = await verifySqliteFile(stagingPath);
    if (!ok) throw new Error(`integrity check: ${integrityCheck}`);
  });
}

/** Lets the prepared company take the place of the open one, or brings that one back. */
async function swapCompanies(
  stagingPath: string,
  target: string,
  safetyCopy: string | undefined,
  log: StepLogger,
  step: Step,
): Promise<void> {
  await step('close-active-connection', () => getDataSource()?.destroy());
  await step('atomic-replace', () => replaceDatabaseFile(stagingPath, target)).catch(async (error) => {
    if (existsSync(target)) await reconnectDataSource(target).catch(logger.error);
    throw error;
  });
  await step('reconnect-and-smoke-query', async () => {
    const restored = await reconnectDataSource(target);
    restored.get('SELECT count(*) FROM kb_names');
    followNewCompany(restored);
  }).catch(async (error) => {
    await rollbackToPreRestoreBackup(target, safetyCopy, log);
    throw error;
  });
}

/**
 * Replaces a company file by the one in a backup. Each step proves its result before the next one begins;
 * until the very swap the old company is untouched and in use, and a failure after it brings the old one back.
 */
export async function restoreDatabaseAtomically(
  archivePath: string,
  target: string,
  check: (stagingPath: string) => void = () => undefined,
): Promise<RestoreReport> {
  const steps: RestoreStep[] = [];
  const log: StepLogger = (step, ok, detail) => steps.push({ step, ok, ...(detail === undefined ? {} : { detail }) });
  const step: Step = async (name, work) => {
    try {
      const result = await work();
      log(name, true);
      return result;
    } catch (error) {
      log(name, false, errorText(error));
      throw error;
    }
  };
  let safetyCopy = undefined as string | undefined;
  try {
    if (!existsSync(archivePath)) throw new Error('Backup file does not exist.');
    await withStagingFile(dirname(target), async (stagingPath) => {
      await prepareCompany(archivePath, stagingPath, log, step);
      check(stagingPath);
      // No other request runs between copying the old company and closing it, so no change is lost.
      if (existsSync(target)) safetyCopy = await step('backup-current-database', () => createSafetyCopy(target));
      await swapCompanies(stagingPath, target, safetyCopy, log, step);
    });
    pruneSafetyCopies(target);
    const kept = safetyCopy ? ` What was there before is kept in "${safetyCopy}", and "Restore Backup" lists it.` : '';
    return { success: true, message: `Database restored successfully.${kept}`, steps };
  } catch (error) {
    if (error instanceof OtherBooks) return { success: false, message: error.message, steps, holdsOtherBooks: true };
    logger.error(`Restoring ${archivePath} failed: ${errorText(error)}`);
    const isNeeded = safetyCopy && !getDataSource()?.isInitialized;
    if (safetyCopy && !isNeeded) deleteSafetyCopy(safetyCopy);
    const state = isNeeded ? `Your data is safe in "${safetyCopy}".` : 'Your data was not changed.';
    return { success: false, message: `${whyNotRestored(error)} ${state}`, steps };
  }
}

let restores = 0;

/** True from the moment that a restore is asked for, even while it waits for its turn. */
export const isRestoreRunning = (): boolean => restores > 0;

async function replaceOpenCompany(replace: (target: string) => Promise<RestoreReport>): Promise<RestoreReport> {
  restores++;
  try {
    return await inTurnWithBackups(() => replace(getDatabasePath()));
  } finally {
    restores--;
  }
}

/**
 * Brings the open company back from a backup of it: an archive or a bare company file. One without books, as on a new
 * computer, becomes whatever the backup holds.
 */
export const restoreBackupArchive = (path: string): Promise<RestoreReport> =>
  replaceOpenCompany(async (target) => {
    const named = await otherCompanyOf(path, target);
    return restoreDatabaseAtomically(path, target, (stagingPath) => {
      const owner = named && mayHoldBooksOf(named, stagingPath) ? named : undefined;
      if (!wouldReplaceOthers(stagingPath, owner !== undefined)) return;
      throw new OtherBooks(owner ? belongsTo(describeCompany(userDataDir(), owner)) : OTHER_BOOKS);
    });
  });

/** Puts any company in the place of the open one. */
export const importDatabaseFile = (path: string): Promise<RestoreReport> =>
  replaceOpenCompany((target) => restoreDatabaseAtomically(path, target));
