import { expect, test } from 'vitest';
import { isBarCode, SCAN_INITIAL, scannedTexts, withKey } from './scan-keys';

/** What is taken for scanned when the keys, and then Enter, come so many milliseconds after each other. */
function heard(keys: readonly string[], gaps: number | readonly number[]) {
  const gapOf = (place: number) => (typeof gaps === 'number' ? gaps : gaps[place]!);
  let at = 1000;
  let run = SCAN_INITIAL;
  for (const [place, key] of keys.entries()) {
    run = withKey(run, key, at);
    at += gapOf(place);
  }
  return scannedTexts(run, at).map(({ text }) => text);
}

test.each([
  { what: 'a quick scanner', keys: [...'123'], gaps: 1, texts: ['123'] },
  { what: 'a slow scanner', keys: [...'123'], gaps: 50, texts: ['123'] },
  { what: 'a scanner with capitals', keys: ['Shift', 'A', 'Shift', 'B', '-', '7'], gaps: 40, texts: ['AB-7'] },
  { what: 'a scanner whose key is late once', keys: [...'12345'], gaps: [10, 10, 90, 10, 10], texts: ['12345'] },
  {
    what: 'a wireless scanner that pauses between some of its keys',
    keys: [...'40055560'],
    gaps: [1, 1, 121, 1, 35, 1, 121, 1],
    texts: ['40055560'],
  },
  { what: 'a scan soon after something typed', keys: [...'12345'], gaps: [151, 10, 10, 10, 10], texts: ['2345'] },
  {
    what: 'a scan right after something typed',
    keys: [...'2512345'],
    gaps: [90, 30, 10, 12, 9, 10, 10],
    texts: ['2512345', '512345', '12345'],
  },
  { what: 'a quick hand', keys: [...'12345678'], gaps: 60, texts: [] },
  { what: 'Enter pressed by hand after a script', keys: [...'12345678'], gaps: [1, 1, 1, 1, 1, 1, 1, 151], texts: [] },
  { what: 'a single digit', keys: ['5'], gaps: 5, texts: [] },
  { what: 'a run with a correction', keys: ['1', '9', 'Backspace', '2', '3'], gaps: 5, texts: ['23'] },
])('$what gives $texts', ({ keys, gaps, texts }) => {
  expect(heard(keys, gaps)).toEqual(texts);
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
