import { step } from '../step';

/** Items of the online catalogue. */
export const V55Migration1752000000055 = step(55, [
  `create table if not exists kb_catalogue_items (
    catalogue_item_id integer primary key autoincrement,
    item_id integer,
    catalogue_item_name varchar(256),
    catalogue_item_code varchar(32),
    catalogue_item_description varchar(1024),
    catalogue_item_sale_unit_price double,
    catalogue_item_category_name varchar(1024)
  )`,
  `alter table kb_item_images
  add column catalogue_item_id integer default null references kb_catalogue_items(catalogue_item_id)`,
]);
