import { expect, test } from 'vitest';
import { withoutChange } from './without-change';

test('a change is taken back alone: what came after it stays, and so does whatever it left as it was', () => {
  const untouched = { id: 2, quantity: 3 };
  const before = { received: '', follows: true, lines: [{ id: 1, quantity: 1, price: 10 }, untouched] };
  const changed = { received: '89', lines: [{ id: 1, quantity: 89, price: 10 }, untouched] };
  const now = { received: '89', lines: [{ id: 1, quantity: 89, price: 12 }, untouched, { id: 3, quantity: 1 }] };
  const left = withoutChange<object>(now, before, changed);
  expect(left).toEqual({
    received: '',
    follows: true,
    lines: [{ id: 1, quantity: 1, price: 12 }, untouched, { id: 3, quantity: 1 }],
  });
  expect(withoutChange<object>(changed, before, changed)).toBe(before);
});
