import { step } from '../step';

/** Free quantities and e-way bill numbers. */
export const V31Migration1752000000031 = step(31, [
  'alter table kb_lineitems add column lineitem_free_quantity double default 0',
  "alter table kb_transactions add column txn_eway_bill_number varchar(50) default ''",
]);
