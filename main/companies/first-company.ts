import { existsSync } from 'node:fs';
import { initDataSource, resolveDefaultDbPath } from '@main/company-file/open-company';
import type { DataSource } from '@main/db/data-source';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { addFirstFirm, createCompanyFile } from './create-company';

const FIRST_FIRM = { name: StringConstants.MY_COMPANY, phone: '', email: '' };

/**
 * Opens the company that a start begins with. The very first start creates it, with a firm: the business's name, its
 * number prefixes and its loans all need one. An existing file without a firm is left as it is.
 */
export async function openCompanyAtStart(): Promise<DataSource> {
  const path = resolveDefaultDbPath();
  if (!existsSync(path)) await createCompanyFile(path, (db) => addFirstFirm(db, FIRST_FIRM));
  return initDataSource();
}
