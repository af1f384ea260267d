import { SETTINGS_DEFAULTS } from '@shared/settings/defaults';
import { expect, test } from 'vitest';
import { UrpResourceCategory, UrpResourceConstants } from './resources';

test('the resources are complete, and each names a category and a setting that exist', () => {
  const list = UrpResourceConstants.getList();
  const keys = new Set<unknown>(SETTINGS_DEFAULTS.map((row) => row.key));
  expect(list.map(({ id }) => id).sort((a, b) => a - b)).toEqual(list.map((_, index) => index + 1));
  expect(new Set(list.map(({ name }) => name)).size).toBe(list.length);
  expect(new Set(list.map(({ category }) => category))).toEqual(new Set(UrpResourceCategory.list));
  expect(list.filter(({ settingsKey }) => settingsKey && !keys.has(settingsKey))).toEqual([]);
  const ofSettings = list.filter(({ settingsKey }) => settingsKey);
  // Another name for a key would take its right away without a word.
  expect(ofSettings).toHaveLength(101);
  expect(ofSettings.filter(({ category }) => !UrpResourceCategory.isSettingResource(category))).toEqual([]);
});
