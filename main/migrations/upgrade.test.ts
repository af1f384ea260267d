import { join } from 'node:path';
import { initDataSource, preUpgradeCopyOf } from '@main/company-file/open-company';
import { readSqliteUserVersion } from '@main/company-file/safe-copy';
import type { DataSource } from '@main/db/data-source';
import { newCompany, oldCompany } from '@main/testing/companies';
import { installForTests } from '@main/testing/installation';
import { expect, test } from 'vitest';
import { CURRENT_SCHEMA_VERSION } from '.';
import { getUserVersion } from './helpers';
import { recordStepsUpTo, runMigrations } from './runner';

const dataFolder = installForTests();

/** A company file of that version with these rows, as the program opens it. */
async function upgraded(version: number, oldRows: string): Promise<DataSource> {
  const path = join(dataFolder(), 'shop.vkf');
  const old = oldCompany(version, path);
  old.db.exec(oldRows);
  old.destroy();
  return initDataSource(path);
}

/** Every table with its columns and references. */
const schemaOf = (ds: DataSource) =>
  ds.all(
    `select t.name as tableName,
      (select json_group_array(name) from (select name from pragma_table_info(t.name) order by name)) as columns,
      (select json_group_array(reference) from (
        select "from" || ' ' || "table" || ' ' || "to" || ' ' || on_delete as reference
        from pragma_foreign_key_list(t.name) order by 1
      )) as refs
    from sqlite_schema t where t.type = 'table' and t.name not like 'sqlite%' order by t.name`,
  );

/** What a company holds, table by table. */
const contentsOf = (ds: DataSource) =>
  Object.fromEntries(
    ds.db
      .prepare(
        "select name from sqlite_schema where type = 'table' and name not like 'kb_fts%' and name not like 'sqlite%'",
      )
      .pluck()
      .all()
      .map((table) => [table, ds.all(`select * from ${table}`)]),
  );

test.each([16, 24, 40, 57, 67])('a file of version %i opens with the schema of a new one', async (version) => {
  const path = join(dataFolder(), 'shop.vkf');
  const old = oldCompany(version, path);
  const current = newCompany();
  expect(schemaOf(old)).not.toEqual(schemaOf(current));
  old.destroy();

  const opened = await initDataSource(path, { setActive: false });
  expect(readSqliteUserVersion(preUpgradeCopyOf(path))).toBe(version);
  expect(getUserVersion(opened.db)).toBe(CURRENT_SCHEMA_VERSION);
  expect(schemaOf(opened)).toEqual(schemaOf(current));
  expect(rows(opened, 'select name from migrations')).toEqual(rows(current, 'select name from migrations'));
  const contents = contentsOf(opened);
  opened.destroy();

  const again = await initDataSource(path, { setActive: false });
  expect(contentsOf(again)).toEqual(contents);
  again.destroy();
});

/** What a company holds, but for the moments at which its rows were written and the order in which its settings were. */
function rowsOf(ds: DataSource) {
  const settings = ds.values('select setting_key, setting_value from kb_settings order by setting_key');
  const rows = JSON.stringify({ ...contentsOf(ds), kb_settings: settings });
  return JSON.parse(rows.replaceAll(/"\d{4}-\d\d-\d\d \d\d:\d\d:\d\d"/g, '"a moment"'));
}

test('a released file gets every column and every first row that a new one has', async () => {
  const path = join(dataFolder(), 'shop.vkf');
  oldCompany(68, path).destroy();
  const opened = await initDataSource(path, { setActive: false });
  const current = await initDataSource(join(dataFolder(), 'new.vkf'), { setActive: false });
  expect(schemaOf(opened)).toEqual(schemaOf(current));
  expect(rowsOf(opened)).toEqual(rowsOf(current));
  opened.destroy();
  current.destroy();
});

test('an old file that is opened twice at once is upgraded once', async () => {
  const path = join(dataFolder(), 'shop.vkf');
  oldCompany(57, path).destroy();
  const both = await Promise.all([1, 2].map(() => initDataSource(path, { setActive: false })));
  for (const opened of both) opened.destroy();
  expect(readSqliteUserVersion(preUpgradeCopyOf(path))).toBe(57);
});

/** A query's rows as lists of values. */
const rows = (ds: DataSource, sql: string) => ds.db.prepare(sql).raw().all();

const setting = (ds: DataSource, key: string) =>
  ds.get<{ value: string }>('select setting_value as value from kb_settings where setting_key = ?', key)?.value;

