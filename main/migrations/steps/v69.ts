import { step } from '../step';

/** When an adjustment was made, which puts it in its place among the entries of its day. */
export const V69Migration1752000000069 = step(69, [
  'alter table kb_bank_adjustments add column bank_adj_date_created datetime default null',
  'alter table kb_cash_adjustments add column cash_adj_date_created datetime default null',
]);
