import { describe, expect, it } from 'vitest';
import { MyDouble } from '../format/my-double';
import { getter } from '../settings/stored-settings';
import { fullColumnOrder, headersOrderValue, itemHeadersOrder } from './item-column-order';
import { ITEM_COLUMN_SWITCH_DEFAULTS, ITEM_COLUMNS, itemColumnOn, minimumItemRows } from './item-columns';
import { printSymbol, withPrintContext } from './print-context';
import { jobData, jobTheme } from './print-job';
import { type PrintOptions, printOptionsFromSettings } from './print-options';
import { isPrintRelevantSetting, type PrintSettings } from './print-settings';
import { printerModeFromSettings } from './print-target';
import { printedTerms, TERMS_BY_TYPE } from './terms';
import { themeColorFromSettings } from './theme-colors';
import { INVOICE_THEMES, themeFromSettings, themeRows } from './themes';

it.each<[PrintSettings, Partial<PrintOptions>]>([
  [{}, { companyName: false, showHsn: true, showItemCode: false, logoAlign: 'left', serialHeader: 'Serial No.' }],
  [{ 'BORVIK.PRINTITEMMRPENABLED': '0', print_show_mrp: '1' }, { showMrp: false }],
  [{ 'BORVIK.PRINTITEMMRPENABLED': null, print_show_mrp: '0' }, { showMrp: false }],
  [
    { 'BORVIK.PRINTHSNCODEENABLED': '', print_show_free_qty: '' },
    { showHsn: false, showFreeQty: true },
  ],
  [{ 'BORVIK.PRINTLOGOONTXNPDF': '', print_company_logo: '1' }, { logo: false }],
  [
    { print_logo_align: 'right"><b', "'BORVIK.SERIALNUMBERHEADER": 'IMEI' },
    { logoAlign: 'left', serialHeader: 'IMEI' },
  ],
])('the settings %j give the options %j', (settings, options) => {
  expect(printOptionsFromSettings(settings)).toMatchObject(options);
});

it('keeps of a document’s own options only the hidden amounts and the chosen copy', () => {
  const options = { logo: true, hideAmounts: true, copyNumber: 2 };
  expect(jobData({ data: { options }, settings: {} })).toMatchObject({
    options: { ...options, logo: false },
    firm: { firmName: '' },
    lineItems: [],
  });
});

it('writes amounts by a job’s settings only while it is drawn, also when it fails', () => {
  const written = () => [printSymbol(), MyDouble.getAmountWithDecimalAndCurrency(1.2345)];
  const before = written();
  const settings = { 'BORVIK.CURRENCYSYMBOL': '<', 'BORVIK.AMOUNTDECIMALNUMBER': '3' };
  const job = () => {
    expect(written()).toEqual(['A&amp;', '&lt; 1.235']);
    expect(withPrintContext({ html: true }, printSymbol)).toBe('A&amp;');
    throw new Error('failed');
  };
  expect(() => withPrintContext({ symbol: 'A&', settings, html: true }, job)).toThrow(/^failed$/);
  expect(written()).toEqual(before);
});

describe('the theme', () => {
  it.each<[theme: string | undefined, chosen: string, number: string, id: string]>([
    ['classic', 'v8', '10', 'modern:classic'],
    ['v8:13', ' stylish ', '10', 'modern:stylish'],
    ['thermal', 'theme3', '10', 'modern:compact'],
    [undefined, 'modern:classic', ' 7 ', 'v8:7'],
    [undefined, 'v8', '2.5', 'v8:1'],
  ])('asked for as %s, with %j and %j stored, is %s', (theme, chosen, number, id) => {
    const settings = { invoice_theme: chosen, 'BORVIK.TXNPDFTHEME': number };
    expect(jobTheme({ data: {}, settings, theme }).id).toBe(id);
  });

  it('that was picked is read back', () => {
    const before = { invoice_theme: 'compact', 'BORVIK.TXNPDFTHEME': '5' };
    for (const { id } of INVOICE_THEMES) expect(themeFromSettings(getter({ ...before, ...themeRows(id) }))).toBe(id);
  });

  it('has a colour that is nothing but a colour', () => {
    const color = (newer: string) =>
      themeColorFromSettings(getter({ 'BORVIK.TXNPDFTHEMECOLOR': newer, print_header_color: '#123' }));
    expect([' ', '#097aa8', '#fff;}'].map(color)).toEqual(['#123', '#097aa8', '#948FE3']);
  });
});

