import { searchGlobal } from '@main/repositories/search/search-global';
import { inBigCompany } from './big-company';
import { best, type Report } from './report';

export default function measureSearch(report: Report): Promise<void> {
  return inBigCompany(async (company) => {
    report('Search 100,000 documents for a common text', await best(() => searchGlobal(company, 'party')), 20);
    report('Search them for a text that none holds', await best(() => searchGlobal(company, 'no such text')), 50);
  });
}
