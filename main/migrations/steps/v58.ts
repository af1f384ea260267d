/*
 * Turns the bank details of firms into payment accounts, then adds catalogue columns to items and
 * pictures and empties the old catalogue table. The bank columns must be added before the accounts
 * are made, because the new rows fill one of them.
 */
import type { SqliteConnection } from '@main/db/data-source';
import { exec, fetchAll, insertRowOnce } from '../helpers';
import { step } from '../step';

interface BankDetails {
  bank: string | null;
  /**
   * Never null, unlike its neighbours, since the query drops firms whose account number is null or
   * blank.
   */
  account: string;
  branch: string | null;
}

/** Makes a payment account of each firm's bank details, named by the account's number. */
function addBankAccounts(db: SqliteConnection): void {
  const firms = fetchAll<BankDetails>(
    db,
    `select firm_bank_name as bank, firm_bank_account_number as account, firm_bank_ifsc_code as branch
    from kb_firms where trim(firm_bank_account_number) <> '' order by firm_id`,
  );
  // Names are trimmed and put in lower case, so the check below also catches names that differ
  // only in case or outer spaces.
  const taken = new Set(
    fetchAll<{ name: string | null }>(db, 'select paymentType_name as name from kb_paymentTypes').map(({ name }) =>
      (name ?? '').trim().toLowerCase(),
    ),
  );
  for (const { bank, account, branch } of firms) {
    const number = account.trim();
    // If two firms share the account number 123, the one with the lower firm_id gets the name
    // "123" and the next one "123_1".
    const name = taken.has(number.toLowerCase()) ? `${number}_1` : number;
    insertRowOnce(db, 'kb_paymentTypes', {
      paymentType_name: name,
      paymentType_bankName: bank ?? '',
      paymentType_accountNumber: account,
      paymentType_type: 'BANK',
      pt_bank_ifsc_code: branch ?? '',
    });
    // Without this, a later firm with the same number would not see the account just made.
    taken.add(name.toLowerCase());
  }
}

/** Bank accounts from the firms' bank details, and what the online catalogue shows of items. */
export const V58Migration1752000000058 = step(58, (db) => {
  exec(db, "alter table kb_paymentTypes add column pt_bank_ifsc_code varchar(30) default ''");
  exec(db, "alter table kb_paymentTypes add column pt_bank_account_holder_name varchar(30) default ''");
  exec(db, "alter table kb_paymentTypes add column pt_bank_upi_id varchar(30) default ''");
  addBankAccounts(db);
  exec(db, 'alter table kb_items add column item_catalogue_status integer default 0');
  exec(db, 'alter table kb_items add column item_catalogue_sale_unit_price double default 0');
  exec(db, "alter table kb_items add column item_catalogue_description varchar(256) default ''");
  exec(db, 'alter table kb_item_images add column item_image_catalogue_sync_status integer default 0');
  exec(db, 'alter table kb_item_images add column item_image_is_dirty integer default 0');
  // Pictures without an item belonged to the catalogue alone, and the rows they hang on are
  // deleted below.
  exec(db, 'delete from kb_item_images where item_id is null');
  // A picture that still names its catalogue item would keep the catalogue from being emptied.
  exec(db, 'update kb_item_images set catalogue_item_id = null where catalogue_item_id is not null');
  exec(db, 'delete from kb_catalogue_items');
});
