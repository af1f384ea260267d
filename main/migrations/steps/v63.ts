import { orZero } from '@main/db/sql';
import { step } from '../step';

/** Items whose batches say nothing are not tracked, and categories of expenses have no balance. */
export const V63Migration1752000000063 = step(63, [
  `update kb_items set item_ist_type = 0
  where item_ist_type = 1 and item_id not in (
    select ist_item_id from kb_item_stock_tracking
    where ist_item_id is not null and (
      ist_batch_number <> '' or ist_serial_number <> '' or ${orZero('ist_mrp')} <> 0
      or ist_expiry_date is not null or ist_manufacturing_date is not null or ist_size <> ''
    )
  )`,
  'update kb_names set amount = 0 where name_type = 2',
]);
