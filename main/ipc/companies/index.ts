/*
 * Answers the window's requests to list, open, create, restore, rename, delete and import
 * companies. Apart from the version, which is read in the open company, the work runs inside
 * answer, so an error becomes a reply with a message. Where a file is needed, withChosen awaits
 * the dialog and goes on only with a path. The import requests share a state kept in the user data
 * folder, which decides whether the import is offered.
 */
import { userDataDir } from '@main/app-folders';
import { chooseBackupFile, chooseCompanyFile } from '@main/companies/choose-file';
import { renameCompany } from '@main/companies/company-list';
import { copyLegacyCompanies } from '@main/companies/copy-legacy-companies';
import { createCompany } from '@main/companies/create-company';
import { deleteCompany } from '@main/companies/delete-company';
import { addCompanyFile, listCompanyFiles, openCompany } from '@main/companies/open-listed-company';
import {
  legacyUserDataDir,
  readImportState,
  readLegacyCompanies,
  writeImportState,
} from '@main/companies/previous-generation';
import { restoreBackupAsNewCompany } from '@main/companies/restore-as-company';
import type { CompanyReply, LegacyCopyReport, LegacyImportStatus } from '@shared/ipc/operations/companies';
import { defineArea } from '../area';
import { inCompany } from '../in-company';
import { orAnswer } from '../result';

/**
 * The handlers must stay functions: answer is a constant set further down, so calling it while
 * this table is built would raise an error.
 */
const area = defineArea({
  COMPANY_LIST: () => answer(() => ({ success: true, ...listCompanyFiles() })),
  COMPANY_VERSION: () => inCompany('Error reading the version of the company: ', ({ version }) => version),
  COMPANY_OPEN: ({ name }) => answer(() => openCompany(name)),
  COMPANY_OPEN_FILE: () => answer(() => withChosen(chooseCompanyFile('Open company file'), addCompanyFile)),
  COMPANY_CREATE: (company) => answer(() => createCompany(company)),
  COMPANY_RESTORE_BACKUP: () =>
    answer(() =>
      withChosen(chooseBackupFile('Select a backup to restore as a new company'), restoreBackupAsNewCompany),
    ),
  COMPANY_RENAME: ({ oldName, newName }) => answer(() => renameCompanyDisplayName(oldName, newName)),
  COMPANY_DELETE: (request) => answer(() => deleteCompany(request)),
  COMPANY_V8_IMPORT_STATUS: () => answer(importStatus),
  // The request may be left out; names is then undefined, which asks for all companies.
  COMPANY_V8_IMPORT_COPY: (request) => answer(() => importCompanies(request?.names)),
  COMPANY_V8_IMPORT_DISMISS: () => answer(dismissImport),
});

export const IMPLEMENTED_COMPANY_CHANNELS = area.channels;
export const registerCompanyIpcHandlers = area.register;

/** Failures are answered as messages for the window to show, never raised. */
const answer = <Success>(
  work: () => CompanyReply<Success> | Promise<CompanyReply<Success>>,
): Promise<CompanyReply<Success>> => orAnswer(work, (message) => ({ success: false, message }));

/**
 * The dialog is already open when this is called. Its promise is awaited here, within answer, so a
 * failing dialog is answered as a message too.
 */
async function withChosen<Success>(
  choice: Promise<string | undefined>,
  work: (path: string) => Promise<CompanyReply<Success>>,
): Promise<CompanyReply<Success>> {
  const path = await choice;
  return path ? work(path) : { success: false, canceled: true, message: 'Canceled' };
}

/** Only the name in the list changes: the file and the firm keep theirs. */
const renameCompanyDisplayName = (oldName: string, newName: string): CompanyReply =>
  renameCompany(userDataDir(), oldName, newName);

function importStatus(): CompanyReply<LegacyImportStatus> {
  const state = readImportState(userDataDir());
  const legacyDir = legacyUserDataDir() ?? null;
  const { companies, pointer } = readLegacyCompanies(legacyDir ?? undefined);
  // Offered only while nothing has been decided and there is something to copy: with two companies
  // found, "pending" gives true and "copied" gives false.
  return { success: true, offer: state === 'pending' && companies.length > 0, state, legacyDir, pointer, companies };
}

async function importCompanies(names: string[] | undefined): Promise<CompanyReply<LegacyCopyReport>> {
  const report = await copyLegacyCompanies(names);
  // Written after the copying, so an error raised there leaves the offer standing. A later import
  // does not replace the first count: after three companies and then one, three stays on record. A
  // skipped import does turn into a copied one.
  if (readImportState(userDataDir()) !== 'copied') {
    writeImportState(userDataDir(), 'copied', { copied: report.copied.length });
  }
  return { success: true, ...report };
}

function dismissImport(): CompanyReply {
  // Replaces whatever state was there, "copied" included.
  writeImportState(userDataDir(), 'skipped');
  return { success: true };
}
