import { expect, test } from 'vitest';
import { fitChipCount, fitFilterCount } from './row-layout';

const row = { fixed: [230, 0], optional: [170, 200, 170], hasCheckboxes: false, hasToggles: true, hasChips: true };

test.each([
  [{ width: 1000 }, 2],
  [{ width: 1014 }, 3],
  [{ width: 1014, hasCheckboxes: true }, 2],
  [{ width: 0 }, 3],
])('a row %o holds %i filters', (content, count) => {
  expect(fitFilterCount({ ...row, ...content })).toBe(count);
});

test('chips leave room for the one that counts the rest', () => {
  const texts = ['Type: Sale', 'Type: Sale'];
  const tenALetter = (text: string) => 10 * text.length;
  expect([219, 220, 315, 316].map((room) => fitChipCount(texts, room, tenALetter))).toEqual([0, 1, 1, 2]);
});
