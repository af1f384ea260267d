import { expect, test } from 'vitest';
import { SETTINGS_DEFAULTS } from './defaults';

test('no setting has two defaults', () => {
  expect(new Set(SETTINGS_DEFAULTS.map((row) => row.key)).size).toBe(SETTINGS_DEFAULTS.length);
});