test('documents of version 16 get tax codes, open balances, prefixes and categories', async () => {
  const ds = await upgraded(
    16,
    `
    delete from kb_settings;
    insert into kb_settings (setting_key, setting_value) values
      ('BORVIK.USERCOUNTRY', 'UAE'), ('BORVIK.CUSTOMNAMEFORCASHIN', 'Cash-In'), ('BORVIK.GST ENABLED', '1'),
      ('BORVIK.PRIVACYMODE', '1');
    delete from kb_item_units_mapping;
    delete from kb_item_units;
    insert into kb_item_units (unit_name, unit_short_name) values ('Kilogram', 'kg'), ('Boxes of 12', 'BOX');
    delete from kb_txn_message_config where txn_type > 24 or txn_field_id = 14;
    update kb_txn_message_config set txn_field_value = 'Thanks for your purchase with us!!Purchase Details:'
    where txn_type = 1 and txn_field_id = 11;
    insert into kb_firms (firm_id, firm_name, firm_state, firm_invoice_prefix) values
      (1, 'Shop', 'Orissa', 'INV'), (2, 'Branch', 'Select Your State', 'B');
    insert into kb_names (name_id, full_name, name_state, name_gstin_number) values
      (100, 'Ali', 'Pondicherry', '29ABC'), (101, 'Sana', 'Chhattisgarh', '');
    insert into kb_items (item_id, item_name) values (1, 'Pen');
    insert into kb_transactions (txn_id, txn_type, txn_name_id, txn_date, txn_due_date, txn_cash_amount,
      txn_balance_amount, txn_discount_amount, txn_tax_percent, txn_firm_id, txn_invoice_prefix) values
      (1, 1, 100, '2018-03-05 HH:00:00', '2018-04-01', 5, 10, 0, 18, 1, 'INV'),
      (2, 2, 100, '2018-03-06 00:00:00', null, 10, 0, 0, 0, 1, null),
      (3, 3, 101, '2018-03-07 00:00:00', null, 100, 0, 5, null, 1, 'R'),
      (4, 7, 1, '2018-03-08 00:00:00', null, 3, 4, 0, null, 1, null),
      (5, 24, 101, '2018-03-09 00:00:00', '2018-04-01', 0, 7, 0, 9, 1, 'X');
    insert into kb_lineitems (lineitem_id, lineitem_txn_id, item_id, quantity, priceperunit, lineitem_tax_amount,
      lineitem_discount_amount) values
      (1, 1, 1, 2, 50, 9, 0), (2, 1, 1, 1, 110, 9, 10), (3, 1, 1, 0, 50, 9, null), (4, 3, 1, 1, 50, 9, 0);`,
  );

  expect(
    rows(
      ds,
      `select txn_id, txn_date, txn_due_date, txn_payment_term_id, txn_current_balance, txn_payment_status, txn_name_id,
        txn_category_id, tax_code_name, prefix_value
      from kb_transactions left join kb_tax_code on tax_code_id = txn_tax_id left join kb_prefix on prefix_id = txn_prefix_id
      order by txn_id`,
    ),
  ).toEqual([
    [1, '2018-03-05 00:00:00', '2018-03-05 00:00:00', 1, 10, 2, 100, null, 'tax@18.00%', 'INV'],
    [2, '2018-03-06 00:00:00', '2018-03-06 00:00:00', 1, 0, 3, 100, null, null, null],
    [3, '2018-03-07 00:00:00', '2018-03-07 00:00:00', 1, 105, 1, 101, null, null, 'R'],
    [4, '2018-03-08 00:00:00', '2018-03-08 00:00:00', 1, 0, 3, null, 1, null, null],
    [5, '2018-03-09 00:00:00', '2018-04-01 00:00:00', null, 7, 1, 101, null, 'tax@9.00%', null],
  ]);
  expect(
    rows(
      ds,
      `select lineitem_id, tax_code_name, lineitem_discount_percent from kb_lineitems
      left join kb_tax_code on tax_code_id = lineitem_tax_id order by lineitem_id`,
    ),
  ).toEqual([
    [1, 'tax@9.00%', 0],
    [2, 'tax@9.00%', 1000 / 110],
    [3, null, 0],
  ]);
  expect(rows(ds, "select count(*) from kb_tax_code where tax_code_name in ('tax@9.00%', 'VAT@0%')")).toEqual([[2]]);
  expect(
    rows(ds, 'select prefix_firm_id, prefix_txn_type, prefix_value, prefix_is_default from kb_prefix order by 1, 2, 3'),
  ).toEqual([
    [1, 1, 'INV', 1],
    [1, 3, 'R', 0],
    [2, 1, 'B', 1],
  ]);
  expect(
    rows(ds, 'select firm_state from kb_firms union all select name_state from kb_names where name_id > 99'),
  ).toEqual([['Odisha'], [''], ['Puducherry'], ['Chhattisgarh']]);
  expect(rows(ds, 'select name_customer_type, name_last_txn_date from kb_names where name_id > 99')).toEqual([
    [1, '2018-03-06 00:00:00'],
    [0, '2018-03-09 00:00:00'],
  ]);
  expect(rows(ds, 'select unit_name, unit_deletable from kb_item_units order by unit_id limit 2')).toEqual([
    ['Kilograms', 0],
    ['Boxes of 12', 1],
  ]);
  expect(
    rows(ds, 'select txn_field_value from kb_txn_message_config where txn_type = 1 and txn_field_id = 11'),
  ).toEqual([['Thanks for your purchase with us!!\nPurchase Details:']]);
  expect(rows(ds, 'select count(*) from kb_txn_message_config')).toEqual([[112]]);
  expect([
    setting(ds, 'BORVIK.USERCOUNTRY'),
    setting(ds, 'BORVIK.TAXSETUPCOMPLETED'),
    setting(ds, 'BORVIK.CUSTOMNAMEFORCASHIN'),
    setting(ds, 'BORVIK.PRIVACYMODE'),
    setting(ds, 'BORVIK.TXNMSGFOOTER'),
  ]).toEqual(['AE', '1', 'Payment Receipt', '1', '']);
});

