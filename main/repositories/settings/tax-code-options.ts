import type { DataSource } from '@main/db/data-source';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import { TaxCodeConstants } from '@shared/vocabulary/tax-codes';
import { TaxRatesRepository } from './tax-rates';

/** The taxes as the lines of a document choose among them. */
export function listTaxCodeOptions(db: DataSource): TaxCodeOption[] {
  const pairs = TaxRatesRepository.mappings(db).filter(({ codeId }) => codeId > 0);
  const membersOf = (id: number) => pairs.filter(({ groupId }) => groupId === id).map(({ codeId }) => codeId);
  return db
    .all<TaxCodeOption>(
      `SELECT tax_code_id AS id, ifnull(tax_code_name, '') AS name, ifnull(tax_rate, 0) AS rate,
         tax_rate_type AS rateType, ifnull(tax_code_type, 0) AS taxType
       FROM kb_tax_code ORDER BY tax_code_id`,
    )
    .map((code) => (code.taxType === TaxCodeConstants.taxGroup ? { ...code, members: membersOf(code.id) } : code));
}
