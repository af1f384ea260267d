import { step } from '../step';

/** The state half that one tax group of 28 % was stored without. */
export const V30Migration1752000000030 = step(30, [
  `insert into kb_tax_mapping (tax_mapping_group_id, tax_mapping_code_id)
  select 28, 14
  where exists (select 1 from kb_tax_code
      where tax_code_id = 28 and tax_code_name = 'GST@28%' and tax_code_type = 1 and tax_rate = 28)
    and exists (select 1 from kb_tax_code
      where tax_code_id = 14 and tax_code_name = 'SGST@14%' and tax_code_type = 0 and tax_rate = 14)
    and exists (select 1 from kb_tax_code
      where tax_code_id = 7 and tax_code_name = 'CGST@14%' and tax_code_type = 0 and tax_rate = 14)
    and (select group_concat(tax_mapping_code_id) from kb_tax_mapping where tax_mapping_group_id = 28) = '7'`,
]);
