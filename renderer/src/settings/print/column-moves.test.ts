import { expect, it } from 'vitest';
import { movedColumn } from './column-moves';

it.each([
  ['code', 1, 'name hsn count code mrp'],
  ['count', -1, 'name count code hsn mrp'],
  ['count', 1, 'name code hsn count mrp'],
] as const)('moves %s by %d past the columns that do not print', (id, step, expected) => {
  const values = { print_show_item_code: '1', print_show_hsn: '0', print_show_mrp: '0' };
  expect(movedColumn(values, ['name', 'code', 'hsn', 'count', 'mrp'], id, step).join(' ')).toBe(expected);
});
