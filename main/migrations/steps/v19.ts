import { exec, insertRowOnce, renameValue } from '../helpers';
import { step } from '../step';
import { CGST, GROUP, IGST, insertTaxCodes, RATE, SGST } from './tax-codes';

const transportFields = [
  'Transport Name',
  'Vehicle Number',
  'Delivery Date',
  'Delivery Location',
  'Field 5',
  'Field 6',
];

const stateNames = [
  ['Chhattisgarh', 'Chattisgarh'],
  ['Lakshdweep', 'Lakshadweep Islands'],
  ['Orissa', 'Odisha'],
  ['Uttranchal', 'Uttarakhand'],
  ['Select Your State', ''],
] as const;

/** Shipping addresses, the firms' bank details, transport fields and the tax rates of 0.25 %. */
export const V19Migration1752000000019 = step(19, (db) => {
  exec(db, "alter table kb_names add column name_shipping_address varchar(2000) default ''");
  exec(db, "alter table kb_firms add column firm_bank_name varchar(32) default ''");
  exec(db, "alter table kb_firms add column firm_bank_account_number varchar(32) default ''");
  exec(db, "alter table kb_firms add column firm_bank_ifsc_code varchar(32) default ''");

  exec(
    db,
    `create table if not exists kb_custom_fields (
      custom_field_id integer primary key autoincrement,
      custom_field_display_name varchar(32) default '',
      custom_field_type integer default null,
      custom_field_visibility integer default 0
    )`,
  );
  const held = new Set(db.prepare('select custom_field_display_name from kb_custom_fields').pluck().all());
  for (const name of transportFields.filter((field) => !held.has(field))) {
    insertRowOnce(db, 'kb_custom_fields', {
      custom_field_display_name: name,
      custom_field_type: 1,
      custom_field_visibility: 0,
    });
  }
  exec(db, "alter table kb_transactions add column txn_custom_field text default ''");

  for (const [from, to] of stateNames) {
    renameValue(db, 'kb_names', 'name_state', from, to);
    renameValue(db, 'kb_firms', 'firm_state', from, to);
  }
  insertTaxCodes(db, [
    ['CGST@0.125%', 0.125, RATE, CGST],
    ['SGST@0.125%', 0.125, RATE, SGST],
    ['GST@0.25%', 0.25, GROUP, 0],
    ['IGST@0.25%', 0.25, RATE, IGST],
  ]);
});
