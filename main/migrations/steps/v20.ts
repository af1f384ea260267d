import { step } from '../step';

/** Display names, batch details, counts and descriptions of lines, additional cess and reverse charge. */
export const V20Migration1752000000020 = step(20, [
  "alter table kb_transactions add column txn_display_name varchar(256) default ''",
  'alter table kb_lineitems add column lineitem_mrp double default null',
  "alter table kb_lineitems add column lineitem_batch_number varchar(30) default ''",
  'alter table kb_lineitems add column lineitem_expiry_date datetime default null',
  'alter table kb_lineitems add column lineitem_manufacturing_date datetime default null',
  "alter table kb_lineitems add column lineitem_serial_number varchar(30) default ''",
  'alter table kb_lineitems add column lineitem_count double default null',
  "alter table kb_lineitems add column lineitem_description varchar(1024) default ''",
  'alter table kb_items add column item_additional_cess_per_unit double default null',
  'alter table kb_lineitems add column lineitem_additional_cess double default null',
  'alter table kb_transactions add column txn_reverse_charge integer default 0',
]);
