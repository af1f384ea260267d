import { exec, fetchAll, writeSetting } from '../helpers';
import { step } from '../step';

/** Discounts of items. In a company that is older than they are, sale prices go on following the documents. */
export const V65Migration1752000000065 = step(65, (db) => {
  exec(db, 'alter table kb_items add column item_discount_type integer default 1');
  exec(db, 'alter table kb_items add column item_discount double default 0');
  const isNewCompany = fetchAll(db, 'select 1 from kb_firms limit 1').length === 0;
  if (!isNewCompany) writeSetting(db, 'BORVIK.UPDATESALEPRICEFROMTXNENABLED', '1');
});
