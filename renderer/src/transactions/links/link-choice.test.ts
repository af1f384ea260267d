import { expect, test } from 'vitest';
import { choiceOf, isOverLimit, type LinkAmounts, togglePick, withPicked } from './link-choice';

const payment = (txnId: number, open: number) => ({
  ...{ txnId, txnType: 3, firmId: 1, date: '2024-05-10', refNumber: '', total: 100, open },
});
const pickAll = (limit: number, ...opens: number[]) =>
  opens.reduce<LinkAmounts>((amounts, open, index) => togglePick(amounts, { txnId: 9 - index, open }, limit), {});

test('picked rows share the limit in whole cents, and one that gets nothing is left out', () => {
  const amounts = pickAll(100.1, 70.3, 70, 70);
  expect(amounts).toEqual({ 9: '70.3', 8: '29.8', 7: '0' });
  expect(isOverLimit(amounts, 100.1)).toBe(false);
  expect(isOverLimit(amounts, 100.09)).toBe(true);
  const rows = [payment(7, 70), payment(8, 70), payment(9, 70.3)];
  expect(choiceOf(rows, togglePick(amounts, rows[2]!, 100.1))).toEqual([{ ...rows[1], amount: 29.8 }]);
  expect(pickAll(100, 10.005)).toEqual({ 9: '10' });
});

test('what is used up elsewhere can still be unticked', () => {
  const links = [
    { ...payment(1, 30), amount: 30 },
    { ...payment(2, 70), amount: 70 },
  ];
  expect(withPicked([payment(2, 5), payment(3, 8)], links).map(({ txnId, open }) => [txnId, open])).toEqual([
    [2, 5],
    [3, 8],
    [1, 0],
  ]);
});
