/*
 * Checks how print settings become a page, where the page rules land in the HTML, which settings
 * count as affecting print, and what the rendered papers say. The tests of amounts, quantities and
 * own fields render a sample document through the themes of INVOICE_THEMES and as a thermal
 * receipt, then compare plain text, so markup does not matter to them.
 */
import { expect, it } from 'vitest';
import { FEATURE_SETTINGS } from '../settings/feature-switches';
import { getter } from '../settings/stored-settings';
import { UTILITY_SETTING_KEYS } from '../settings/utility-settings';
import { pageMm, pageSpecFromSettings, withPageCss } from './page';
import { isPrintRelevantSetting, type PrintSettings, withRoll } from './print-settings';
import { renderInvoiceDocument, renderThermalReceipt } from './render';
import { pageText } from './testing/page-text';
import { EVERYTHING_ON, sampleDocument } from './testing/sample-documents';
import { INVOICE_THEMES } from './themes';

/**
 * The expected page when no setting says otherwise. The cases name just what differs, since they
 * are spread over it.
 */
const usual = { size: 'A4', landscape: false, marginMm: 10, compact: false };

// A stored 'a4' gives way to the numbered key, where ' 2 ' means A5 despite its blanks, but
// 'Letter' wins over that key. The name 'toString' must not be found as an inherited property, and
// 'Landscape' with a capital leaves the page upright.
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
  // Landscape swaps the sides: A5 is 148 by 210 mm upright.
  expect(pageMm(page)).toEqual({ width: 210, height: 148 });
  // The capitals in the closing tag show that it is found in either case and kept as written.
  expect(withPageCss('<head><title>x</title></HEAD><p>', page)).toMatch(
    /^<head><title>x<\/title><style data-print-page="A5-landscape">[^<]*size: A5 landscape; margin: 10mm[^<]*<\/style><\/HEAD><p>$/,
  );
  // Without a head, the rules go in front of everything.
  expect(withPageCss('<p>', page)).toMatch(/^<style[\s\S]*<\/style><p>$/);
});

it('knows the settings that a printed document depends on', () => {
  const relevant = ["'BORVIK.SERIALNUMBERHEADER", 'thermal_paper_width', 'BORVIK.PRINT.TINNUMBER'];
  // A switch that counts under its own name must count under its v8Key too.
  const behindSwitches = Object.entries(FEATURE_SETTINGS).flatMap(([name, { v8Key }]) =>
    v8Key && isPrintRelevantSetting(name) ? [v8Key] : [],
  );
  for (const key of [...relevant, ...Object.values(UTILITY_SETTING_KEYS), ...behindSwitches])
    expect(isPrintRelevantSetting(key), key).toBe(true);
  expect(isPrintRelevantSetting('BORVIK.TXNMSGTOOWNER')).toBe(false);
});

it('prints a receipt on another roll when asked', () => {
  const key = 'BORVIK.THERMALPRINTERPAGESIZE';
  // Widths 58, 80 and 104 select 1, 2 and 3; an unknown or absent width leaves the stored 9.
  expect([58, 80, 104, 76, undefined].map((width) => withRoll({ [key]: '9' }, width)[key])).toEqual([
    ...['1', '2', '3', '9', '9'],
  ]);
});

// Today's decimals would spoil each bill: 100.05 would become 100, a price of 33.35 would become
// 33.4 and no longer give 66.7 for two, and 100.455 would lose its third decimal.
it.each([
  ['0', { quantity: 3, pricePerUnit: 33.35, totalAmount: 100.05 }],
  ['1', { quantity: 2, pricePerUnit: 33.35, totalAmount: 66.7 }],
  ['2', { quantity: 3, pricePerUnit: 33.485, totalAmount: 100.455 }],
])('prints a bill whole that is older than the %s decimals of today', (decimals, line) => {
  const { totalAmount } = line;
  const open = { totalAmount, cashAmount: 0, balanceAmount: totalAmount, currentBalance: totalAmount };
  const data = sampleDocument({ lines: [{ itemName: 'Rice', ...line }], ...open });
  const settings = { ...EVERYTHING_ON, [UTILITY_SETTING_KEYS.amountDecimal]: decimals };
  const papers = INVOICE_THEMES.map(({ id }) => pageText(renderInvoiceDocument({ data, settings, theme: id }).html));
  papers.push(renderThermalReceipt({ data, settings }).lines.join(' '));
  for (const paper of papers) {
    // Number turns a figure with a comma into NaN, which the filter drops, so the totals here must
    // stay below 1,000.
    const near = paper
      .match(/\d[\d,]*\.?\d*/g)!
      .map(Number)
      .filter((figure) => Math.abs(figure - totalAmount) < 1);
    // The total must be the one distinct figure within 1 of itself. A rounded 100 beside 100.05
    // fails, and so does a paper without the total.
    expect([...new Set(near)], paper).toEqual([totalAmount]);
  }
});

it('prints a quantity as it was weighed, also when the company has fewer decimals today', () => {
  const data = sampleDocument({
    lines: [{ itemName: 'Rice', quantity: 1.12345, pricePerUnit: 100, totalAmount: 112.35 }],
  });
  const settings = { ...EVERYTHING_ON, [UTILITY_SETTING_KEYS.quantityDecimal]: '1' };
  for (const { id } of INVOICE_THEMES)
    expect(pageText(renderInvoiceDocument({ data, settings, theme: id }).html), id).toContain('1.12345');
  expect(renderThermalReceipt({ data, settings }).lines.join(' ')).toContain('1.12345');
});

it('prints what the shop notes in its own fields, on every theme and on receipts', () => {
  const data = sampleDocument({
    ownFields: [
      { name: 'Driver', value: 'Karim <1>' },
      { name: '', value: 'Gate 4' },
    ],
  });
  const papers = INVOICE_THEMES.map(({ id }) =>
    pageText(renderInvoiceDocument({ data, settings: EVERYTHING_ON, theme: id }).html),
  );
  papers.push(renderThermalReceipt({ data, settings: EVERYTHING_ON }).lines.join(' '));
  // The second field has no name, so its value stands alone, after the first.
  for (const paper of papers) expect(paper).toMatch(/Driver:? Karim <1>.* Gate 4/);
});
