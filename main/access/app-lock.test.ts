/*
 * Tests the passcode lock: the waits after wrong tries, the file that holds the passcode, and the
 * switches kept in a company's settings. The first tests work on AppLock directly; as every
 * instance reads the same file, a new one plays the part of a restarted program. The last test
 * goes through the registered requests and the one lock that getAppLock returns, so its steps
 * build on each other.
 */
import { mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setDataSource } from '@main/db/data-source';
import { registerAppLockIpcHandlers } from '@main/ipc/app-lock';
import { answerRequest } from '@main/ipc/registry';
import { refreshAppLockFromDb } from '@main/repositories/settings/app-lock-switches';
import { registerSettingsChangeEffects } from '@main/repositories/settings/change-effects';
import { getSettingByKey } from '@main/repositories/settings/settings-store';
import { newCompany } from '@main/testing/companies';
import { installForTests } from '@main/testing/installation';
import { expect, test, vi } from 'vitest';
import { AppLock, getAppLock } from './app-lock';

const dataFolder = installForTests();
const file = () => join(dataFolder(), 'app-lock.json');
registerAppLockIpcHandlers();
registerSettingsChangeEffects(() => {});
const ask = (name: string, ...args: unknown[]) => answerRequest(name, args, 1);

/**
 * A lock that is turned on and told to start locked. It does so only if the file holds a passcode,
 * so tests that need it locked set one first.
 */
function lockedProgram(): AppLock {
  const lock = new AppLock();
  lock.configure(true, true);
  return lock;
}

test('wrong passcodes wait ever longer, and the right one ends it', () => {
  new AppLock().setPasscode('1234');
  const lock = lockedProgram();
  vi.useFakeTimers();
  const waits: (number | undefined)[] = [];
  // Five wrong tries are free; from the sixth on the wait doubles from 2 seconds until it stops
  // growing at 30.
  for (let attempt = 1; attempt <= 11; attempt++) {
    const reply = lock.unlock('0000');
    if (reply.ok) throw new Error('opened');
    waits.push(reply.retryAfterMs);
    if (reply.retryAfterMs) {
      // One millisecond too early even the right passcode is refused. Such a refusal does not
      // count as a try, or the waits would grow faster than the list below.
      vi.advanceTimersByTime(reply.retryAfterMs - 1);
      expect(lock.unlock('1234')).toEqual({
        ok: false,
        message: 'Too many wrong attempts. Please wait.',
        retryAfterMs: 1,
      });
      vi.advanceTimersByTime(1);
    }
  }
  expect(waits).toEqual([...Array(5).fill(undefined), 2000, 4000, 8000, 16_000, 30_000, 30_000]);
  expect(lock.isLocked()).toBe(true);
  expect(lock.unlock('1234')).toEqual({ ok: true });
  expect(lock.isLocked()).toBe(false);
  // The right passcode has cleared the count, so a wrong one is free again.
  expect(lock.unlock('0000')).toEqual({ ok: false, message: 'Wrong passcode.' });
  vi.useRealTimers();
});

test('neither a restart nor another clock is a way round the wait, and it ends', () => {
  new AppLock().setPasscode('1234');
  vi.useFakeTimers();
  const first = lockedProgram();
  // The pause of 4000 ms covers the waits after the sixth and seventh try, 2000 and 4000. The
  // eighth try leaves a wait of 8000 running.
  for (let attempt = 1; attempt <= 8; attempt++) {
    expect(first.unlock('0000')).toMatchObject({ ok: false });
    if (attempt < 8) vi.advanceTimersByTime(4000);
  }
  // Only the date jumps, while no time passes, so the whole wait is still to come.
  vi.setSystemTime(new Date(2001, 0, 1));
  expect(first.unlock('1234')).toMatchObject({ retryAfterMs: 8000 });

  // Time of a process runs from 0.
  vi.useRealTimers();
  vi.useFakeTimers({ now: new Date(2001, 0, 1) });
  const restarted = lockedProgram();
  // The wait starts over in full with the restart: after 2000 of 8000 ms, 6000 are left.
  vi.advanceTimersByTime(2000);
  expect(restarted.unlock('1234')).toMatchObject({ retryAfterMs: 6000 });
  vi.advanceTimersByTime(6000);
  expect(restarted.unlock('1234')).toEqual({ ok: true });
  // The success is kept as well: one more restart brings no wait back.
  expect(lockedProgram().unlock('0000')).toEqual({ ok: false, message: 'Wrong passcode.' });
  vi.useRealTimers();
});

