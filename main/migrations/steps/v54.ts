/*
 * Creates the tables for loan accounts and their transactions, then cleans up batch dates both in
 * stock tracking and on transaction lines. Unreadable dates become null first, and after that the
 * dates of a kind whose setting is month_year are moved to the start of their month.
 */
import type { SqliteConnection } from '@main/db/data-source';
import { exec, readSetting } from '../helpers';
import { step } from '../step';

/**
 * Both tables hold a copy of each date, so a cleanup has to cover all four columns to keep them in
 * step.
 */
const batchDates = [
  ['kb_item_stock_tracking', 'ist_expiry_date'],
  ['kb_item_stock_tracking', 'ist_manufacturing_date'],
  ['kb_lineitems', 'lineitem_expiry_date'],
  ['kb_lineitems', 'lineitem_manufacturing_date'],
] as const;

/** Puts the dates of a batch on the first of their month. */
function startMonths(db: SqliteConnection, batchColumn: string, lineColumn: string): void {
  // The first eight characters are the year and month with their dashes: "2024-07-15" gives
  // "2024-07-" and then "2024-07-01". Null and empty dates fail the comparison and stay as they
  // are.
  exec(
    db,
    `update kb_item_stock_tracking set ${batchColumn} = substr(${batchColumn}, 1, 8) || '01' where ${batchColumn} <> ''`,
  );
  // Lines keep a time of day after the date, so the same day becomes "2024-07-01 00:00:00" here.
  exec(
    db,
    `update kb_lineitems set ${lineColumn} = substr(${lineColumn}, 1, 8) || '01 00:00:00' where ${lineColumn} <> ''`,
  );
}

/** Loans, and the dates of batches in one form. */
export const V54Migration1752000000054 = step(54, (db) => {
  exec(
    db,
    `create table if not exists loan_accounts (
      loan_account_id integer not null primary key autoincrement,
      loan_account_name text not null unique,
      lender text,
      account_number text,
      firm_id integer not null references kb_firms(firm_id),
      loan_desc text,
      opening_bal double not null,
      opening_date date not null,
      loan_created_date datetime not null,
      loan_modified_date datetime not null,
      interest_rate double,
      term_duration integer,
      created_by integer default null references urp_users(user_id),
      updated_by integer default null references urp_users(user_id)
    )`,
  );
  exec(
    db,
    `create table if not exists loan_transactions (
      loan_txn_id integer not null primary key autoincrement,
      loan_account_id integer not null references loan_accounts(loan_account_id),
      loan_txn_type integer not null,
      principal_amount double not null,
      interest_amount double not null,
      payment_acc_id integer not null references kb_paymentTypes(paymentType_id),
      txn_date datetime not null,
      loan_txn_created_date datetime not null,
      loan_txn_modified_date datetime not null,
      txn_desc text,
      txn_desc_image_id integer default null references kb_images(image_id),
      created_by integer default null references urp_users(user_id),
      updated_by integer default null references urp_users(user_id)
    )`,
  );
  for (const [table, column] of batchDates) {
    // Text such as "NaN-NaN-NaN" is what a failed date conversion leaves behind. The match is
    // case-sensitive and needs the text at the very start.
    exec(db, `update ${table} set ${column} = null where ${column} glob 'NaN*'`);
  }
  // Each kind of date has its own setting, so expiry dates may be moved while manufacturing dates
  // keep their day, or the other way round.
  if (readSetting(db, 'BORVIK.EXPIRYDATETYPE') === 'month_year') {
    startMonths(db, 'ist_expiry_date', 'lineitem_expiry_date');
  }
  if (readSetting(db, 'BORVIK.MANUFACTURINGDATETYPE') === 'month_year') {
    startMonths(db, 'ist_manufacturing_date', 'lineitem_manufacturing_date');
  }
});
