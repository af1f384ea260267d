import { moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { expect, test } from 'vitest';
import { fitColumns } from './column-fit';

const tenALetter = (text: string) => 10 * text.length;
const amount = (field: string) => moneyCol(field, 'A', { symbol: false });

test('the columns of a wide report give way, but no figure, total or short text is cut', () => {
  const columns = [
    textCol('name', 'N', { width: 200 }),
    textCol('type', 'Long Header', { width: 600 }),
    ...['a', 'b'].map(amount),
  ];
  const rows = Array.from({ length: 1000 }, () => ({ name: 'x'.repeat(80), type: 'Sale', a: 1, b: 1 }));
  rows[2] = { name: 'x', type: 'Cheque Out', a: -123_456_789_012, b: 1 };
  const fitted = fitColumns(columns, rows, { b: 1000 }, tenALetter);
  expect(fitted.map(({ minWidth, flex }) => [minWidth, flex])).toEqual([
    [147, 217],
    [117, 137],
    [207, 207],
    [97, 97],
  ]);

  const narrow = columns.slice(2);
  expect(fitColumns(narrow, rows, undefined, tenALetter)).toBe(narrow);
});

test('the column that takes the spare room has it for its longest name, wherever that stands', () => {
  const columns = [textCol('name', 'N', { flex: 1, minWidth: 100 }), ...['a', 'b', 'c', 'd', 'e'].map(amount)];
  const rows = Array.from({ length: 1000 }, (_, place) => ({ name: `Lamp ${place}` }));
  const widths = () =>
    fitColumns(columns, rows, undefined, tenALetter).map(({ minWidth, flex }) => [minWidth, flex])[0];
  rows[3] = { name: 'Refrigerator, Silver' };
  expect(widths()).toEqual([197, 217]);
  rows[4] = { name: 'x'.repeat(200) };
  expect(widths()).toEqual([197, 457]);
});
