/*
 * Checks which options the filter finds for a typed text, and in which order.
 */
import { expect, test } from 'vitest';
import { partyOptionFilter } from './auto-suggest';

const PARTIES = [
  { name: 'Ali & Sons', code: 'P7' },
  { name: 'Ali', code: 'P1' },
  { name: 'Zara', code: 'ali' },
  { name: 'Omar', code: 'P12' },
];

// For "ali", the full name comes first, then Zara by her full code, then the name that only
// contains it. An empty text keeps the given order.
test.each([
  ['ali', ['Ali', 'Zara', 'Ali & Sons']],
  ['Ali ', ['Ali', 'Zara', 'Ali & Sons']],
  ['ali &', ['Ali & Sons']],
  ['p1', ['Ali', 'Omar']],
  ['', ['Ali & Sons', 'Ali', 'Zara', 'Omar']],
])('"%s" finds %j', (inputValue, names) => {
  const filter = partyOptionFilter<(typeof PARTIES)[number]>(
    ({ name }) => name,
    ({ code }) => code,
  );
  const getOptionLabel = ({ name }: { name: string }) => name;
  // Names are compared because a typed text yields copies.
  expect(filter(PARTIES, { inputValue, getOptionLabel }).map(({ name }) => name)).toEqual(names);
});
