import { existsSync } from 'node:fs';
import type { SqliteConnection } from '@main/db/data-source';
import { whyNotOpened } from '@main/db/file-trouble';
import { MINIMUM_SCHEMA_VERSION, NEWEST_READABLE_VERSION } from '@main/migrations';
import { getUserVersion } from '@main/migrations/helpers';
import { isSqliteHeader, openReadOnly } from './safe-copy';

export const ERROR_FILE_MISSING = 'Sorry the file name does not exist. Please select another file';
export const NOT_A_COMPANY = 'This file is not a Borvik company file.';

const TABLES = /^(kb_|loan_|urp_|party_to_party_transfer$|migrations$)/i;

/** A company has no view in the place of a table: whoever reads one waits for whatever it was written to do. */
export function holdsCompany(connection: SqliteConnection): boolean {
  const namesOf = (type: string) =>
    connection.prepare('SELECT name FROM sqlite_master WHERE type = ?').pluck().all(type) as string[];
  const tables = namesOf('table');
  return (
    tables.includes('kb_settings') && tables.includes('kb_firms') && !namesOf('view').some((name) => TABLES.test(name))
  );
}

/** Why the file cannot be opened as a company, or null when it can. The file is not changed. */
export function inspectCompanyFile(path: string): string | null {
  if (!existsSync(path)) return ERROR_FILE_MISSING;
  try {
    if (!isSqliteHeader(path)) return NOT_A_COMPANY;
    const connection = openReadOnly(path);
    try {
      if (!holdsCompany(connection)) return NOT_A_COMPANY;
      const version = getUserVersion(connection);
      if (version < MINIMUM_SCHEMA_VERSION) {
        return `This company file is too old to open (database version ${version}).`;
      }
      if (version > NEWEST_READABLE_VERSION) {
        return `This company file was saved by a newer version of Borvik (database version ${version}).`;
      }
      return null;
    } finally {
      connection.close();
    }
  } catch (error) {
    return `This file could not be read as a Borvik company file: ${whyNotOpened(error)}`;
  }
}
