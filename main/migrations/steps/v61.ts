import { step } from '../step';

/** Checked tax numbers, and pictures of bank entries. */
export const V61Migration1752000000061 = step(61, [
  'alter table kb_names add column name_verified_gstin integer default 0',
  'alter table kb_bank_adjustments add column bank_adj_image_id integer default null references kb_images(image_id)',
]);
