import { exec, renameValue } from '../helpers';
import { step } from '../step';
import { renameState } from './state-names';

/** Input tax credit, registered customers and the one Andhra Pradesh. */
export const V23Migration1752000000023 = step(23, (db) => {
  exec(db, 'alter table kb_transactions add column txn_itc_applicable integer default 0');
  exec(db, 'alter table kb_lineitems add column lineitem_itc_applicable integer default 0');
  exec(db, 'alter table kb_names add column name_customer_type integer default 0');
  exec(db, 'update kb_names set name_customer_type = 1 where length(name_gstin_number) > 1');
  renameState(db, 'Andhra Pradesh (New)', 'Andhra Pradesh');
  renameValue(db, 'kb_transactions', 'txn_place_of_supply', '0', '');
});
