import { changeSetting, exec, readSetting } from '../helpers';
import { step } from '../step';

/** The names of returns, and the place of supply. */
export const V21Migration1752000000021 = step(21, (db) => {
  exec(
    db,
    `create table if not exists kb_log (
      log_id integer primary key autoincrement,
      reason varchar(1024) default '',
      details varchar(1024) default ''
    )`,
  );
  changeSetting(db, 'BORVIK.CUSTOMNAMEFORSALERETURN', 'Credit Note');
  changeSetting(db, 'BORVIK.CUSTOMNAMEFORPURCHASERETURN', 'Debit Note');
  exec(db, 'alter table kb_lineitems add column lineitem_total_amount_edited integer default 0');
  exec(db, "alter table kb_transactions add column txn_place_of_supply varchar(1000) default ''");
  if (readSetting(db, 'BORVIK.GSTENABLED') === '1') changeSetting(db, 'BORVIK.ENABLEPLACEOFSUPPLY', '1');
});
