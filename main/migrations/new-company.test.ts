import { allEntities, findMissingSchema } from '@main/db/records';
import { selectList } from '@main/db/records/record-type';
import { newCompany } from '@main/testing/companies';
import { SETTINGS_DEFAULTS } from '@shared/settings/defaults';
import { expect, test } from 'vitest';
import { allMigrations, CURRENT_SCHEMA_VERSION } from '.';
import { getUserVersion } from './helpers';

test('a new company file is of the current version and has had every step', () => {
  const ds = newCompany();
  expect(getUserVersion(ds.db)).toBe(CURRENT_SCHEMA_VERSION);
  expect(ds.values('select name from migrations order by id')).toEqual(allMigrations.map(({ name }) => [name]));
});

test('a new company starts with the default settings, whatever the steps did to older ones', () => {
  const ds = newCompany();
  const held = new Map(ds.values<[string, string | null]>('select setting_key, setting_value from kb_settings'));
  const others = SETTINGS_DEFAULTS.filter(
    ({ key, value, dynamic }) => !dynamic && (held.get(key) ?? '') !== String(value ?? ''),
  );
  expect(others).toEqual([]);
});

test('a new company file has every table and column that the records name', () => {
  const ds = newCompany();
  expect(findMissingSchema(ds)).toEqual([]);
  for (const record of allEntities) ds.all(`select ${selectList(record, 'r')} from ${record.table} as r`);
  ds.db.exec('drop table kb_log; alter table kb_names drop column email');
  expect(findMissingSchema(ds)).toEqual(['kb_log', 'kb_names.email']);
});
