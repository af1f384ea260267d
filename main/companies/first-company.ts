import { existsSync } from 'node:fs';
import { userDataDir } from '@main/app-folders';
import { isAway, readPointer, writePointer } from '@main/company-file/company-folders';
import { initDataSource, resolveDefaultDbPath } from '@main/company-file/open-company';
import type { DataSource } from '@main/db/data-source';
import { samePath } from '@main/support/files';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { addFirstFirm, createCompanyFile } from './create-company';

const FIRST_FIRM = { name: StringConstants.MY_COMPANY, phone: '', email: '' };

/** A new file gets a firm: the business's name, its number prefixes and its loans all need one. */
export const createFirstCompany = (path: string) => createCompanyFile(path, (db) => addFirstFirm(db, FIRST_FIRM));

/**
 * Opens the company that a start begins with, or the one that the user chose in its place. The very first start creates
 * it; one that was there before is never made anew. A file without a firm stays so.
 */
export async function openCompanyAtStart(chosen?: string): Promise<DataSource> {
  const last = readPointer(userDataDir());
  if (chosen) {
    const opened = await initDataSource(chosen, { isKnown: true });
    // A company whose drive is away is the one to open as soon as that is back.
    if (!last || !isAway(last)) writePointer(userDataDir(), chosen);
    return opened;
  }
  const path = resolveDefaultDbPath();
  if (!existsSync(path) && !samePath(path, last)) await createFirstCompany(path);
  return initDataSource();
}
