import { allEntities, findMissingSchema } from '@main/db/records';
import { selectList } from '@main/db/records/record-type';
import { newCompany } from '@main/testing/companies';
import { SETTINGS_DEFAULTS } from '@shared/settings/defaults';
import { expect, test } from 'vitest';
import { CURRENT_SCHEMA_VERSION } from '.';
import { getUserVersion } from './helpers';

test('a new company file has the whole schema with its first rows', () => {
  const ds = newCompany();
  const count = (table: string) => ds.get<{ n: number }>(`select count(*) as n from ${table}`)!.n;
  expect(getUserVersion(ds.db)).toBe(CURRENT_SCHEMA_VERSION);
  expect({
    migrations: count('migrations'),
    settings: count('kb_settings'),
    taxCodes: count('kb_tax_code'),
    taxGroupMembers: count('kb_tax_mapping'),
    transportFields: count('kb_custom_fields'),
    paymentTerms: count('kb_payment_terms'),
    roles: count('urp_role'),
    resources: count('urp_resources'),
    permissions: count('urp_permissions'),
    templates: count('kb_txn_message_config'),
  }).toEqual({
    migrations: 53,
    settings: SETTINGS_DEFAULTS.length + 2,
    taxCodes: 29,
    taxGroupMembers: 14,
    transportFields: 6,
    paymentTerms: 5,
    roles: 3,
    resources: 229,
    permissions: 687,
    templates: 113,
  });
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
