import { step } from '../step';

/** Expenses name their category apart from a party. */
export const V60Migration1752000000060 = step(60, [
  'alter table kb_transactions add column txn_category_id integer default null references kb_names(name_id)',
  'alter table kb_names add column name_expense_type varchar(32) default null',
  `update kb_transactions set txn_category_id = txn_name_id, txn_name_id = null
  where txn_type = 7 and txn_category_id is null`,
  'update kb_transactions set txn_payment_status = 3 where txn_type = 7',
  "update kb_names set name_expense_type = '2' where name_type = 2 and name_expense_type is null",
  `alter table kb_closed_link_txn_table
  add column txn_links_closed_txn_category_id integer default null references kb_names(name_id)`,
  `update kb_closed_link_txn_table
  set txn_links_closed_txn_category_id = txn_links_closed_txn_name_id, txn_links_closed_txn_name_id = null
  where closed_link_txn_type = 7 and txn_links_closed_txn_category_id is null`,
]);