test('the empty text in the place of a number counts as 0', async () => {
  const ds = await upgraded(
    16,
    `
    insert into kb_transactions (txn_id, txn_type, txn_cash_amount, txn_balance_amount, txn_tax_percent) values
      (1, 1, '', 10, ''), (2, 1, 10, '', 0), (3, 24, 10, '', 0);
    insert into kb_lineitems (lineitem_txn_id, quantity, priceperunit, lineitem_tax_amount, lineitem_discount_amount)
    values (1, 2, 5, '', ''), (1, '', 5, 1, 2);`,
  );
  expect(rows(ds, 'select txn_current_balance, txn_payment_status, txn_tax_id from kb_transactions')).toEqual([
    [10, 1, null],
    [0, 3, null],
    [0, 3, null],
  ]);
  expect(rows(ds, 'select lineitem_tax_id, lineitem_discount_percent from kb_lineitems')).toEqual([
    [null, 0],
    [null, 0],
  ]);
});

test("firms' bank details of version 24 become payment accounts, and dates of batches start their month", async () => {
  const ds = await upgraded(
    24,
    `
    insert into kb_settings (setting_key, setting_value) values ('BORVIK.EXPIRYDATETYPE', 'month_year');
    insert into kb_paymentTypes (paymentType_name) values ('pk1 '), ('PK9'), ('PK9_1');
    insert into kb_firms (firm_name, firm_bank_name, firm_bank_account_number, firm_bank_ifsc_code) values
      ('A', 'HBL', ' PK1 ', 'H1'), ('B', null, 'PK2', null), ('C', 'MCB', '', 'M1'), ('D', 'MCB', 'PK9', 'M1');
    insert into kb_lineitems (lineitem_expiry_date, lineitem_manufacturing_date) values
      ('2024-05-17 HH:00:00', '2024-01-17 00:00:00'), ('NaN-NaN', 'NaN'), ('', null);`,
  );
  expect(
    rows(
      ds,
      `select paymentType_name, paymentType_accountNumber, paymentType_bankName, pt_bank_ifsc_code, paymentType_type
      from kb_paymentTypes where paymentType_id > 5`,
    ),
  ).toEqual([
    ['PK1_1', ' PK1 ', 'HBL', 'H1', 'BANK'],
    ['PK2', 'PK2', '', '', 'BANK'],
  ]);
  expect(rows(ds, 'select lineitem_expiry_date, lineitem_manufacturing_date from kb_lineitems')).toEqual([
    ['2024-05-01 00:00:00', '2024-01-17 00:00:00'],
    [null, null],
    ['', null],
  ]);
});

