import { exec } from '../helpers';
import { step } from '../step';
import { renameState } from './state-names';

/** Descriptions of firms, generated e-way bills, and a state that was joined with another. */
export const V57Migration1752000000057 = step(57, (db) => {
  exec(db, "alter table kb_firms add column firm_description varchar(256) default ''");
  exec(db, 'alter table kb_transactions add column txn_eway_bill_api_generated integer default 0');
  exec(db, 'alter table kb_transactions add column txn_eway_bill_generated_date datetime default null');
  renameState(db, 'Dadra & Nagar Haveli', 'Dadra & Nagar Haveli & Daman & Diu');
});
