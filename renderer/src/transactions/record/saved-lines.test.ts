import type { StoredLine } from '@shared/ipc/operations/documents';
import { expect, test } from 'vitest';
import { repriceLine } from '../amounts/line-amounts';
import { savedLineRows } from './saved-lines';

test.each([
  ['came to nothing on so little holds for more', 0.1, 5],
  ['was not taken off stays without effect', 10, 0],
])('a stored percent that %s', (_, quantity, percent) => {
  const line = { itemId: 1, quantity, priceperunit: 1, lineitemDiscountPercent: 5, lineitemDiscountAmount: 0 };
  const [row] = savedLineRows([line as StoredLine], { taxCodes: [], items: [], taxInclusive: false });
  expect(row!.discountPercent).toBe(percent);
  expect(repriceLine(row!, { quantity: 100 }, false).discountAmount).toBe(percent);
});

test('fewer goods of a stored line have less of its cess, whatever their item has today', () => {
  const line = { itemId: 1, quantity: 5, priceperunit: 260, lineitemAdditionalCess: 62.5, totalAmount: 1362.5 };
  const items = [{ id: 1, itemName: 'Grease', salePrice: 260, cessPerUnit: 20 }];
  const [row] = savedLineRows([line as StoredLine], { taxCodes: [], items, taxInclusive: false });
  expect(row).toMatchObject({ cess: 62.5, total: 1362.5 });
  expect(repriceLine(row!, { quantity: 2 }, false)).toMatchObject({ cess: 25, total: 545 });
});
