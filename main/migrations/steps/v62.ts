import { orZero } from '@main/db/sql';
import { step } from '../step';

const emptyBatches = `select ist_id from kb_item_stock_tracking
  where coalesce(ist_batch_number, '') = '' and coalesce(ist_serial_number, '') = '' and coalesce(ist_size, '') = ''
    and ${orZero('ist_mrp')} = 0 and ist_expiry_date is null and ist_manufacturing_date is null`;

/** Serial numbers, and the batches of stock adjustments in a table of their own. */
export const V62Migration1752000000062 = step(62, [
  `alter table kb_item_adjustments
  add column item_adj_unit_id integer default null references kb_item_units(unit_id)`,
  `alter table kb_item_adjustments
  add column item_adj_unit_mapping_id integer default null references kb_item_units_mapping(unit_mapping_id)`,
  'alter table kb_item_adjustments add column item_adj_is_serialized integer default 0',
  'alter table kb_lineitems add column lineitem_is_serialized integer default 0',
  'alter table kb_items add column item_ist_type integer default 0',
  `create table if not exists kb_serial_details (
    serial_id integer primary key autoincrement,
    serial_item_id integer default null references kb_items(item_id),
    serial_number varchar(256) default '',
    serial_current_quantity double default 0
  )`,
  `create table if not exists kb_serial_mapping (
    serial_mapping_id integer primary key autoincrement,
    serial_mapping_serial_id integer default null references kb_serial_details(serial_id),
    serial_mapping_lineitem_id integer default null references kb_lineitems(lineitem_id),
    serial_mapping_adj_id integer default null references kb_item_adjustments(item_adj_id)
  )`,
  `create table if not exists kb_adjustment_ist_mapping (
    adjustment_ist_mapping_id integer primary key autoincrement,
    adjustment_ist_mapping_ist_id integer default null references kb_item_stock_tracking(ist_id),
    adjustment_ist_mapping_adjustment_id integer default null references kb_item_adjustments(item_adj_id),
    adjustment_ist_mapping_qty double default 0
  )`,
  `update kb_item_adjustments set item_adj_ist_id = null where item_adj_ist_id in (${emptyBatches})`,
  `update kb_lineitems set lineitem_ist_id = null where lineitem_ist_id in (${emptyBatches})`,
  `insert into kb_adjustment_ist_mapping
    (adjustment_ist_mapping_ist_id, adjustment_ist_mapping_adjustment_id, adjustment_ist_mapping_qty)
  select item_adj_ist_id, item_adj_id, item_adj_quantity
  from kb_item_adjustments
  where item_adj_type <> 10 and item_adj_ist_id is not null and ${orZero('item_adj_quantity')} > 0
  union
  select ist_id, item_adj_id, ist_opening_quantity
  from kb_item_adjustments join kb_item_stock_tracking on ist_item_id = item_adj_item_id
  where item_adj_type = 10 and ist_type = 1
  order by 1, 2`,
  `update kb_items set item_ist_type = 1
  where item_id in (select ist_item_id from kb_item_stock_tracking)`,
  'update kb_item_adjustments set item_adj_ist_id = null where item_adj_ist_id is not null',
  'update kb_item_stock_tracking set ist_opening_quantity = 0',
  `update kb_settings set setting_value = 'Model No.'
  where setting_key = 'BORVIK.ITEMSERIALNUMBERVALUE'
    and exists (
      select 1 from kb_settings where setting_key = 'BORVIK.ITEMSERIALNUMBERENABLED' and setting_value = '0'
    )`,
  'delete from kb_settings where setting_key is null',
  'update kb_transactions set txn_payment_status = 3 where txn_type = 7 and txn_payment_status = 0',
  `update kb_settings set setting_value = '0'
  where setting_key in ('BORVIK.CATALOGUEDELIVERYCHARGETYPE', 'BORVIK.CATALOGUECUSTOMCHARGETYPE')
    and setting_value = ''`,
]);
