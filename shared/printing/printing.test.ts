import { expect, it } from 'vitest';
import { FEATURE_SETTINGS } from '../settings/feature-switches';
import { getter } from '../settings/stored-settings';
import { UTILITY_SETTING_KEYS } from '../settings/utility-settings';
import { pageMm, pageSpecFromSettings, withPageCss } from './page';
import { isPrintRelevantSetting, type PrintSettings, withRoll } from './print-settings';

const usual = { size: 'A4', landscape: false, marginMm: 10, compact: false };

it.each<[PrintSettings, object]>([
  [{}, usual],
  [{ print_page_size: 'a4', 'BORVIK.PRINTPAGESIZE': ' 2 ' }, { size: 'A5' }],
  [{ print_page_size: 'Letter', 'BORVIK.PRINTPAGESIZE': '2' }, { size: 'Letter' }],
  [{ print_page_size: 'toString', print_page_margin: 'medium', print_page_orientation: 'Landscape' }, usual],
  [
    { print_page_orientation: 'landscape', print_page_margin: 'wide', print_compact_mode: '1' },
    { landscape: true, marginMm: 20, compact: true },
  ],
])('the settings %j give the page %j', (settings, page) => {
  expect(pageSpecFromSettings(getter(settings))).toEqual({ ...usual, ...page });
});

it('puts the page rules at the end of the head', () => {
  const page = { size: 'A5', landscape: true, marginMm: 10, compact: false } as const;
  expect(pageMm(page)).toEqual({ width: 210, height: 148 });
  expect(withPageCss('<head><title>x</title></HEAD><p>', page)).toMatch(
    /^<head><title>x<\/title><style data-print-page="A5-landscape">[^<]*size: A5 landscape; margin: 10mm[^<]*<\/style><\/HEAD><p>$/,
  );
  expect(withPageCss('<p>', page)).toMatch(/^<style[\s\S]*<\/style><p>$/);
});

it('knows the settings that a printed document depends on', () => {
  const relevant = ["'BORVIK.SERIALNUMBERHEADER", 'thermal_paper_width', 'BORVIK.PRINT.TINNUMBER'];
  const behindSwitches = Object.entries(FEATURE_SETTINGS).flatMap(([name, { v8Key }]) =>
    v8Key && isPrintRelevantSetting(name) ? [v8Key] : [],
  );
  for (const key of [...relevant, ...Object.values(UTILITY_SETTING_KEYS), ...behindSwitches])
    expect(isPrintRelevantSetting(key), key).toBe(true);
  expect(isPrintRelevantSetting('BORVIK.TXNMSGTOOWNER')).toBe(false);
});

it('prints a receipt on another roll when asked', () => {
  const key = 'BORVIK.THERMALPRINTERPAGESIZE';
  expect([58, 80, 104, 76, undefined].map((width) => withRoll({ [key]: '9' }, width)[key])).toEqual([
    ...['1', '2', '3', '9', '9'],
  ]);
});
