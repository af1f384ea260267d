import { type DataSource, setDataSource } from '@main/db/data-source';
import { newCompany } from '@main/testing/companies';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { getFirmById, saveFirm } from './firms';
import {
  clearPendingWrites,
  flushPendingWritesWithin,
  hasPendingWrites,
  recordPendingFirm,
  recordPendingSettings,
  settlePendingFirm,
  settlePendingSettings,
} from './pending-writes';
import { getSettingByKey } from './settings-store';

let db: DataSource;
beforeEach(() => {
  db = newCompany();
  setDataSource(db);
});
afterEach(() => {
  clearPendingWrites();
  db.destroy();
  setDataSource(undefined);
});

it('forgets a typed value once that very value is saved', () => {
  recordPendingSettings([{ key: 'invoice_theme', value: 3 }]);
  settlePendingSettings([{ key: 'invoice_theme', value: '3' }]);
  recordPendingFirm(1, { firmPhone: '0300' });
  settlePendingFirm(1, { firmPhone: '0300' });
  expect(hasPendingWrites()).toBe(false);
});

it('writes what was typed last and not saved, field by field', async () => {
  const firmId = saveFirm({ firmName: 'Khan Traders' });
  recordPendingSettings([
    { key: 'invoice_theme', value: '3' },
    { key: 'BORVIK.DELETEAUTHPIN', value: '1234' },
  ]);
  recordPendingSettings([{ key: 'invoice_theme', value: '4' }]);
  settlePendingSettings([{ key: 'invoice_theme', value: '3' }]);
  recordPendingFirm(firmId, { firmName: ' ', firmPhone: '0300', firmAddress: 'Lahore' });
  settlePendingFirm(firmId, { firmAddress: 'Karachi' });
  await flushPendingWritesWithin();
  expect([getSettingByKey('invoice_theme'), getSettingByKey('BORVIK.DELETEAUTHPIN')]).toEqual(['4', null]);
  expect(getFirmById(firmId)).toMatchObject({ firmName: 'Khan Traders', firmPhone: '0300', firmAddress: 'Lahore' });
  expect(hasPendingWrites()).toBe(false);
});
