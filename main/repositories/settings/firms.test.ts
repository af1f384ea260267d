import { DataSource } from '@main/db/data-source';
import { expect, it } from 'vitest';
import { defaultFirmId, resolveTxnFirmId } from './default-firm';
import { firmGstinRule } from './firm-gstin';

it('gives new records the firm asked for, the one the settings name, or the oldest', () => {
  const db = new DataSource(':memory:');
  db.db.exec(`CREATE TABLE kb_firms (firm_id INTEGER PRIMARY KEY);
    CREATE TABLE kb_settings (setting_key TEXT UNIQUE, setting_value TEXT)`);
  expect(defaultFirmId(db)).toBeUndefined();

  db.db.exec('INSERT INTO kb_firms VALUES (2), (5)');
  expect(defaultFirmId(db)).toBe(2);
  const named = ['5', '7', '5abc', 'abc', null].map((value) => {
    db.run("INSERT OR REPLACE INTO kb_settings VALUES ('BORVIK.DEFAULTFIRMID', ?)", value);
    return defaultFirmId(db);
  });
  expect(named).toEqual([5, 2, 5, 2, 2]);
  expect([3, '3', 0, -2, 2.5, undefined].map((id) => resolveTxnFirmId(db, id))).toEqual([3, 3, 2, 2, 2, 2]);
  db.destroy();
});

it('reads the state from the GSTIN of an Indian firm', () => {
  const india = { gstOn: true, country: 'IN' };
  expect(firmGstinRule(' 07ABCDE1234A1ZF ', india)).toEqual({ state: 'Delhi' });
  expect(firmGstinRule('28ABCDE1234A1ZF', india)).toEqual({ state: '' });
  expect(firmGstinRule('ABCDE', india)).toBeUndefined();
  expect(firmGstinRule('', india)).toEqual({});
  expect(firmGstinRule('ABCDE', { gstOn: false, country: 'IN' })).toEqual({});
  expect(firmGstinRule('ABCDE', { gstOn: true, country: 'PK' })).toEqual({});
});
