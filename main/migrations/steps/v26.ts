import { step } from '../step';

/** The document that a return belongs to. */
export const V26Migration1752000000026 = step(26, [
  'alter table kb_transactions add column txn_return_date date default null',
  "alter table kb_transactions add column txn_return_ref_number varchar(50) default ''",
  'alter table kb_names add column is_party_details_sent integer default 0',
]);
