import { copyFileSync, existsSync, mkdirSync, rmSync } from 'node:fs';
import { getAppLock } from '@main/access/app-lock';
import { FailedAttempts } from '@main/access/failed-attempts';
import { matchesPasscode } from '@main/access/passcodes';
import { userDataDir } from '@main/app-folders';
import { binDir, readPointer, writePointer } from '@main/company-file/company-folders';
import { getActiveDatabasePath } from '@main/company-file/open-company';
import { createVerifiedSqliteBackup, openReadOnly, removeDbFiles } from '@main/company-file/safe-copy';
import { fileWords } from '@main/db/file-trouble';
import { FileInUse, renameFile, samePath, toForwardSlashes } from '@main/support/files';
import type { CompanyFailure, CompanyReply } from '@shared/ipc/operations/companies';
import { PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { Queries } from '@shared/settings/keys';
import { COMPANY_NOT_LISTED, listedCompany, readCompanyListForChange, removeCompanyEntry } from './company-list';
import { binTargetFor } from './file-names';

/** The stored passcodes of those who may delete the company; none while user roles are off in it. */
function readAdminUrpPasscode(path: string): string[] {
  const connection = openReadOnly(path);
  try {
    const rolesOn = connection
      .prepare('SELECT setting_value FROM kb_settings WHERE setting_key = ?')
      .pluck()
      .get(Queries.SETTING_URP_ENABLED);
    if (String(rolesOn) !== '1') return [];
    return connection
      .prepare(
        `SELECT user_passcode FROM urp_users
         WHERE user_role_id = ${PRIMARY_ADMIN_ROLE_ID} AND coalesce(user_is_active, 1) = 1 AND coalesce(user_is_deleted, 0) = 0
         AND user_passcode <> ''`,
      )
      .pluck()
      .all()
      .map(String);
  } finally {
    connection.close();
  }
}

/** Keyed by the path of the company file. */
const failedAttempts = new FailedAttempts<string>('delete-company');

/** Limits attempts as the sign-in does; otherwise an administrator's passcode could be guessed here. */
function refuseWithoutAdminPasscode(path: string, stored: string[], passcode: string): CompanyFailure | undefined {
  const locked = failedAttempts.lockedFor(path);
  if (locked > 0) return needs('urp', `Too many incorrect attempts. Try again in ${locked}s.`);
  if (!stored.some((value) => matchesPasscode(value, passcode))) {
    failedAttempts.noteFailure(path);
    return needs('urp', 'Wrong passcode.');
  }
  failedAttempts.forget(path);
  return undefined;
}

/** Asks for the passcode of the company's administrator, else for the program's; answers what is missing. */
function refuseWithoutPasscode(path: string, passcode: string | undefined): CompanyFailure | undefined {
  const stored = existsSync(path) ? readAdminUrpPasscode(path) : [];
  if (stored.length > 0) {
    if (!passcode) return needs('urp', "Enter the company admin's passcode to delete it.");
    return refuseWithoutAdminPasscode(path, stored, passcode);
  }
  const lock = getAppLock();
  if (!lock.status().enabled) return undefined;
  if (!passcode) return needs('app', 'Enter the app passcode to delete this company.');
  const check = lock.unlock(passcode);
  return check.ok ? undefined : needs('app', check.message);
}

const needs = (needsPasscode: 'urp' | 'app', message: string): CompanyFailure => ({
  success: false,
  needsPasscode,
  message,
});

function moveFile(from: string, to: string): void {
  try {
    renameFile(from, to);
  } catch (error) {
    if (error instanceof FileInUse) throw error;
    // Renaming does not work across drives.
    copyFileSync(from, to);
    rmSync(from);
  }
}

/** Keeps a verified copy of the company file in the bin folder, or the file itself where no such copy can be made. */
async function moveToBin(path: string): Promise<string> {
  mkdirSync(binDir(userDataDir()), { recursive: true });
  const target = binTargetFor(userDataDir(), path);
  let isCopied = false;
  try {
    await createVerifiedSqliteBackup(path, target);
    isCopied = true;
    removeDbFiles(path);
  } catch (error) {
    if (existsSync(path)) {
      removeDbFiles(target);
      moveFile(path, target);
      for (const ending of ['-wal', '-shm', '-journal']) {
        if (existsSync(path + ending)) moveFile(path + ending, target + ending);
      }
    } else if (!isCopied) throw error;
    // Otherwise only a journal file could not be deleted. The copy is complete and is the only one left, so it stays.
  }
  return target;
}

export async function deleteCompany(request: {
  name: string;
  passcode?: string;
}): Promise<CompanyReply<{ keptAt: string | null }>> {
  const entry = listedCompany(readCompanyListForChange(userDataDir()), request.name);
  if (!entry) return { success: false, message: COMPANY_NOT_LISTED };
  if (samePath(entry.path, getActiveDatabasePath())) {
    const message = 'This company is open. Open another company first, then delete this one.';
    return { success: false, message };
  }
  let refusal: CompanyFailure | undefined;
  try {
    refusal = refuseWithoutPasscode(entry.path, request.passcode);
  } catch (error) {
    // Who may delete the company is recorded in the file itself.
    return {
      success: false,
      message: `The company file could not be read, so it was not deleted: ${fileWords(error)}`,
    };
  }
  if (refusal) return refusal;
  let keptAt: string | null = null;
  try {
    if (existsSync(entry.path)) keptAt = toForwardSlashes(await moveToBin(entry.path));
  } catch (error) {
    return { success: false, message: `The company file could not be moved to the bin folder: ${fileWords(error)}` };
  }
  removeCompanyEntry(userDataDir(), request.name);
  const openPath = getActiveDatabasePath();
  if (openPath && samePath(readPointer(userDataDir()), entry.path)) writePointer(userDataDir(), openPath);
  return { success: true, keptAt };
}
