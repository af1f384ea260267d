import { step } from '../step';

/** Rounding off, the exempted tax code and the firms' estimate numbers. */
export const V22Migration1752000000022 = step(22, [
  'alter table kb_transactions add column txn_round_off_amount double default 0',
  "insert into kb_tax_code (tax_code_name, tax_rate, tax_code_type, tax_rate_type) values ('Exempted', 0, 0, 6)",
  "alter table kb_firms add column firm_estimate_prefix varchar(10) default ''",
  'alter table kb_firms add column firm_estimate_number integer default 0',
]);
