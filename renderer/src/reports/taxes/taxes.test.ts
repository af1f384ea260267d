import { expect, test } from 'vitest';
import { taxPartyLink } from './tax-figures';

test.each([
  [1, 5, 9, '/reports/sale?period=thisMonth&firmId=2&nameId=7'],
  [1, 0, 0, '/reports/sale?period=thisMonth&firmId=2&nameId=7'],
  [1, 0, 9, '/reports/purchase?period=thisMonth&firmId=2&nameId=7'],
  [2, 0, 9, '/reports/expense?period=thisMonth&firmId=2&categoryId=7'],
])('a name of kind %d with tax in %d and tax out %d opens %s', (nameType, taxIn, taxOut, link) => {
  const query = new URLSearchParams('period=thisMonth&firmId=2&hideZeroTax=1');
  expect(taxPartyLink({ nameId: 7, nameType, taxIn, taxOut }, query)).toBe(link);
});
