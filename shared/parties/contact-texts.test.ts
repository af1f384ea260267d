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

test('a phone number is found as a chat shows it, and in the digits of another keyboard', () => {
  for (const search of ['\u202a+92 300 1234567\u202c', '0092 300 1234567', '۰۳۰۰-۱۲۳۴۵۶۷']) {
    const found = ['0300 1234567', '3001234567', '+92 300 1234567', '1234567', '0300 1234568', ''].map((stored) =>
      isInPhone(stored, search),
    );
    expect(found, search).toEqual([true, true, true, false, false, false]);
  }
});
