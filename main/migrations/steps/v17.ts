import type { SqliteConnection } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { exec, fetchAll, insertRowOnce } from '../helpers';
import { step } from '../step';
import { CGST, GROUP, IGST, insertTaxCode, OTHER_TAX, RATE, SGST } from './tax-codes';

const standardCodes: readonly (readonly [
  prefix: string,
  codeType: number,
  rateType: number | null,
  rates: number[],
])[] = [
  ['CGST', RATE, CGST, [0, 2.5, 6, 9, 14]],
  ['SGST', RATE, SGST, [0, 2.5, 6, 9, 14]],
  ['IGST', RATE, IGST, [0, 5, 12, 18, 28]],
  ['GST', GROUP, null, [0, 5, 12, 18, 28]],
];
const STANDARD_CODES = 20;
const FIRST_GROUP = 16;

function addStandardCodes(db: SqliteConnection): void {
  let id = 0;
  for (const [prefix, codeType, rateType, rates] of standardCodes) {
    for (const rate of rates) {
      id += 1;
      insertRowOnce(db, 'kb_tax_code', {
        tax_code_id: id,
        tax_code_name: `${prefix}@${rate}%`,
        tax_rate: rate,
        tax_code_type: codeType,
        tax_rate_type: rateType,
      });
    }
  }
  for (let member = 1; member <= 10; member += 1) {
    insertRowOnce(db, 'kb_tax_mapping', {
      tax_mapping_id: member,
      tax_mapping_group_id: FIRST_GROUP + ((member - 1) % 5),
      tax_mapping_code_id: member,
    });
  }
}

/**
 * The tax code for a hand-typed percentage. Never a standard code, because the document was not split into that code's
 * components.
 */
function codeOf(db: SqliteConnection, percent: string): number {
  const [code] = fetchAll<{ id: number }>(
    db,
    'select tax_code_id as id from kb_tax_code where tax_code_id > ? and tax_rate = ? order by tax_code_id limit 1',
    STANDARD_CODES,
    Number(percent),
  );
  return code?.id ?? insertTaxCode(db, [`tax@${percent}%`, Number(percent), RATE, OTHER_TAX]);
}

/** Gives each row the code of its percentage, with one statement for all the rows of a percentage. */
function setCodes(db: SqliteConnection, rows: readonly { id: number; percent: number }[], update: string): void {
  const idsOf = new Map<string, number[]>();
  for (const { id, percent } of rows) {
    const ids = idsOf.get(percent.toFixed(2));
    if (ids) ids.push(id);
    else idsOf.set(percent.toFixed(2), [id]);
  }
  for (const [percent, ids] of idsOf) {
    const code = codeOf(db, percent);
    if (code) exec(db, update, code, JSON.stringify(ids));
  }
}

/** Tax codes, and one for every percentage that documents and lines carry. */
export const V17Migration1752000000017 = step(17, (db) => {
  exec(
    db,
    `create table if not exists kb_tax_code (
      tax_code_id integer primary key autoincrement,
      tax_code_name varchar(32) unique,
      tax_rate double,
      tax_code_type integer default 0,
      tax_rate_type integer default null,
      tax_code_date_created datetime default current_timestamp,
      tax_code_date_modified datetime default current_timestamp
    )`,
  );
  exec(
    db,
    `create table if not exists kb_tax_mapping (
      tax_mapping_id integer primary key autoincrement,
      tax_mapping_group_id integer references kb_tax_code(tax_code_id),
      tax_mapping_code_id integer references kb_tax_code(tax_code_id),
      tax_mapping_date_created datetime default current_timestamp,
      tax_mapping_date_modified datetime default current_timestamp
    )`,
  );
  addStandardCodes(db);

  exec(db, 'alter table kb_items add column item_tax_id integer default null references kb_tax_code(tax_code_id)');
  exec(db, 'alter table kb_items add column item_tax_type integer default 2');
  exec(
    db,
    'alter table kb_transactions add column txn_tax_id integer default null references kb_tax_code(tax_code_id)',
  );
  exec(
    db,
    'alter table kb_lineitems add column lineitem_tax_id integer default null references kb_tax_code(tax_code_id)',
  );

  setCodes(
    db,
    fetchAll(
      db,
      `select id, tax * 100.0 / (gross - discount) as percent
      from (
        select lineitem_id as id, priceperunit * quantity as gross, ${orZero('lineitem_tax_amount')} as tax,
          ${orZero('lineitem_discount_amount')} as discount
        from kb_lineitems
      )
      where gross <> 0 and tax <> 0 and gross - discount <> 0
      order by id`,
    ),
    'update kb_lineitems set lineitem_tax_id = ? where lineitem_id in (select value from json_each(?))',
  );
  setCodes(
    db,
    fetchAll(
      db,
      `select txn_id as id, ${orZero('txn_tax_percent')} as percent from kb_transactions where percent <> 0 order by txn_id`,
    ),
    'update kb_transactions set txn_tax_id = ? where txn_id in (select value from json_each(?))',
  );
});