test('the passcode outlives the program, is hashed, and needs the old one to be changed', () => {
  const lock = new AppLock();
  // Three characters are too few and 65 too many.
  for (const bad of ['123', 'x'.repeat(65)]) expect(lock.setPasscode(bad)).toMatchObject({ ok: false });
  // Full-width digits count as the plain ones, since 1234 matches after the restart.
  expect(lock.setPasscode('１２３４')).toEqual({ ok: true });
  // The comparison is exact: beside salt and hash the file holds nothing, above all not the
  // passcode.
  expect(JSON.parse(readFileSync(file(), 'utf8'))).toEqual({
    salt: expect.stringMatching(/^[0-9a-f]{32}$/),
    hash: expect.stringMatching(/^[0-9a-f]{64}$/),
  });
  // Windows does not keep these permission bits; elsewhere only the owner may read and write the
  // file.
  if (process.platform !== 'win32') expect(statSync(file()).mode & 0o777).toBe(0o600);

  const restarted = lockedProgram();
  expect([restarted.isLocked(), restarted.matches('1234'), restarted.matches('4321')]).toEqual([true, true, false]);
  const wrong = { ok: false, message: 'The current passcode is wrong.' };
  // Leaving out the current passcode is answered like giving a wrong one.
  expect([restarted.setPasscode('5678'), restarted.clearPasscode('4321')]).toEqual([wrong, wrong]);
  expect(restarted.setPasscode('5678', '1234')).toEqual({ ok: true });
  expect(restarted.clearPasscode('5678')).toEqual({ ok: true });
  // The lock was switched on, yet without a passcode it reports itself as not enabled.
  expect(restarted.status()).toEqual({ enabled: false, hasPasscode: false, locked: false });
});

test('the current passcode cannot be found out by changing it, nor keep the lock screen waiting', () => {
  const lock = new AppLock();
  lock.setPasscode('1234');
  // With only this clock faked, the test shows that the wait is measured by it and not by the
  // date.
  vi.useFakeTimers({ toFake: ['performance'] });
  // Stricter than unlocking: the fifth wrong try already starts a wait, and at once one of 30
  // seconds.
  const tries = ['0000', '0001', '0002', '0003', '0004'].map((current) => lock.clearPasscode(current));
  expect(tries).toEqual(Array(5).fill({ ok: false, message: 'The current passcode is wrong.' }));
  const wait = { ok: false, message: 'Too many wrong attempts. Please wait.', retryAfterMs: 30_000 };
  // Clearing and changing share one wait, so neither can be used to go on guessing after the
  // other.
  expect([lock.clearPasscode('1234'), lock.setPasscode('5678', '1234')]).toEqual([wait, wait]);
  // Unlocking has its own count, so the user at the lock screen is let in meanwhile.
  expect(lock.unlock('1234')).toEqual({ ok: true });
  vi.advanceTimersByTime(30_000);
  expect(lock.clearPasscode('1234')).toEqual({ ok: true });
  vi.useRealTimers();
});

