import { step } from '../step';

/** Closed links, for a file that was left without their table. */
export const V48Migration1752000000048 = step(48, [
  `create table if not exists kb_closed_link_txn_table (
    closed_link_txn_id integer primary key autoincrement,
    closed_link_txn_amount double default 0,
    closed_link_txn_type integer,
    closed_link_txn_date date,
    closed_link_txn_ref_number varchar(50) default '',
    txn_links_closed_txn_name_id integer default null references kb_names(name_id)
  )`,
]);
