import { expect, test } from 'vitest';
import { SETTINGS_DEFAULTS } from './defaults';

test('no setting has two defaults', () => {
  expect(new Set(SETTINGS_DEFAULTS.map((row) => row.key)).size).toBe(285);
  expect(SETTINGS_DEFAULTS).toHaveLength(285);
});
