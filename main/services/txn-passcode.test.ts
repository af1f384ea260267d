import { getAppLock } from '@main/access/app-lock';
import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { type DataSource, setDataSource } from '@main/db/data-source';
import { getSettingByKey } from '@main/repositories/settings/settings-store';
import { addURPUser } from '@main/repositories/users/users';
import { runWithOrigin } from '@main/support/request-origin';
import { newCompany } from '@main/testing/companies';
import { installForTests } from '@main/testing/installation';
import { beforeEach, expect, test, vi } from 'vitest';
import { checkTxnPasscode, clearTxnPasscode, resetTxnPasscode, setTxnPasscode } from './txn-passcode';

installForTests();
let db: DataSource;
beforeEach(() => {
  db = newCompany();
  setDataSource(db);
  vi.useFakeTimers({ toFake: ['performance'] });
  return () => {
    clearCurrentLoggedUser();
    vi.useRealTimers();
  };
});

const codes = (...passcodes: string[]) => passcodes.map((passcode) => checkTxnPasscode(passcode)?.code ?? 'passed');
const store = (passcode: string) =>
  db.db.exec(`UPDATE kb_settings SET setting_value = '1' WHERE setting_key = 'BORVIK.DELETEAUTHENABLED';
              UPDATE kb_settings SET setting_value = '${passcode}' WHERE setting_key = 'BORVIK.DELETEAUTHPIN'`);
const MISMATCH = 'TXN_PASSCODE_MISMATCH';
const LOCKED = 'TXN_PASSCODE_LOCKED';

test('a passcode is set, asked for, changed and cleared, and never stored as typed', async () => {
  expect(checkTxnPasscode(undefined)).toBeUndefined();
  for (const passcode of ['123', '12345']) {
    expect(await setTxnPasscode({ passcode })).toMatchObject({ code: 'TXN_PASSCODE_FORMAT' });
  }
  expect(await setTxnPasscode({ passcode: '😀😀😀😀' })).toEqual({ ok: true });
  expect(await setTxnPasscode({ passcode: '4711' })).toMatchObject({ ok: false, code: MISMATCH });
  expect(await setTxnPasscode({ passcode: '4711', current: '😀😀😀😀' })).toEqual({ ok: true });
  expect(getSettingByKey(db, 'BORVIK.DELETEAUTHPIN')).toMatch(/^scrypt\$/);
  expect(codes('', '0000', '4711', '4711')).toEqual(['TXN_PASSCODE_NEEDED', MISMATCH, 'passed', 'passed']);
  expect(await clearTxnPasscode({})).toMatchObject({ code: MISMATCH });
  expect(await clearTxnPasscode({ current: '4711' })).toEqual({ ok: true });
  expect([checkTxnPasscode(undefined), getSettingByKey(db, 'BORVIK.DELETEAUTHPIN')]).toEqual([undefined, '']);
});

test('of two passcodes set side by side the second needs the first', async () => {
  const replies = await Promise.all(['1111', '2222'].map((passcode) => setTxnPasscode({ passcode })));
  expect(replies).toContainEqual({ ok: true });
  expect(replies).toContainEqual(expect.objectContaining({ code: MISMATCH }));
});

test('the passcode that was right is wrong once another one is stored', () => {
  store('4711');
  expect(codes('4711')).toEqual(['passed']);
  store('1234');
  expect(codes('4711', '1234')).toEqual([MISMATCH, 'passed']);
});

test('five wrong passcodes in a row lock out for half a minute, each user by himself', () => {
  store('4711');
  const wrong = Array(4).fill('0000');
  expect(codes(...wrong, '4711', ...wrong)).toEqual([...Array(4).fill(MISMATCH), 'passed', ...Array(4).fill(MISMATCH)]);
  expect(checkTxnPasscode('0000')).toMatchObject({ kind: 'PASSCODE_REQUIRED', code: LOCKED, retryAfterS: 30 });
  vi.advanceTimersByTime(28_500);
  expect(checkTxnPasscode('4711')).toMatchObject({ code: LOCKED, retryAfterS: 2 });
  expect(codes('')).toEqual([LOCKED]);
  vi.advanceTimersByTime(1500);
  expect(codes('0000', '4711')).toEqual([MISMATCH, 'passed']);

  db.run("UPDATE kb_settings SET setting_value = '1' WHERE setting_key = 'BORVIK.URPENABLED'");
  runWithOrigin(7, () => expect(codes(...wrong, '0000').at(-1)).toBe(LOCKED));
  setCurrentLoggedUser({ userId: 8, roleId: 1, userName: 'Chandra' });
  expect(codes(...wrong, '0000').at(-1)).toBe(LOCKED);
  setCurrentLoggedUser({ userId: 9, roleId: 1, userName: 'Dev' });
  expect(codes('4711')).toEqual(['passed']);
});

test('a forgotten passcode is reset with the passcode of the program or of the user', async () => {
  store('4711');
  expect(await resetTxnPasscode({})).toEqual({ ok: true });

  store('4711');
  getAppLock().setPasscode('9999');
  const wrongApp = { code: 'TXN_PASSCODE_LOGIN_WRONG', message: 'Incorrect application passcode.' };
  for (let attempt = 0; attempt < 5; attempt++) {
    expect(await resetTxnPasscode({ loginPasscode: '0000' })).toMatchObject(wrongApp);
  }
  expect(await resetTxnPasscode({ loginPasscode: '9999' })).toMatchObject({ code: LOCKED });
  vi.advanceTimersByTime(30_000);
  expect(await resetTxnPasscode({ loginPasscode: '9999' })).toEqual({ ok: true });

  store('4711');
  db.run("UPDATE kb_settings SET setting_value = '1' WHERE setting_key = 'BORVIK.URPENABLED'");
  await addURPUser(db, { userName: 'Asha', passcode: 'secret', userRoleId: 1 });
  const wrongLogin = { code: 'TXN_PASSCODE_LOGIN_WRONG', message: 'Incorrect login passcode.' };
  expect(await resetTxnPasscode({ loginPasscode: 'secret' })).toMatchObject(wrongLogin);
  setCurrentLoggedUser({ userId: 1, roleId: 1, userName: 'Asha' });
  expect(await resetTxnPasscode({ loginPasscode: '9999' })).toMatchObject(wrongLogin);
  expect(await resetTxnPasscode({ loginPasscode: 'secret' })).toEqual({ ok: true });
});
