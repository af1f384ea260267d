import type { DataSource } from '@main/db/data-source';
import { expect, test } from 'vitest';
import { CURRENT_SCHEMA_VERSION } from '.';
import { getUserVersion } from './helpers';
import { recordStepsUpTo, runMigrations } from './runner';
import { newCompany, oldCompany } from './testing/companies';

function upgrade(ds: DataSource): void {
  recordStepsUpTo(ds.db, getUserVersion(ds.db));
  runMigrations(ds.db);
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

test.each([16, 24, 40, 57, 67])('a file of version %i gets the schema of a new one', (version) => {
  const ds = oldCompany(version);
  const current = newCompany();
  expect(schemaOf(ds)).not.toEqual(schemaOf(current));
  upgrade(ds);
  expect(schemaOf(ds)).toEqual(schemaOf(current));
  expect(getUserVersion(ds.db)).toBe(CURRENT_SCHEMA_VERSION);
  expect(ds.all('select name from migrations order by id')).toEqual(
    current.all('select name from migrations order by id'),
  );
});
