import { existsSync } from 'node:fs';
import { userDataDir } from '@main/app-folders';
import { writePointer } from '@main/company-file/company-folders';
import { inspectCompanyFile } from '@main/company-file/inspect-company';
import { getActiveDatabasePath, initDataSource } from '@main/company-file/open-company';
import { timeOfCopy } from '@main/company-file/origin-notes';
import { whyNotOpened } from '@main/db/file-trouble';
import { closeLiveDatabase, requestRelaunch } from '@main/services/company-switch';
import { samePath, toForwardSlashes } from '@main/support/files';
import type { CompanyListReply, CompanyReply, ListedCompany, OpenedCompany } from '@shared/ipc/operations/companies';
import {
  COMPANY_NOT_LISTED,
  findCompanyNameByPath,
  listCompanies,
  listedCompany,
  readCompanyList,
  registerCompany,
} from './company-list';
import { companyNameFromFile } from './file-names';
import { restoreBackupAsNewCompany } from './restore-as-company';

export function listCompanyFiles(): CompanyListReply {
  const livePath = getActiveDatabasePath();
  const companies = listCompanies(userDataDir(), livePath);
  return {
    companies,
    activePath: livePath ? toForwardSlashes(livePath) : null,
    activeName: companies.find(({ current }) => current)?.name ?? null,
  };
}

/** What keeps a file from opening as a company; one that opens is brought up to date on the way. */
export async function validateCompanyFile(path: string): Promise<string | null> {
  const objection = inspectCompanyFile(path);
  if (objection) return objection;
  try {
    const opened = await initDataSource(path, { setActive: false });
    opened.destroy();
    return null;
  } catch (error) {
    return `This company file could not be opened: ${whyNotOpened(error)}`;
  }
}

/** Sets the company to open at the next start, then restarts: the open company never changes within one run. */
export async function openCompany(name: string): Promise<CompanyReply<OpenedCompany>> {
  const entry = listedCompany(readCompanyList(userDataDir()), name);
  if (!entry) return { success: false, message: COMPANY_NOT_LISTED };
  const path = toForwardSlashes(entry.path);
  if (!existsSync(entry.path)) {
    const message = `The file of "${name}" was not found at ${path}. It stays in the list; reconnect the drive or folder, or use "Remove from list".`;
    return { success: false, fileMissing: true, message };
  }
  const alreadyOpen = samePath(entry.path, getActiveDatabasePath());
  const objection = alreadyOpen ? null : await validateCompanyFile(entry.path);
  if (objection) return { success: false, message: objection };
  // The open one may only stand in for another, which the next start would look for again.
  writePointer(userDataDir(), entry.path);
  if (alreadyOpen) return { success: true, name, path, alreadyOpen };
  closeLiveDatabase();
  requestRelaunch();
  return { success: true, name, path, relaunching: true };
}

/** Lists an existing company file where it lies. A copy that the program has made is restored beside it instead. */
export async function addCompanyFile(path: string): Promise<CompanyReply<ListedCompany>> {
  const listedName = findCompanyNameByPath(readCompanyList(userDataDir()), path);
  if (listedName !== undefined && samePath(path, getActiveDatabasePath())) {
    return { success: true, name: listedName, path: toForwardSlashes(path) };
  }
  if (listedName === undefined && timeOfCopy(path)) return restoreBackupAsNewCompany(path);
  const objection = await validateCompanyFile(path);
  if (objection) return { success: false, message: objection };
  return {
    success: true,
    name: registerCompany(userDataDir(), companyNameFromFile(path), path),
    path: toForwardSlashes(path),
  };
}