test('only a missing or damaged file is no passcode; one that cannot be read keeps the program locked', () => {
  // An empty file, JSON without an object, a missing hash and an empty hash.
  for (const content of ['', 'null', '{"salt":"00"}', '{"salt":"00","hash":""}']) {
    writeFileSync(file(), content);
    expect(lockedProgram().isLocked(), content).toBe(false);
  }
  rmSync(file());
  // A folder in the file's place makes reading fail in another way than a missing file does.
  mkdirSync(file());
  const lock = lockedProgram();
  expect(lock.isLocked()).toBe(true);
  expect(() => lock.unlock('1234')).toThrow('EISDIR');
  // Setting a passcode fails too, so an unreadable file does not open a way to a new one.
  expect(() => lock.setPasscode('1234')).toThrow('EISDIR');
});

test('the open company says whether the lock is in force and whether the program starts locked', async () => {
  const db = newCompany();
  setDataSource(db);
  const status = () => ask('APP_LOCK_STATUS');
  const off = { enabled: false, hasPasscode: false, locked: false };
  expect(await ask('APP_LOCK_SWITCHES_SET', { enabled: true })).toEqual({
    ok: false,
    message: 'Set a passcode first.',
  });
  expect(await ask('APP_LOCK_LOCK')).toMatchObject({ ok: false });
  expect(await status()).toEqual(off);

  expect(await ask('APP_LOCK_SET', { passcode: '1234' })).toEqual({ ok: true });
  expect(await ask('APP_LOCK_SWITCHES_SET', { enabled: true, askOnLaunch: true })).toEqual({ ok: true });
  // One switch is stored under two keys, and both must follow it.
  expect([getSettingByKey(db, 'passcode_enabled'), getSettingByKey(db, 'BORVIK.PASSCODEENABLED')]).toEqual(['1', '1']);
  expect(await status()).toEqual({ enabled: true, hasPasscode: true, locked: false });
  // Switching the lock on did not lock the running program; reading the settings as at a launch
  // does.
  refreshAppLockFromDb(db, true);
  expect(await status()).toMatchObject({ locked: true });
  expect(await ask('APP_LOCK_VERIFY', '1234')).toEqual({ ok: true });
  expect(await ask('APP_LOCK_SWITCHES_SET', { askOnLaunch: false })).toEqual({ ok: true });
  // Plays a launch: the lock is first turned off, so that its state afterwards comes only from
  // what is stored.
  const startsLocked = () => {
    getAppLock().configure(false, false);
    refreshAppLockFromDb(db, true);
    return getAppLock().isLocked();
  };
  expect(startsLocked()).toBe(false);
  expect(await ask('APP_LOCK_LOCK')).toEqual({ ok: true });
  // Locked by hand, the program starts locked although askOnLaunch is off. The second launch shows
  // that the first did not use this up; only the passcode ends it.
  expect([startsLocked(), startsLocked()]).toEqual([true, true]);
  expect(await ask('APP_LOCK_VERIFY', '1234')).toEqual({ ok: true });
  expect(startsLocked()).toBe(false);
  // Locked once more, so that the failed refresh below has a state it could wrongly change.
  expect(await ask('APP_LOCK_LOCK')).toEqual({ ok: true });

  // A company that cannot be asked changes nothing.
  const closed = newCompany();
  closed.destroy();
  refreshAppLockFromDb(closed);
  expect(getAppLock().isLocked()).toBe(true);
  // Written past the request, so the lock learns of it only by the refresh.
  db.run("UPDATE kb_settings SET setting_value = '0' WHERE setting_key = 'BORVIK.PASSCODEENABLED'");
  refreshAppLockFromDb(db);
  expect(await status()).toEqual({ ...off, hasPasscode: true });
  expect(await ask('APP_LOCK_SWITCHES_SET', { enabled: true })).toEqual({ ok: true });
  expect(await ask('APP_LOCK_CLEAR', { current: '1234' })).toEqual({ ok: true });
  expect(await status()).toEqual(off);
  // Clearing the passcode leaves the switch stored as on; the lock is out of force only for want
  // of a passcode.
  expect(getSettingByKey(db, 'passcode_enabled')).toBe('1');
});
