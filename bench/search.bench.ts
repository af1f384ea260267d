import { initDataSource } from '@main/company-file/open-company';
import { getRequiredDataSource } from '@main/db/data-source';
import { searchGlobal } from '@main/repositories/search/search-global';
import { bigCompanyFile } from './big-company';
import { best, type Report } from './report';

export default async function measureSearch(report: Report): Promise<void> {
  const company = await initDataSource(await bigCompanyFile());
  report(
    'Search 100,000 documents for a common text',
    await best(() => searchGlobal(getRequiredDataSource(), 'party')),
    20,
  );
  report(
    'Search them for a text that none holds',
    await best(() => searchGlobal(getRequiredDataSource(), 'no such text')),
    50,
  );
  company.destroy();
}