it('starts with the kind of printer that the settings name, the older key first', () => {
  const mode = (older: string) =>
    printerModeFromSettings(getter({ 'BORVIK.DEFALUTPRINTER': older, printer_type: 'thermal_80' }));
  expect(['', '2', '3'].map(mode)).toEqual(['thermal', 'thermal', 'regular']);
});

describe('the columns of the item table', () => {
  const ordered = (order: string) => getter({ 'BORVIK.PRINTITEMHEADERSORDER': order });

  it.each([
    ['', '1_2_3_4_5_6_7_8_9_10_11_12_13_14_15_16_17_18'],
    ['3_1_2', '3_4_5_6_7_8_9_10_11_12_13_14_15_16_17_18_1_2'],
    ['18_x_1_18_99', '18_1_2_3_4_5_6_7_8_9_10_11_12_13_14_15_16_17'],
  ])('saved as %j stand as %s', (saved, order) => {
    expect(headersOrderValue(fullColumnOrder(ordered(saved)))).toBe(order);
  });

  it('take one that was not saved beside its nearest neighbour, on a tie after the lower', () => {
    expect(itemHeadersOrder(ordered('1_2_18'), ['si', 'name', 'qty', 'amount']).join()).toBe('si,name,qty,amount');
    expect(itemHeadersOrder(ordered('11_9'), ['mrp', 'size', 'qty']).join()).toBe('qty,mrp,size');
  });

  it('follow their defaults while nothing is stored', () => {
    const isOn = (key: string) => itemColumnOn(getter({}), key);
    expect(['BORVIK.PRINTITEMSIZEENABLED', 'BORVIK.PRINTITEMCODE', 'other'].map(isOn)).toEqual([true, false, false]);
    const rows = (value: string) => minimumItemRows(getter({ 'BORVIK.MINITEMROWSONTXNPDF': value }));
    expect(['2.5', '-1', 'many', 'Infinity', '1e12'].map(rows)).toEqual([2.5, 0, 0, 0, 200]);
  });
});

it('sends every setting of the columns and the terms along with a print', () => {
  const named = [...ITEM_COLUMNS, ...TERMS_BY_TYPE].flatMap(Object.entries).filter(([field]) => field.endsWith('Key'));
  const keys = [...named.map(([, key]) => key), ...Object.keys(ITEM_COLUMN_SWITCH_DEFAULTS)];
  expect(keys.filter((key) => !isPrintRelevantSetting(key))).toEqual([]);
});

const GENERAL = 'BORVIK.PRINTTERMANDCONDITIONONTXNPDF';
const SALE = 'BORVIK.PRINTSALEINVOICETERMANDCONDITIONONTXNPDF';

it.each<[type: number, asChallan: boolean, PrintSettings, terms?: string]>([
  [1, false, {}, 'general'],
  [1, false, { [GENERAL]: '0', [SALE]: '' }],
  [1, false, { [GENERAL]: '0', [SALE]: '1', 'BORVIK.TERMSANDCONDITIONS': '' }, 'Thanks for doing business with us!'],
  [1, true, {}, 'challan'],
  [1, true, { [SALE]: '0' }],
  [1, true, { [GENERAL]: '0', [SALE]: '1' }],
  [30, true, { [SALE]: '0' }, 'challan'],
  [21, false, {}],
])('type %i (as a challan: %s) with %j prints the terms %s', (type, asChallan, settings, terms) => {
  const texts = { 'BORVIK.TERMSANDCONDITIONS': 'general', 'BORVIK.DELIVERYCHALLANTERMSANDCONDITIONS': 'challan' };
  expect(printedTerms(getter({ ...texts, ...settings }), type, asChallan)).toBe(terms);
});
