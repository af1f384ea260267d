/*
 * Carries one print setting over to a second key, creates the table of item batches, links lines
 * and adjustments to it, and recomputes the stored rate of tax groups. The columns that point to a
 * batch start as null, so existing rows belong to none.
 */
import { changeSetting, exec, readSetting } from '../helpers';
import { step } from '../step';

/** Batches of items, and the rates of tax groups. */
export const V29Migration1752000000029 = step(29, (db) => {
  if (readSetting(db, 'BORVIK.PRINTSHIPPINGADDRESSENABLED') === '1') {
    changeSetting(db, 'BORVIK.PRINTPARTYSHIPPINGADDRESS', '1');
  }
  exec(
    db,
    `create table if not exists kb_item_stock_tracking (
      ist_id integer primary key autoincrement,
      ist_batch_number varchar(30) default '',
      ist_serial_number varchar(30) default '',
      ist_mrp double default 0,
      ist_expiry_date datetime default null,
      ist_manufacturing_date datetime default null,
      ist_size varchar(100) default '',
      ist_item_id integer references kb_items(item_id),
      ist_current_quantity double default 0,
      ist_opening_quantity double default 0,
      ist_type integer default 0
    )`,
  );
  exec(db, "alter table kb_items add column item_description varchar(256) default ''");
  exec(db, "alter table kb_lineitems add column lineitem_size varchar(100) default ''");
  // With foreign keys switched on, SQLite accepts an added column with a references clause only if
  // its default is null.
  exec(
    db,
    'alter table kb_lineitems add column lineitem_ist_id integer default null references kb_item_stock_tracking(ist_id)',
  );
  exec(
    db,
    `alter table kb_item_adjustments
    add column item_adj_ist_id integer default null references kb_item_stock_tracking(ist_id)`,
  );
  // Each group, a row with tax_code_type 1, gets the sum of its members' rates: members of 14 and
  // 14 make 28. A group without members has no row in the subquery and keeps its rate.
  exec(
    db,
    `update kb_tax_code set tax_rate = members.rate
    from (
      select tax_mapping_group_id as group_id, total(tax_rate) as rate
      from kb_tax_mapping join kb_tax_code on tax_code_id = tax_mapping_code_id
      group by tax_mapping_group_id
    ) as members
    where tax_code_type = 1 and tax_code_id = members.group_id`,
  );
});
