/*
 * Tests the store of typed but unsaved settings and firm fields. Values are recorded with the
 * rights of whoever typed them, settled when a save of the same value is reported, and what
 * remains is written by a flush. The store lives outside the database, so it is cleared after each
 * test.
 */
import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { type DataSource, setDataSource } from '@main/db/data-source';
import { rightsOfCurrentUser } from '@main/ipc/guard/access-decision';
import { newCompany } from '@main/testing/companies';
import { PRIMARY_ADMIN_ROLE_ID, SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { getFirmById, saveFirm } from './firms';
import {
  clearPendingWrites,
  flushPendingWrites,
  pendingWriteCount,
  recordPendingFirm,
  recordPendingSettings,
  settlePendingFirm,
  settlePendingSettings,
} from './pending-writes';
import { getSettingByKey, saveMultipleSettings } from './settings-store';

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
  // Recorded as a number and settled as text: the two must count as the same value.
  recordPendingSettings([{ key: 'invoice_theme', value: 3 }], rightsOfCurrentUser());
  settlePendingSettings([{ key: 'invoice_theme', value: '3' }]);
  recordPendingFirm(1, { firmPhone: '0300' }, rightsOfCurrentUser());
  settlePendingFirm(1, { firmPhone: '0300' });
  expect(pendingWriteCount()).toBe(0);
});

it('writes what was typed last and not saved, field by field', () => {
  const firmId = saveFirm(db, { firmName: 'Khan Traders' });
  recordPendingSettings(
    [
      { key: 'invoice_theme', value: '3' },
      { key: 'BORVIK.DELETEAUTHPIN', value: '1234' },
    ],
    rightsOfCurrentUser(),
  );
  // Replaces the 3 typed before, so the late report that 3 was saved must not settle the 4.
  recordPendingSettings([{ key: 'invoice_theme', value: '4' }], rightsOfCurrentUser());
  settlePendingSettings([{ key: 'invoice_theme', value: '3' }]);
  // The blank name must be left out without holding back the phone and address beside it.
  recordPendingFirm(firmId, { firmName: ' ', firmPhone: '0300', firmAddress: 'Lahore' }, rightsOfCurrentUser());
  // Another address was saved than the one typed, so "Lahore" stays pending.
  settlePendingFirm(firmId, { firmAddress: 'Karachi' });
  flushPendingWrites(db);
  // The passcode is a key that only its own request may write, so the flush drops it instead of
  // storing it.
  expect([getSettingByKey(db, 'invoice_theme'), getSettingByKey(db, 'BORVIK.DELETEAUTHPIN')]).toEqual(['4', null]);
  expect(getFirmById(db, firmId)).toMatchObject({ firmName: 'Khan Traders', firmPhone: '0300', firmAddress: 'Lahore' });
  // Nothing stays pending after a flush, not even what was refused.
  expect(pendingWriteCount()).toBe(0);
});

it('writes only what the one who typed it may still write', () => {
  const firmId = saveFirm(db, { firmName: 'Khan Traders' });
  // Typed with nobody signed in, which no longer suffices once user permissions are switched on
  // below.
  recordPendingSettings([{ key: 'typed_by_nobody', value: '1' }], rightsOfCurrentUser());
  setCurrentLoggedUser({ userId: 3, roleId: SALESMAN_ROLE_ID, userName: 'Ali' });
  recordPendingSettings(
    [
      { key: 'invoice_theme', value: '4' },
      { key: 'gst_enabled', value: '1' },
    ],
    rightsOfCurrentUser(),
  );
  recordPendingFirm(firmId, { firmPhone: '0300' }, rightsOfCurrentUser());
  // The flush runs while an administrator is signed in, yet the tax setting and the phone typed by
  // the salesman must not be written: the rights recorded with a value count, not those of the
  // current user.
  setCurrentLoggedUser({ userId: 1, roleId: PRIMARY_ADMIN_ROLE_ID, userName: 'Khan' });
  // Switched on only after the typing, so the flush has to judge by the permissions in force when
  // it writes.
  saveMultipleSettings(db, [{ key: 'BORVIK.URPENABLED', value: '1' }]);
  flushPendingWrites(db);
  clearCurrentLoggedUser();
  expect(['typed_by_nobody', 'invoice_theme', 'gst_enabled'].map((key) => getSettingByKey(db, key))).toEqual([
    null,
    '4',
    null,
  ]);
  expect(getFirmById(db, firmId)).toMatchObject({ firmPhone: null });
});