test('closed links of version 40 name their party, and its batches move into their own tables', async () => {
  const ds = await upgraded(
    40,
    `
    insert into kb_names (name_id, full_name) values (100, 'Ali'), (101, 'Sana');
    insert into kb_transactions (txn_id, txn_type, txn_name_id) values (1, 1, 100), (2, 1, 101), (3, 7, 1);
    insert into kb_closed_link_txn_table (closed_link_txn_id, closed_link_txn_type) values (1, 3), (2, 7), (3, 3);
    insert into kb_txn_links (txn_links_txn_1_id, txn_links_txn_2_id, txn_links_closed_txn_ref_id) values
      (2, null, 1), (null, 1, 1), (3, null, 2), (1, 2, null);
    insert into kb_items (item_id, item_name) values (1, 'Pen'), (2, 'Cup');
    insert into kb_item_stock_tracking (ist_id, ist_item_id, ist_batch_number, ist_type, ist_opening_quantity) values
      (1, 1, 'B1', 1, 5), (2, 2, '', 1, 0), (3, 1, 'B3', 3, 0);
    update kb_item_stock_tracking set ist_mrp = '' where ist_id = 2;
    insert into kb_item_adjustments (item_adj_id, item_adj_item_id, item_adj_type, item_adj_ist_id, item_adj_quantity)
    values (1, 1, 11, 1, 4), (2, 2, 11, 2, 4), (3, 1, 10, null, 9), (4, 1, 12, 3, 0), (5, 1, 12, 3, '');
    insert into kb_lineitems (lineitem_ist_id) values (1), (2);`,
  );
  expect(
    rows(
      ds,
      `select closed_link_txn_name_id, txn_links_closed_txn_name_id, txn_links_closed_txn_category_id
      from kb_closed_link_txn_table`,
    ),
  ).toEqual([
    [100, 100, null],
    [1, null, 1],
    [null, null, null],
  ]);
  expect(
    rows(
      ds,
      `select adjustment_ist_mapping_ist_id, adjustment_ist_mapping_adjustment_id, adjustment_ist_mapping_qty
      from kb_adjustment_ist_mapping`,
    ),
  ).toEqual([[1, 1, 4]]);
  expect(rows(ds, 'select item_ist_type from kb_items')).toEqual([[1], [0]]);
  expect(rows(ds, 'select lineitem_ist_id from kb_lineitems order by lineitem_id')).toEqual([[1], [null]]);
});

test('a catalogue of version 57 is emptied although pictures name its items', async () => {
  const ds = await upgraded(
    57,
    `
    insert into kb_items (item_id, item_name) values (1, 'Pen');
    insert into kb_catalogue_items (catalogue_item_id, item_id) values (7, 1);
    insert into kb_item_images (item_id, catalogue_item_id, item_image_bitmap) values (1, 7, x'89'), (null, 7, x'89');
    insert into kb_item_stock_tracking (ist_id, ist_item_id, ist_size, ist_type, ist_opening_quantity)
    values (1, 1, 'L', 1, 5);
    insert into kb_item_adjustments (item_adj_id, item_adj_item_id, item_adj_type) values (1, 1, 10);
    insert into kb_firms (firm_name) values ('Shop');
    insert into kb_paymentTypes (paymentType_id, paymentType_name) values (3, 'Bank');
    update kb_settings set setting_value = '3' where setting_key = 'BORVIK.INVOICEPRINTBANKID';
    update kb_settings set setting_value = '9' where setting_key = 'BORVIK.ONLINEPAYMENTBANKID';`,
  );
  expect(rows(ds, 'select item_id, catalogue_item_id, length(item_image_bitmap) from kb_item_images')).toEqual([
    [1, null, 1],
  ]);
  expect(rows(ds, 'select count(*) from kb_catalogue_items')).toEqual([[0]]);
  expect(
    rows(ds, 'select adjustment_ist_mapping_ist_id, adjustment_ist_mapping_qty from kb_adjustment_ist_mapping'),
  ).toEqual([[1, 5]]);
  expect(rows(ds, 'select firm_invoice_printing_bank_id, firm_collect_payment_bank_id from kb_firms')).toEqual([
    [3, null],
  ]);
});

test('a file of version 67 that has some of the roles already keeps them as they are', async () => {
  const ds = await upgraded(
    67,
    `
    insert into kb_names (full_name, name_state) values ('Ali', 'Punjab');
    create table urp_role (role_id integer primary key, role_name text unique);
    insert into urp_role values (2, 'Manager');`,
  );
  expect(rows(ds, 'select * from urp_role')).toEqual([[2, 'Manager']]);
  expect(rows(ds, 'select count(*) from urp_permissions')).toEqual(
    rows(newCompany(), 'select count(*) from urp_permissions'),
  );
  expect(rows(ds, "select name_state, created_by from kb_names where full_name = 'Ali'")).toEqual([['Punjab', null]]);
});

test('a step that fails leaves the file as it was, with its version', () => {
  const ds = oldCompany(57);
  ds.db.exec('drop table kb_bank_adjustments');
  recordStepsUpTo(ds.db, 57);
  const before = schemaOf(ds);
  expect(() => runMigrations(ds.db)).toThrow(/Migration SQL execution failed: .*kb_bank_adjustments\nSQL: alter table/);
  expect([getUserVersion(ds.db), schemaOf(ds)]).toEqual([57, before]);
});
