import { step } from '../step';

/** The buyer's purchase order. */
export const V24Migration1752000000024 = step(24, [
  'alter table kb_transactions add column txn_po_date date default null',
  "alter table kb_transactions add column txn_po_ref_number varchar(50) default ''",
]);
