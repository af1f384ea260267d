import { step } from '../step';

/** The day of each party's last document. */
export const V50Migration1752000000050 = step(50, [
  'alter table kb_names add column name_last_txn_date datetime default null',
  `update kb_names set name_last_txn_date = latest.day
  from (select txn_name_id, max(txn_date) as day from kb_transactions group by txn_name_id) as latest
  where name_id = latest.txn_name_id`,
]);
