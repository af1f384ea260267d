import { expect, test } from 'vitest';
import { choiceNamed } from './cell-select';

const TAXES = ['None', 'GST 5%', 'GST 18%', 'GST 18% reduced', 'Exempt'].map((label, value) => ({ label, value }));

test.each<[typed: string, value: number, chosen: number | undefined]>([
  ['g', 0, 1],
  ['gst 1', 1, 2],
  // What is chosen stays where it fits; one letter again and again goes on from it.
  ['gst 18%', 3, 3],
  ['gg', 2, 3],
  ['g', 3, 1],
  ['5', 0, undefined],
  ['e', -1, 4],
])('"%s" typed at %i chooses %s', (typed, value, chosen) => {
  expect(choiceNamed(TAXES, typed, value)?.value).toBe(chosen);
});
