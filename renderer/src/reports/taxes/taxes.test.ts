import { expect, test } from 'vitest';
import { taxPartyLink } from './tax-figures';

test.each([
  ['sales', 1, 1, '/reports/sale?period=thisMonth&firmId=2&nameId=7'],
  ['returned sales', 1, 21, '/reports/sale?period=thisMonth&firmId=2&nameId=7'],
  ['purchases', 1, 2, '/reports/purchase?period=thisMonth&firmId=2&nameId=7'],
  ['expenses', 1, 7, '/reports/custom?period=thisMonth&firmId=2&nameId=7&txnType=7'],
  ['expenses without a party', 2, 7, '/reports/expense?period=thisMonth&firmId=2&categoryId=7'],
])('the tax of %s leads to them', (_what, nameType, txnType, link) => {
  const query = new URLSearchParams('period=thisMonth&firmId=2&hideZeroTax=1');
  expect(taxPartyLink({ nameId: 7, nameType, txnType }, query)).toBe(link);
});
