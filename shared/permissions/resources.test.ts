import { SETTINGS_DEFAULTS } from '@shared/settings/defaults';
import { expect, test } from 'vitest';
import { UrpResourceCategory, UrpResourceConstants } from './resources';

test('the resources are complete, and each names a category and a setting that exist', () => {
  const list = UrpResourceConstants.getList();
  const keys = new Set<unknown>(SETTINGS_DEFAULTS.map((row) => row.key));
  expect(list.map(({ id }) => id).sort((a, b) => a - b)).toEqual(Array.from({ length: 229 }, (_, index) => index + 1));
  expect(new Set(list.map(({ name }) => name)).size).toBe(229);
  expect([list[0]?.name, list.at(-1)?.name]).toEqual(['SETTING_SHOW_WARNING_UNSAVED_CHANGES', 'SEND_SMS']);
  expect(new Set(list.map(({ category }) => category))).toEqual(new Set(UrpResourceCategory.list));
  expect(list.filter(({ settingsKey }) => settingsKey && !keys.has(settingsKey))).toEqual([]);
  expect(UrpResourceCategory.list.filter(UrpResourceCategory.isSettingResource)).toHaveLength(10);
});
