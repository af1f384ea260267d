/*
 * Adds the tax code VAT@0% when the country is one of six codes, the tax setup is marked as
 * completed and no code has that name in upper or lower case.
 */
import { fetchAll, readSetting } from '../helpers';
import { step } from '../step';
import { insertTaxCode, OTHER_TAX, RATE } from './tax-codes';

const gulfStates = ['AE', 'SA', 'OM', 'QA', 'BH', 'KW'];

/** The zero rate of the Gulf states. */
export const V35Migration1752000000035 = step(35, (db) => {
  if (!gulfStates.includes(readSetting(db, 'BORVIK.USERCOUNTRY') ?? '')) return;
  if (readSetting(db, 'BORVIK.TAXSETUPCOMPLETED') !== '1') return;
  const held = fetchAll(db, "select 1 from kb_tax_code where lower(tax_code_name) = 'vat@0%'");
  if (held.length === 0) insertTaxCode(db, ['VAT@0%', 0, RATE, OTHER_TAX]);
});
