/*
 * Runs the stored forms of a passcode through the asynchronous and the synchronous check: a fresh
 * hash, a value kept as typed, and damaged values. Keys are really derived here, at the full
 * scrypt cost.
 */
import { expect, test } from 'vitest';
import { hashPasscode, matchesPasscode, verifyPasscode } from './passcodes';

test('a hashed passcode matches only itself', async () => {
  const stored = await hashPasscode('नमस्ते 4711');
  expect(stored).toMatch(/^scrypt\$16384\$[0-9a-f]{32}\$[0-9a-f]{64}$/);
  // A new salt is drawn per call, so even the same passcode gives another string.
  expect(await hashPasscode('नमस्ते 4711')).not.toBe(stored);
  expect(await verifyPasscode(stored, 'नमस्ते 4711')).toEqual({ ok: true, needsUpgrade: false });
  expect(await verifyPasscode(stored, 'नमस्ते 4712')).toEqual({ ok: false, needsUpgrade: false });
  expect([matchesPasscode(stored, 'नमस्ते 4711'), matchesPasscode(stored, 'नमस्ते 4712')]).toEqual([true, false]);
});

test('a passcode stored as typed still matches and asks to be hashed', async () => {
  expect(await verifyPasscode('1234', '1234')).toEqual({ ok: true, needsUpgrade: true });
  // needsUpgrade tells the stored form, not success: it is true after a wrong passcode too.
  expect(await verifyPasscode('1234', '12345')).toEqual({ ok: false, needsUpgrade: true });
});

test('nothing stored and a damaged stored form never match', async () => {
  const [prefix, cost, salt, key] = (await hashPasscode('1234')).split('$') as [string, string, string, string];
  // A key cut to two hex digits is one byte, which 1 in 256 passcodes would match. Cost 3 is no
  // power of two, so scrypt raises and the check answers false.
  const damaged = [
    '',
    [prefix, cost, salt, ''].join('$'),
    [prefix, cost, salt, key.slice(0, 2)].join('$'),
    [prefix, '3', salt, key].join('$'),
    [prefix, cost].join('$'),
  ];
  expect((await verifyPasscode(null, '1234')).ok).toBe(false);
  for (const stored of damaged) {
    expect([(await verifyPasscode(stored, '1234')).ok, matchesPasscode(stored, '1234')], stored).toEqual([
      false,
      false,
    ]);
  }
});
