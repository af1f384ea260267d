import { step } from '../step';

/** The firms' accounts for instant payments. */
export const V49Migration1752000000049 = step(49, [
  "alter table kb_firms add column firm_upi_bank_account_number varchar(18) default ''",
  "alter table kb_firms add column firm_upi_bank_ifsc_code varchar(11) default ''",
]);
