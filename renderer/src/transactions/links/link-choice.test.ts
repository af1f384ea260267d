import { expect, test } from 'vitest';
import { choiceOf, isOverLimit, type LinkAmounts, togglePick } from './link-choice';

const pickAll = (limit: number, ...opens: number[]) =>
  opens.reduce<LinkAmounts>((amounts, open, index) => togglePick(amounts, { txnId: 9 - index, open }, limit), {});

test('picked rows share the limit in whole cents, and one that gets nothing is left out', () => {
  const amounts = pickAll(100.1, 70.3, 70, 70);
  expect(amounts).toEqual({ 9: '70.3', 8: '29.8', 7: '0' });
  expect(isOverLimit(amounts, 100.1)).toBe(false);
  expect(isOverLimit(amounts, 100.09)).toBe(true);
  expect(choiceOf(togglePick(amounts, { txnId: 9, open: 70.3 }, 100.1))).toEqual([{ txnId: 8, amount: 29.8 }]);
  expect(pickAll(100, 10.005)).toEqual({ 9: '10' });
});
