import type { SqliteConnection } from '@main/db/data-source';
import { exec, fetchAll, readSetting } from '../helpers';
import { step } from '../step';

/** The payment account that a setting names, if there is one. */
function accountOf(db: SqliteConnection, key: string): number | null {
  const [account] = fetchAll<{ id: number }>(
    db,
    'select paymentType_id as id from kb_paymentTypes where paymentType_id = ?',
    readSetting(db, key) ?? null,
  );
  return account?.id ?? null;
}

/** Each firm has its own bank accounts for printing and collecting; money moves between parties. */
export const V64Migration1752000000064 = step(64, (db) => {
  for (const column of ['firm_invoice_printing_bank_id', 'firm_collect_payment_bank_id']) {
    exec(
      db,
      `alter table kb_firms add column ${column} integer default null
      references kb_paymentTypes(paymentType_id) on delete set default`,
    );
  }
  const printing = accountOf(db, 'BORVIK.INVOICEPRINTBANKID');
  const collecting = accountOf(db, 'BORVIK.ONLINEPAYMENTBANKID');
  if (printing || collecting) {
    exec(
      db,
      'update kb_firms set firm_invoice_printing_bank_id = ?, firm_collect_payment_bank_id = ?',
      printing,
      collecting,
    );
  }
  exec(
    db,
    `create table if not exists party_to_party_transfer (
      p_txn_id integer primary key autoincrement,
      p_amount double,
      p_received_txn_id integer references kb_transactions(txn_id),
      p_paid_txn_id integer references kb_transactions(txn_id),
      p_txn_date_created datetime default current_timestamp,
      p_txn_date_modified datetime default current_timestamp,
      p_txn_description varchar(1024),
      p_txn_date date,
      p_txn_image_id integer default null references kb_images(image_id),
      p_txn_firm_id integer default null references kb_firms(firm_id)
    )`,
  );
  exec(db, 'update kb_transactions set txn_payment_status = 1 where txn_type = 29');
});
