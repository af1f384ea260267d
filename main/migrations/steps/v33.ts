/*
 * Adds an open balance and a payment status to transactions and creates the table that links them
 * in pairs. The balances are filled first because the status is worked out from them: 3 when
 * nothing is open, 2 when a document is open but has some cash paid, and otherwise the column's
 * default of 1. Amounts up to 0.000001 count as zero, which absorbs rounding in doubles.
 */
import { orZero } from '@main/db/sql';
import { step } from '../step';

const payments = '3, 4';
/**
 * These types take their open amount from txn_balance_amount, whereas payments take cash plus
 * discount: 90 in cash with a discount of 10 starts with 100 open.
 */
const documents = '1, 2, 21, 23, 24, 27, 28, 7, 6, 5';

/** What is still open of a document or payment, and the links between them. */
export const V33Migration1752000000033 = step(33, [
  'alter table kb_transactions add column txn_current_balance double default 0',
  'alter table kb_transactions add column txn_payment_status integer default 1',
  "alter table kb_firms add column firm_cash_in_prefix varchar(10) default ''",
  `create table if not exists kb_txn_links (
    txn_links_id integer primary key autoincrement,
    txn_links_txn_1_id integer references kb_transactions(txn_id),
    txn_links_txn_2_id integer references kb_transactions(txn_id),
    txn_links_amount double default 0,
    txn_links_txn_1_type integer,
    txn_links_txn_2_type integer
  )`,
  `update kb_transactions set txn_current_balance = ${orZero('txn_balance_amount')} where txn_type in (${documents})`,
  `update kb_transactions set txn_current_balance = ${orZero('txn_cash_amount')} + ${orZero('txn_discount_amount')}
  where txn_type in (${payments})`,
  `update kb_transactions set txn_payment_status = 3
  where txn_type in (${documents}, ${payments}) and txn_current_balance <= 0.000001`,
  `update kb_transactions set txn_payment_status = 2
  where txn_type in (${documents}) and txn_current_balance > 0.000001 and ${orZero('txn_cash_amount')} > 0.000001`,
  `update kb_settings set setting_value = 'Payment Receipt'
  where setting_key = 'BORVIK.CUSTOMNAMEFORCASHIN' and setting_value = 'Cash-In'`,
  `update kb_settings set setting_value = 'Payment Out'
  where setting_key = 'BORVIK.CUSTOMNAMEFORCASHOUT' and setting_value = 'Cash-Out'`,
]);
