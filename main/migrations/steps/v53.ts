import { step } from '../step';

/** Pictures of items. */
export const V53Migration1752000000053 = step(53, [
  `create table if not exists kb_item_images (
    item_image_id integer primary key autoincrement,
    item_id integer references kb_items(item_id),
    item_image_bitmap blob
  )`,
]);
