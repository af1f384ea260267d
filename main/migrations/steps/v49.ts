import { step } from '../step';

/** The firms' accounts for instant payments. */
export const v49 = step(49, [
  "alter table kb_firms add column firm_upi_bank_account_number varchar(18) default ''",
  "alter table kb_firms add column firm_upi_bank_ifsc_code varchar(11) default ''",
]);
