import { step } from '../step';

/** What kind of business a firm is. */
export const V56Migration1752000000056 = step(56, [
  'alter table kb_firms add column firm_business_type integer default 0',
  "alter table kb_firms add column firm_business_category varchar(50) default ''",
]);
