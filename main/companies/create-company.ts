import { existsSync } from 'node:fs';
import { dirname } from 'node:path';
import { userDataDir } from '@main/app-folders';
import { initDataSource } from '@main/company-file/open-company';
import { removeDbFiles, replaceDatabaseFile } from '@main/company-file/safe-copy';
import { withStagingFile } from '@main/company-file/staging';
import type { DataSource } from '@main/db/data-source';
import { fileWords } from '@main/db/file-trouble';
import { insertRow } from '@main/db/rows';
import { writeSettings } from '@main/repositories/settings/settings-store';
import { toForwardSlashes } from '@main/support/files';
import type { CompanyReply, ListedCompany, NewCompany } from '@shared/ipc/operations/companies';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { registerCompany } from './company-list';
import { newCompanyFilePath } from './file-names';

const { ERROR_DB_ALREADY_EXISTS, ERROR_DB_CREATION_FAILED } = ErrorCode;

const PHONE_PATTERN = /^\+?[0-9. ()-]{5,25}$/;
const EMAIL_PATTERN =
  /^(([^<>()[\]\\.,;:\s@"]+(\.[^<>()[\]\\.,;:\s@"]+)*)|(".+"))@((\[\d{1,3}\.\d{1,3}\.\d{1,3}\.\d{1,3}\])|(([a-zA-Z0-9-]+\.)+[a-zA-Z]{2,}))$/;

interface BusinessDetails {
  name: string;
  phone: string;
  email: string;
}

const detailsOf = ({ name, phone, email }: Partial<NewCompany>): BusinessDetails => ({
  name: name?.trim() ?? '',
  phone: phone?.trim() ?? '',
  email: email?.trim() ?? '',
});

/** What is wrong with the details of a new company, in words for the user. */
function validateNewCompany(company: Partial<NewCompany>): string | undefined {
  const { name, phone, email } = detailsOf(company);
  if (!name) return 'Please fill business name.';
  if (!newCompanyFilePath('', name)) return 'Please remove invalid characters from your file name.';
  if (phone && !PHONE_PATTERN.test(phone)) return 'Please enter a valid phone number.';
  if (email && !EMAIL_PATTERN.test(email)) return 'Please enter a valid email address.';
  return undefined;
}

/** Makes a company with its first firm and lists it; the window opens it next. */
export async function createCompany(company: NewCompany): Promise<CompanyReply<ListedCompany>> {
  const objection = validateNewCompany(company);
  if (objection) return { success: false, message: objection };
  const details = detailsOf(company);
  const path = newCompanyFilePath(userDataDir(), details.name)!;
  if (existsSync(path)) return { success: false, message: ERROR_DB_ALREADY_EXISTS };
  try {
    await createCompanyFile(path, (db) => writeFirstTimeLogin(db, details));
    return { success: true, name: listNewFile(details.name, path), path: toForwardSlashes(path) };
  } catch (error) {
    return { success: false, message: `${ERROR_DB_CREATION_FAILED} (${fileWords(error)})` };
  }
}

/** Builds the file beside its place and moves it there, so that a crash never leaves a company half made. */
export async function createCompanyFile(path: string, fill: (db: DataSource) => void): Promise<void> {
  await withStagingFile(dirname(path), async (stagingPath) => {
    const created = await initDataSource(stagingPath, { setActive: false });
    try {
      fill(created);
    } finally {
      created.destroy();
    }
    // Another request may have made it meanwhile.
    if (existsSync(path)) throw new Error(ERROR_DB_ALREADY_EXISTS);
    replaceDatabaseFile(stagingPath, path);
  });
}

/** Lists a newly created file. If that fails the file is deleted, because the user could never open it. */
export function listNewFile(displayName: string, path: string): string {
  try {
    return registerCompany(userDataDir(), displayName, path);
  } catch (error) {
    removeDbFiles(path);
    throw error;
  }
}

/** The first firm, and its owner in the settings. */
function writeFirstTimeLogin(ds: DataSource, { name, phone, email }: BusinessDetails): void {
  ds.transaction(() => {
    writeSettings(ds, [
      { key: Queries.SETTING_USER_NAME, value: name },
      { key: Queries.SETTING_EMAIL_ID, value: email || null },
      { key: Queries.SETTING_USER_NUMBER, value: phone || null },
    ]);
    addFirstFirm(ds, { name, phone, email });
  });
}

export function addFirstFirm(ds: DataSource, { name, phone, email }: BusinessDetails): void {
  insertRow(ds, 'kb_firms', {
    firm_name: name,
    firm_email: email,
    firm_phone: phone,
    firm_invoice_number: 0,
    firm_tax_invoice_number: 0,
  });
}
