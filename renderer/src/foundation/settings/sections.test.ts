import { texts } from '@renderer/texts/texts';
import { FEATURE_SETTINGS } from '@shared/settings/feature-switches';
import { describe, expect, it } from 'vitest';
import { settingControlId } from './control-ids';
import { dataFileName } from './data-file-name';
import { locationOf, SETTINGS_REGISTRY, searchSettings, settingsHrefForKey } from './registry';
import {
  allSettingsLocations,
  parseSettingsPath,
  SETTINGS_SECTIONS,
  sameLocation,
  settingsPath,
  settingsRedirect,
  settingsRedirectStillDue,
} from './sections';

describe('addresses', () => {
  it.each([
    ['/settings', '', '/settings/general'],
    ['/settings/', '?tab=backup', '/settings/general'],
    ['/settings', '?tab=print', '/settings/print/layout'],
    ['/settings', 'tab=activity', '/settings/activity-log'],
    ['/settings', '?tab=constructor', '/settings/general'],
    ['/settings/general/', '', undefined],
    ['/settings/users', '', undefined],
    ['/settings/print', '', '/settings/print/layout'],
    ['/settings/print/other-page', '', '/settings/print/layout'],
    ['/settings/roles', '', '/settings/users/roles'],
    ['/settings/activity', '', '/settings/activity-log'],
    ['/settings/taxes/other-page', '', '/settings/taxes'],
    ['/settings/users/roles/extra', '', '/settings/users'],
    ['/settings/General', '', '/settings/general'],
  ])('%s%s leads to %s', (path, query, target) => {
    expect(settingsRedirect(path, query)).toBe(target);
  });

  it('name every page once, each with a text', () => {
    const paths = allSettingsLocations().map(settingsPath);
    expect(new Set(paths).size).toBe(paths.length);
    expect(paths.map((path) => settingsPath(parseSettingsPath(path)!))).toEqual(paths);
    for (const { labelKey } of SETTINGS_SECTIONS.flatMap((section) => [section, ...(section.subs ?? [])]))
      expect(texts.exists(labelKey), labelKey).toBe(true);
    expect(sameLocation({ section: 'general' }, { section: 'general', sub: '' })).toBe(true);
  });

  it.each([
    ['#/settings?tab=items', true],
    ['settings/items/x', true],
    ['#/settings?tab=print', false],
    ['#/parties?tab=items', false],
    ['#/settingsx', false],
    ['', false],
  ])('a redirect to the items, once the window is at "%s"', (hash, due) => {
    expect(settingsRedirectStillDue('/settings/items', hash)).toBe(due);
  });
});

describe('the search', () => {
  const search = (query: string) => searchSettings(query, texts.t).map(({ key, id }) => key ?? id);

  it('knows controls that each have an id, a page and a text of their own', () => {
    expect(new Set(SETTINGS_REGISTRY.map(({ id }) => id)).size).toBe(SETTINGS_REGISTRY.length);
    const places = allSettingsLocations();
    for (const entry of SETTINGS_REGISTRY) {
      expect(
        places.some((place) => sameLocation(place, locationOf(entry))),
        entry.id,
      ).toBe(true);
      expect(texts.exists(entry.labelKey), entry.labelKey).toBe(true);
    }
    const switches = SETTINGS_REGISTRY.flatMap(({ key }) => key ?? []);
    expect(switches.filter((key) => !(key in FEATURE_SETTINGS))).toEqual([
      'enable_previous_balance',
      'print_compact_mode',
    ]);
  });

  it('finds by labels and words, in one piece', () => {
    expect(search('LAKH')).toEqual(['print_amount_grouping']);
    expect(search(' gst ')).toEqual(expect.arrayContaining(['gst_enabled', 'settings-business-tax-id']));
    expect(search('round off')).toEqual(['round_off_enabled', 'settings-round-off-type', 'settings-round-off-upto']);
    expect([search('roundoff'), search(' ')]).toEqual([[], []]);
  });

  it('leads to where a setting is edited', () => {
    expect(['estimate_enabled', 'gst_enabled', 'settings-currency'].map(settingsHrefForKey)).toEqual([
      '/settings/transactions/other',
      '/settings/taxes',
      '/settings/general',
    ]);
    expect(['multi_firm_enabled', 'print_show_si_no'].map(settingControlId)).toEqual([
      'settings-multi-firm',
      'settings-print-show-si-no',
    ]);
  });
});

it.each([
  ['C:\\Companies\\Khan.vkf', 'Khan.vkf'],
  ['/data/Khan.vkf', 'Khan.vkf'],
  ['/data/', '/data/'],
  [null, ''],
])('the file of %s is shown as "%s"', (path, name) => {
  expect(dataFileName(path)).toBe(name);
});
