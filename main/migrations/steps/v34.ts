import { step } from '../step';

/** Placeholders for linked documents that closing the books has removed. */
export const V34Migration1752000000034 = step(34, [
  `create table if not exists kb_closed_link_txn_table (
    closed_link_txn_id integer primary key autoincrement,
    closed_link_txn_amount double default 0,
    closed_link_txn_type integer,
    closed_link_txn_date date,
    closed_link_txn_ref_number varchar(50) default ''
  )`,
  `alter table kb_txn_links
  add column txn_links_closed_txn_ref_id integer default null references kb_closed_link_txn_table(closed_link_txn_id)`,
]);
