/*
 * Creates the payment terms, fills in five of them and gives existing transactions a due date and
 * a term. The table and its rows come first because the transactions refer to them.
 */
import { exec, insertRowOnce, readSetting, writeSetting } from '../helpers';
import { step } from '../step';

const terms = [
  ['Due on Receipt', 0],
  ['Net 15', 15],
  ['Net 30', 30],
  ['Net 45', 45],
  ['Net 60', 60],
] as const;

/** Payment terms. Every document but orders and challans becomes due on its own day. */
export const V43Migration1752000000043 = step(43, (db) => {
  exec(
    db,
    `create table if not exists kb_payment_terms (
      payment_term_id integer primary key autoincrement,
      term_name varchar(50) unique,
      term_days integer unique,
      is_default integer default 0
    )`,
  );
  // The ids follow the order of the list, so "Due on Receipt" gets id 1, which the update of
  // transactions below relies on, and is the only default.
  for (const [index, [name, days]] of terms.entries()) {
    insertRowOnce(db, 'kb_payment_terms', {
      payment_term_id: index + 1,
      term_name: name,
      term_days: days,
      is_default: index === 0 ? 1 : 0,
    });
  }
  exec(
    db,
    `alter table kb_transactions
    add column txn_payment_term_id integer default null references kb_payment_terms(payment_term_id)`,
  );
  exec(
    db,
    'update kb_transactions set txn_due_date = txn_date, txn_payment_term_id = 1 where txn_type not in (24, 28, 30)',
  );
  const billToBill = readSetting(db, 'BORVIK.BILLTOBILLENABLED') === '1';
  writeSetting(db, 'BORVIK.PAYMENTTERMINFORMATIONENABLED', billToBill ? '1' : '0');
});
