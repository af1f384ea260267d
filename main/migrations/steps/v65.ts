import { exec, writeSetting } from '../helpers';
import { step } from '../step';

/** Discounts of items, and sale prices that follow the documents. */
export const V65Migration1752000000065 = step(65, (db) => {
  exec(db, 'alter table kb_items add column item_discount_type integer default 1');
  exec(db, 'alter table kb_items add column item_discount double default 0');
  writeSetting(db, 'BORVIK.UPDATESALEPRICEFROMTXNENABLED', '1');
});
