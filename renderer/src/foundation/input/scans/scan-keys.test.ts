/*
 * Checks how a run of key presses is judged to be a scan and which code it stands for. The helper
 * feeds invented key events through `withKey` one by one, closes them with Enter, and gives the
 * run to `scanOf`, so both the pauses and the keyboard layouts can be written as plain tables. The
 * last two tests need no keys: they call `isBarCode` and `codeMeant` directly.
 */
import { expect, test } from 'vitest';
import { codeMeant } from './item-codes';
import { isBarCode, type KeyRun, scanOf, withKey } from './scan-keys';

/**
 * What is taken for scanned when the keys, and then Enter, come so many milliseconds after each other. "ڑ KeyR" is a key
 * that writes another letter here, and "ڑ KeyR Shift" is pressed for a capital one.
 */
function heard(keys: readonly string[], gaps: number | readonly number[]) {
  // Only differences between the times count, so any start would do.
  let timeStamp = 1000;
  let run: KeyRun = [];
  for (const [place, pressed] of [...keys, 'Enter'].entries()) {
    const [key = '', code = '', shift] = pressed.split(' ');
    // A capital in `key` wins over the end of `code`: "Y KeyZ Shift" gives Y, as a German keyboard
    // reports it, while "ڑ KeyR Shift" gives R. "- Minus" gives no letter, and its `keyCode`
    // becomes NaN.
    const [letter = ''] = /^[A-Z]$/.exec(key) ?? /[A-Z\d]$/.exec(code) ?? [];
    const keyCode = letter.charCodeAt(0);
    run = withKey(run, { key, code, keyCode, shiftKey: !!shift, getModifierState: () => false, timeStamp });
    // A listed gap is the pause after the key in the same place, so the last one stands before
    // Enter. Nothing reads the time after Enter itself.
    timeStamp += typeof gaps === 'number' ? gaps : gaps[place]!;
  }
  return scanOf(run);
}

// The limit is 50 ms for each step, Enter included, and no single pause above 150 ms. The wireless
// scanner takes 282 ms for 8 steps, within 400; the quick hand takes 480 and fails. Three steps of
// exactly 50 still pass. A pause of 151 starts a new run, which drops the "1" in one case and
// leaves Enter alone in another.
test.each([
  { what: 'a quick scanner', keys: [...'123'], gaps: 1, text: '123' },
  { what: 'a slow scanner', keys: [...'123'], gaps: 50, text: '123' },
  { what: 'a scanner with capitals', keys: ['Shift', 'A', 'Shift', 'B', '-', '7'], gaps: 40, text: 'AB-7' },
  { what: 'a scanner whose key is late once', keys: [...'12345'], gaps: [10, 10, 90, 10, 10], text: '12345' },
  {
    what: 'a wireless scanner that pauses between some of its keys',
    keys: [...'40055560'],
    gaps: [1, 1, 121, 1, 35, 1, 121, 1],
    text: '40055560',
  },
  { what: 'a scan soon after something typed', keys: [...'12345'], gaps: [151, 10, 10, 10, 10], text: '2345' },
  { what: 'a quick hand', keys: [...'12345678'], gaps: 60, text: '' },
  { what: 'Enter pressed by hand after a script', keys: [...'12345678'], gaps: [1, 1, 1, 1, 1, 1, 1, 151], text: '' },
])('$what gives "$text"', ({ keys, gaps, text }) => {
  // `scanOf` answers undefined for a hand, which the table writes as an empty text.
  expect(heard(keys, gaps)?.meant ?? '').toBe(text);
});

test.each([
  [
    'an Urdu keyboard',
    'ڑ KeyR Shift|س KeyS|- Minus|1 Digit1|۔ Period|5 Digit5',
    { meant: 'Rs-1.5', isOtherScript: true },
  ],
  ['an Urdu keyboard, in plain signs', '. KeyB Shift|- Minus|7 Digit7', { meant: 'B-7', isOtherScript: true }],
  ['an Arabic keyboard on Windows', 'Unidentified KeyB|ظ Slash|7 Digit7', { meant: 'b/7', isOtherScript: true }],
  ['a Hindi keyboard', '१ Digit1|२ Digit2|( Digit9 Shift', { meant: '12(', isOtherScript: true }],
  ['a French keyboard', 'é Digit2|ç Digit9|à Digit0|& Digit1', { meant: '2901', isOtherScript: false }],
  ['a German keyboard and scanner', 'Y KeyZ Shift|- Slash|7 Digit7', { meant: 'Y-7', isOtherScript: false }],
])('the keys of a scan under %s', (_keyboard, keys, scan) => {
  // Compares only the listed properties, so `written` is not checked here.
  expect(heard(keys.split('|'), 5)).toMatchObject(scan);
});

test('only digits, eight and more, are a bar code whoever knows it', () => {
  expect(['12345678', '8901234567890', '1234567', '1234567.5', 'AB123456789'].map(isBarCode)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
});

test('a code is known with other capitals, unless that might be one of several', () => {
  // "rasp-3460" has one match but for capitals and becomes "RASP-3460". "bolt-1" could be either
  // of two, so it stays as typed, while "BOLT-1" and "bolt-2" are found exactly before capitals
  // matter.
  const known = new Set(['RASP-3460', 'Bolt-1', 'BOLT-1', 'bolt-2', 'Bolt-2']);
  const meant = ['rasp-3460', 'BOLT-1', 'bolt-1', 'bolt-2', 'nut'].map((text) => codeMeant(text, known));
  expect(meant).toEqual(['RASP-3460', 'BOLT-1', 'bolt-1', 'bolt-2', 'nut']);
});
