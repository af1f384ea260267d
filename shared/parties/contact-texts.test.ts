import { expect, test } from 'vitest';
import { isInPhone } from './contact-texts';

test('a phone number is found by the zero that it has lost in a workbook, or to its country', () => {
  for (const stored of ['0300 1234567', '3001234567', '+92 (300) 123-4567']) {
    const found = ['03001234567', '0300-1234', '300 123', '03001234568', '0301'].map((typed) =>
      isInPhone(stored, typed),
    );
    expect(found, stored).toEqual([true, true, true, false, false]);
  }
  expect(['0', '007', 'Ali 0300'].map((typed) => isInPhone('3001234567', typed))).toEqual([true, false, false]);
});
