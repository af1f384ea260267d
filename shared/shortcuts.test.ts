import { expect, test } from 'vitest';
import { APP_SHORTCUTS, getShortcuts } from './shortcuts';

test('each shortcut has keys of its own', () => {
  const keys = APP_SHORTCUTS.map(({ altKey, shiftKey, ctrlKey, keyValue }) =>
    [altKey, shiftKey, ctrlKey, keyValue].join(),
  );
  expect(new Set(keys).size).toBe(keys.length);
});

test('a user sees the shortcuts of the screens he may view, and those that belong to none', () => {
  const labels = getShortcuts((resource) => resource === 'SALE').map(({ label }) => label);
  expect(labels).toContain('Sale');
  expect(labels).toContain('Settings');
  expect(labels).not.toContain('Orders');
});
