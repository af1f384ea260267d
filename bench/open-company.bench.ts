import { existsSync, mkdirSync, renameSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { initDataSource } from '@main/db/open-company';
import { makeBigCompany } from './big-company';
import { best, type Report } from './report';

const folder = join(tmpdir(), 'borvik-bench');
const company = join(folder, 'big-company.vkf');

export default async function measureOpenCompany(report: Report): Promise<void> {
  if (!existsSync(company)) {
    mkdirSync(folder, { recursive: true });
    await makeBigCompany(`${company}.new`);
    renameSync(`${company}.new`, company);
  }
  const open = async () => (await initDataSource(company, { setActive: false })).destroy();
  report('Open a company of 100,000 documents', await best(open));
}
