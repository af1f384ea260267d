import { expect, test } from 'vitest';
import { compareRefNumbers } from './compare-texts';

test('the numbers of documents sort by value, those without a prefix first', () => {
  expect(['INV-10', '10', '', 'INV-2', '9'].sort(compareRefNumbers)).toEqual(['9', '10', '', 'INV-2', 'INV-10']);
});
