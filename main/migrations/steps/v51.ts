import { orZero } from '@main/db/sql';
import { step } from '../step';

/** Prices with or without their tax, and the discounts of lines in percent. */
export const V51Migration1752000000051 = step(51, [
  'alter table kb_transactions add column txn_tax_inclusive integer default 2',
  'alter table kb_items add column item_tax_type_purchase integer default 2',
  'alter table kb_lineitems add column lineitem_discount_percent double default 0',
  `update kb_lineitems set lineitem_discount_percent = lineitem_discount_amount * 100.0 / (priceperunit * quantity)
  where ${orZero('quantity')} > 0 and ${orZero('priceperunit')} > 0 and ${orZero('lineitem_discount_amount')} > 0`,
]);
