/*
 * Checks the hashing and comparing of passcodes, with stored values that are hashed, kept as
 * typed, empty or damaged.
 */
import { expect, test } from 'vitest';
import { hashPasscode, isHashedPasscode, verifyPasscode } from './passcodes';

test('a hashed passcode matches only itself', () => {
  const stored = hashPasscode('नमस्ते 4711');
  expect(stored).toMatch(/^scrypt\$16384\$[0-9a-f]{32}\$[0-9a-f]{64}$/);
  // Each call draws a new salt, so equal passcodes give different stored forms.
  expect(hashPasscode('नमस्ते 4711')).not.toBe(stored);
  expect(isHashedPasscode(stored)).toBe(true);
  expect(verifyPasscode(stored, 'नमस्ते 4711')).toEqual({ ok: true, needsUpgrade: false });
  expect(verifyPasscode(stored, 'नमस्ते 4712')).toEqual({ ok: false, needsUpgrade: false });
});

test('a passcode stored as typed still matches and asks to be hashed', () => {
  expect(verifyPasscode('1234', '1234')).toEqual({ ok: true, needsUpgrade: true });
  expect(verifyPasscode('1234', '12345')).toEqual({ ok: false, needsUpgrade: true });
});

test('nothing stored, a damaged stored form and a passcode that is no text never match', () => {
  const [prefix, cost, salt, key] = hashPasscode('1234').split('$') as [string, string, string, string];
  const damaged = [
    null,
    '',
    [prefix, cost, salt, ''].join('$'),
    [prefix, cost, salt, key.slice(0, 2)].join('$'),
    [prefix, '3', salt, key].join('$'),
    [prefix, cost].join('$'),
  ];
  // A cost of 3 is no power of two, so scrypt throws and the check answers false; a key of two
  // digits is refused before one is derived.
  for (const stored of damaged) expect(verifyPasscode(stored, '1234').ok, String(stored)).toBe(false);
  // A number is refused before any comparison, so no upgrade is asked for either.
  expect(verifyPasscode('1234', 1234)).toEqual({ ok: false, needsUpgrade: false });
});
