import { expect, test } from 'vitest';
import { SETTINGS_DEFAULTS } from './defaults';
import { Queries } from './keys';

test('every default belongs to one key that the program names', () => {
  const keys = SETTINGS_DEFAULTS.map((row) => row.key);
  const named = new Set<unknown>(Object.values(Queries));
  expect(keys.filter((key) => !named.has(key))).toEqual([]);
  expect(new Set(keys).size).toBe(285);
});
