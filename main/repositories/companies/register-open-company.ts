import { existsSync } from 'node:fs';
import { readPointer, writePointer } from '@main/db/company-folders';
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

/** Lists the company that the start opened, under its first firm's name, and makes it the next start's when none is. */
export function registerOpenCompany(userDataDir: string, livePath: string, dataSource: DataSource | undefined): string {
  const name = registerCompany(userDataDir, firstFirmName(dataSource), livePath);
  const pointer = readPointer(userDataDir);
  if (!pointer || !existsSync(pointer)) writePointer(userDataDir, livePath);
  return name;
}
