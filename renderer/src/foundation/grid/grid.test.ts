import { texts } from '@renderer/texts/texts';
import { expect, it } from 'vitest';
import { type ListCount, listCountText } from './list-count-text';
import { defaultRowId } from './row-id';

it.each<[ListCount, string]>([
  [{ from: 1, to: 25, count: 646, totalCount: 646 }, '1–25 of 646'],
  [{ from: 1, to: 25, count: 1646 }, '1–25 of 1,646'],
  [{ from: 1, to: 12, count: 12, totalCount: 646 }, '12 of 646 match'],
  [{ from: 0, to: 0, count: 0, totalCount: 646 }, '0 of 646 match'],
  [{ from: 26, to: 40, count: 40, totalCount: 646 }, '26–40 of 40 match (646 in all)'],
  [{ from: 0, to: 0, count: 0 }, '0 of 0'],
  [{ from: 1, to: 25, count: 646, totalCount: 646, countInTabs: true }, '1–25'],
  [{ from: 1, to: 12, count: 12, totalCount: 646, countInTabs: true }, '12 match'],
  [{ from: 0, to: 0, count: 0, totalCount: 0, countInTabs: true }, ''],
])('the pager of %j reads %s', (count, text) => {
  expect(listCountText(texts.t, count)).toBe(text);
});

it('finds the id of a row of any kind', () => {
  expect(defaultRowId({ id: 0, itemId: 7 })).toBe(0);
  expect(defaultRowId({ id: null, txnId: 4, itemId: 7 })).toBe(7);
  expect(defaultRowId({ name: 'Ali' })).toBe('{"name":"Ali"}');
});
