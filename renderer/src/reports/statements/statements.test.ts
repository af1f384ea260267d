import { expect, test } from 'vitest';
import { settleGap } from './balance-sheet-lines';
import { translateEffectLabel } from './statement-lines';

test.each([
  [1000, 999.95, 1000, 0],
  [1000.1, 1000, 1000.1, 0],
  [1000, 1000.01, 1000, 0],
  [1000, 999.995, 999.995, 0],
  [1000, 999.89, 999.89, 0.11],
  [1000, 1000.2, 1000.2, -0.2],
])('assets %d against liabilities %d show %d and a difference of %d', (assets, liabilities, shown, difference) => {
  expect(settleGap(assets, liabilities)).toEqual({
    liabilitiesTotal: shown,
    difference: expect.closeTo(difference, 6),
  });
});

test('only the words of a label are looked up, not its mark', () => {
  const labels = ['Sale (+)', 'Opening Loan Balance(-)', 'Net Income (profit)'];
  expect(labels.map((label) => translateEffectLabel(label, (words) => `<${words}>`))).toEqual([
    '<Sale> (+)',
    '<Opening Loan Balance> (-)',
    '<Net Income (profit)>',
  ]);
});
