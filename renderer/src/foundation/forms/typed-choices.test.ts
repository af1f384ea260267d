/*
 * Checks which entry of a list a typed text leads to, given the place of the current highlight.
 * Each case names the expected entry by its text, so the tables below can be read without
 * counting.
 */
import { expect, test } from 'vitest';
import { entryFor } from './typed-choices';

const BANKS = ['Cash', 'HBL Main', 'HBL Main Road', 'HBL Shop', '+ Add Bank'];
/**
 * "ind" must begin a name, so the territory with "Indian" inside it is passed over.
 */
const COUNTRIES = ['Iceland', 'Indonesia', '🇮🇳 India', 'British Indian Ocean Territory'];
const UNITS = ['PACKS (Pac)', 'PIECES (Pcs)', 'GRAMMES (Gm)', 'KILOGRAMS (Kg)', 'BAGS (Kgb)', 'GMT CRATES (Crt)'];

test.each<[names: string[], typed: string, current: number, meant: string | undefined]>([
  [BANKS, 'hbl', 0, 'HBL Main'],
  [BANKS, 'hbl s', 1, 'HBL Shop'],
  [BANKS, 'hbl x', 1, undefined],
  [BANKS, 'hbl main', 2, 'HBL Main'],
  // The highlight stays where it fits; the first letter alone goes on from it.
  [BANKS, 'hbl m', 2, 'HBL Main Road'],
  [BANKS, 'h', 2, 'HBL Shop'],
  [BANKS, 'add', 0, '+ Add Bank'],
  [COUNTRIES, 'ind', -1, 'Indonesia'],
  [COUNTRIES, 'india', 1, '🇮🇳 India'],
  [UNITS, 'pc', 0, 'PIECES (Pcs)'],
  [UNITS, 'pcs', 1, 'PIECES (Pcs)'],
  [UNITS, 'kg', 3, 'KILOGRAMS (Kg)'],
  // The beginning of a name decides.
  [UNITS, 'gm', 2, 'GMT CRATES (Crt)'],
  [[], 'a', -1, undefined],
])('in %j, "%s" typed at %i means %s', (names, typed, current, meant) => {
  // For no match entryFor gives -1, and names[-1] is undefined.
  expect(names[entryFor(names, typed, current)]).toBe(meant);
});
