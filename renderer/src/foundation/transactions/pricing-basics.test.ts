import { expect, test } from 'vitest';
import { exclusiveRate, round4, typedDiscount } from './pricing-basics';

test('a rate loses only a tax that it includes, and a half rounds up', () => {
  expect([exclusiveRate(118, 18, true), exclusiveRate(118, 18, false), exclusiveRate(118, 0, true)]).toEqual([
    100, 118, 118,
  ]);
  expect([1.00005, 1.23456, 0.1 + 0.2].map(round4)).toEqual([1.0001, 1.2346, 0.3]);
});

test("a typed discount takes the item's own discount out of the wholesale prices", () => {
  const tiers = { normal: 100, wholesale: 90, minQty: 10 };
  const patch = { discountPercent: 5 };
  expect(typedDiscount({ wholesaleTiers: { ...tiers, discountPerUnit: 2 } }, patch)).toEqual({
    ...patch,
    wholesaleTiers: tiers,
  });
  expect(typedDiscount({ wholesaleTiers: tiers }, patch)).toBe(patch);
});
