import { dirname } from 'node:path';
import { businessNamesDir, readPointer, writePointer } from '@main/company-file/company-folders';
import { discardAbandonedStagingFiles } from '@main/company-file/staging';
import type { DataSource } from '@main/db/data-source';
import { registerCompany } from './company-list';

function firstFirmName(dataSource: DataSource | undefined): string {
  try {
    const firm = dataSource?.get<{ firm_name: string | null }>(
      'SELECT firm_name FROM kb_firms ORDER BY firm_id LIMIT 1',
    );
    return firm?.firm_name?.trim() ?? '';
  } catch {
    return '';
  }
}

/**
 * Housekeeping at start: lists the open company under its first firm's name, makes it the one to open next if none is
 * set, and deletes the leftovers of an interrupted restore.
 */
export function registerOpenCompany(userDataDir: string, livePath: string, dataSource: DataSource | undefined): string {
  const name = registerCompany(userDataDir, firstFirmName(dataSource), livePath);
  if (!readPointer(userDataDir)) writePointer(userDataDir, livePath);
  discardAbandonedStagingFiles(dirname(livePath), businessNamesDir(userDataDir));
  return name;
}
