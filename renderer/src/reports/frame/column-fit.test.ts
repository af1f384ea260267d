import { moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { expect, test } from 'vitest';
import { fitColumns } from './column-fit';

const tenALetter = (text: string) => 10 * text.length;
const amount = (field: string) => moneyCol(field, 'A', { symbol: false });

test('the columns of a wide report give way, but no figure or total is cut', () => {
  const columns = [
    textCol('name', 'N', { width: 200 }),
    textCol('note', 'N', { width: 600 }),
    ...['a', 'b'].map(amount),
  ];
  const rows = Array.from({ length: 1000 }, () => ({ name: 'x'.repeat(80), note: 'short', a: 1, b: 1 }));
  // Not among the rows that are sampled for texts.
  rows[2]!.a = -123_456_789_012;
  const fitted = fitColumns(columns, rows, { b: 1000 }, tenALetter);
  expect(fitted.map(({ minWidth }) => minWidth)).toEqual([200, 75, 215, 105]);

  const narrow = columns.slice(1);
  expect(fitColumns(narrow, rows, undefined, tenALetter)).toBe(narrow);
});
