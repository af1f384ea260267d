/*
 * Moves prefixes out of transactions and firms into a table of their own and fills in the parties
 * of closed links. The prefixes found on transactions are collected first, then each transaction
 * is pointed at its row by firm, type and text, and last the firms' own prefixes are added or
 * marked as default. The except clause also removes duplicates, which the unique constraint would
 * reject.
 */
import { step } from '../step';
import { fillPartyOfClosedLinks } from './closed-links';

/**
 * Pairs a transaction type with the firm column that holds its prefix. If invoices of firm 1
 * already brought in "A/" and the firm's own invoice prefix is "A/" too, the conflict clause marks
 * that row as default and adds no second one.
 */
const firmPrefixes = [
  [1, 'firm_invoice_prefix'],
  [27, 'firm_estimate_prefix'],
  [3, 'firm_cash_in_prefix'],
  [30, 'firm_delivery_challan_prefix'],
] as const;

/** The parties of closed links, and prefixes in a table of their own. */
export const V46Migration1752000000046 = step(46, [
  `alter table kb_cheque_status
  add column cheque_closed_txn_ref_id integer default null references kb_closed_link_txn_table(closed_link_txn_id)`,
  'alter table kb_closed_link_txn_table add column closed_link_txn_name_id integer default null',
  `alter table kb_closed_link_txn_table
  add column txn_links_closed_txn_name_id integer default null references kb_names(name_id)`,
  fillPartyOfClosedLinks('closed_link_txn_name_id'),
  'update kb_item_stock_tracking set ist_type = 0 where ist_type = 1',
  `create table if not exists kb_prefix (
    prefix_id integer primary key autoincrement,
    prefix_firm_id integer references kb_firms(firm_id),
    prefix_txn_type integer default 1,
    prefix_value varchar(50) default '',
    prefix_is_default integer default 0,
    unique (prefix_firm_id, prefix_txn_type, prefix_value)
  )`,
  `insert into kb_prefix (prefix_firm_id, prefix_txn_type, prefix_value)
  select txn_firm_id, txn_type, txn_invoice_prefix from kb_transactions
  where txn_type in (1, 3, 27, 30) and txn_invoice_prefix <> ''
  except select prefix_firm_id, prefix_txn_type, prefix_value from kb_prefix`,
  'alter table kb_transactions add column txn_prefix_id integer default null references kb_prefix(prefix_id)',
  `update kb_transactions set txn_prefix_id = prefix_id
  from kb_prefix
  where prefix_firm_id = txn_firm_id and prefix_txn_type = txn_type and prefix_value = txn_invoice_prefix
    and txn_invoice_prefix <> ''`,
  ...firmPrefixes.map(
    ([type, column]) =>
      `insert into kb_prefix (prefix_firm_id, prefix_txn_type, prefix_value, prefix_is_default)
      select firm_id, ${type}, ${column}, 1 from kb_firms where ${column} <> ''
      on conflict (prefix_firm_id, prefix_txn_type, prefix_value) do update set prefix_is_default = 1`,
  ),
]);
