import type { SqliteConnection } from '@main/db/data-source';
import { insertRowOnce } from '../helpers';

export const RATE = 0;
export const GROUP = 1;
export const SGST = 1;
export const CGST = 2;
export const IGST = 3;
export const OTHER_TAX = 4;

type TaxCode = readonly [name: string, rate: number, codeType: number, rateType: number | null];

export const insertTaxCode = (db: SqliteConnection, [name, rate, codeType, rateType]: TaxCode): number =>
  insertRowOnce(db, 'kb_tax_code', {
    tax_code_name: name,
    tax_rate: rate,
    tax_code_type: codeType,
    tax_rate_type: rateType,
  });

/** Adds tax codes in their order; a group takes the central and state rates added before it as its members. */
export function insertTaxCodes(db: SqliteConnection, codes: readonly TaxCode[]): void {
  let members: number[] = [];
  for (const code of codes) {
    const id = insertTaxCode(db, code);
    if (!id) continue;
    const [, , codeType, rateType] = code;
    if (codeType === GROUP) {
      for (const member of members) {
        insertRowOnce(db, 'kb_tax_mapping', { tax_mapping_group_id: id, tax_mapping_code_id: member });
      }
      members = [];
    } else if (rateType === SGST || rateType === CGST) members.push(id);
  }
}
