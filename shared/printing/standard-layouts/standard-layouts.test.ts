/*
 * Checks the printed pages mostly through their plain text, so spacing and row order count while
 * tags don't. Most tests go through the full renderer with a sample document whose shape they
 * adjust. The first group repeats for each modern layout; the later tests cover single rules,
 * often in one layout that stands for the rest. Two tests call the page generator directly, to
 * record the settings it reads and to print the thermal receipt.
 */
import { describe, expect, it } from 'vitest';
import { getter } from '../../settings/stored-settings';
import { PRINTABLE_TXN_TYPES } from '../document-kinds';
import { withPrintContext } from '../print-context';
import type { InvoicePrintData } from '../print-data';
import { isPrintRelevantSetting, type PrintSettings } from '../print-settings';
import { renderInvoiceDocument } from '../render';
import { pageText } from '../testing/page-text';
import {
  EVERYTHING_ON,
  MARKUP,
  type SampleShape,
  sampleDocument,
  sampleLine,
  withMarkup,
} from '../testing/sample-documents';
import { MODERN_LAYOUTS } from '../themes';
import { generateStandardInvoiceHTML } from '.';

/**
 * The settings of a test are spread last, so it starts with everything on and switches off what it
 * names.
 */
const html = (theme: string, data: Partial<InvoicePrintData>, settings: PrintSettings = {}) =>
  renderInvoiceDocument({ data, theme, settings: { ...EVERYTHING_ON, ...settings } }).html;
const text = (...job: Parameters<typeof html>) => pageText(html(...job));
const oneLine = (shape: SampleShape = {}) => sampleDocument({ lines: 1, ...shape });

describe.each(MODERN_LAYOUTS)('the %s layout', (layout) => {
  it('prints the stored total, and what is settled and open today', () => {
    // With no cash at the time of sale, the received sum has to come from today's balance: 1180 -
    // 180 = 1000.
    const paidLater = (currentBalance: number) => text(layout, oneLine({ cashAmount: 0, currentBalance }));
    expect(paidLater(1180)).toMatch(/total: Rs\.1,180 .*UNPAID/i);
    expect(paidLater(1180)).not.toContain('Received');
    expect(paidLater(180)).toMatch(/Received: Rs\.1,000 Balance due: Rs\.180 /i);
    expect(paidLater(180)).toContain('PARTIAL');
    expect(paidLater(0)).toMatch(/Received: Rs\.1,180 Balance due: Rs\.0 /i);
    // The spaces matter: "UNPAID" also contains the word, and must not satisfy this check.
    expect(paidLater(0)).toContain(' PAID ');
  });

  it('calls only money paid, and prints no caption of a number that is missing', () => {
    // The whole 1180 is adjusted and no money has moved, so neither a caption nor the payment
    // status may say paid.
    const note = text(layout, oneLine({ txnType: 21, cashAmount: 0, currentBalance: 0, adjustedAmount: 1180 }));
    expect(note).toMatch(/Adjusted: Rs\.1,180 Balance due: Rs\.0 /i);
    expect(note).not.toMatch(/Paid/i);
    // A lone "# " would be a caption without its number. The lookahead spares the number column of
    // the table, whose header is followed by "Item".
    expect(text(layout, oneLine({ txnType: 4, txnRefNumberChar: '' }))).not.toMatch(/Receipt No\.|# (?!Item)/);
  });

  it('keeps markup as text, in every text of every kind of document', () => {
    const texts = ['CURRENCYSYMBOL', 'TERMSANDCONDITIONS', 'SETTINGSIGNATURETEXT', 'SERIALNUMBERHEADER']
      .map((name) => `BORVIK.${name}`)
      .concat('print_thank_you_note', 'print_logo_align', 'BORVIK.ADDITIONALCESSCOLUMNHEADERVALUE');
    const settings = Object.fromEntries(texts.map((key) => [key, MARKUP]));
    for (const txnType of PRINTABLE_TXN_TYPES) {
      // The cess amount and the tax id bring more captions into play; id 9 matches the tax code
      // added below.
      const lines = [{ ...sampleLine(1), additionalCess: 1, taxId: 9 }];
      const document = sampleDocument({ txnType, lines, additionalCharges: [{ name: 'Freight', amount: 5 }] });
      document.shipping = { header: 'Shipping To', address: 'Gate 2' };
      document.taxCodes = [{ id: 9, name: 'Levy', rate: 1, rateType: 4 }];
      const page = html(layout, withMarkup(document), settings);
      expect(page).not.toContain('<x-bad');
      expect(pageText(page)).toContain(`Mehta General Store${MARKUP}`);
      // This sequence would show that a text was escaped twice and would print as visible
      // entities.
      expect(page).not.toContain('&amp;lt;');
    }
  });

  it('shows no amount on a challan that hides them', () => {
    const challan = { ...sampleDocument({ asDeliveryChallan: true }), options: { hideAmounts: true } };
    // Amounts can leak in several forms, so the pattern covers the currency symbol, the words, the
    // percentages and the payment status.
    expect(text(layout, challan)).not.toMatch(/Rs\.|Rupees|%|PARTIAL/);
    expect(text(layout, challan)).toContain('Acknowledgment');
  });

  it('prints what a document lacks as nothing', () => {
    expect(text(layout, {})).not.toMatch(/undefined|null|NaN|false/);
  });

  it('reads only settings that travel with a print', () => {
    const read: string[] = [];
    // The reader notes each key and returns undefined, so the page is built as if no setting were
    // stored. A key that the print filter doesn't know would show up in the list below.
    generateStandardInvoiceHTML(sampleDocument(), layout, (key) => void read.push(key));
    expect(read.filter((key) => !isPrintRelevantSetting(key))).toEqual([]);
  });
});

// Each case gives the expected rows as one run of text, so a missing, extra or reordered row
// fails. For the sale, 1180 - 80 + 55 + 20 - 0.5 = 1174.5, and 500 received leaves 674.5. Under
// reverse charge, 1180 - 180 = 1000 is payable and 500 of it is open. The discounted payment adds
// up to 5000 + 20 = 5020.
it.each<[string, SampleShape, string]>([
  [
    'a sale',
    { discountAmount: 80, taxAmount: 55, roundOffAmount: -0.5, additionalCharges: [{ name: 'Freight', amount: 20 }] },
    'Subtotal: Rs.1,180 Discount: -Rs.80 Tax: +Rs.55 Freight: +Rs.20 Round Off: Rs.- 0.5 Grand Total: Rs.1,174.5 ' +
      'Amount Received: Rs.500 Balance Due: Rs.674.5 Previous Balance: Rs. 8,000 Current Balance: Rs. 12,500',
  ],
  [
    'a purchase under reverse charge',
    { txnType: 2, reverseCharge: true },
    'Grand Total: Rs.1,180 Tax under reverse charge: Rs.180 Total payable amount: Rs.1,000 Amount Paid: Rs.500 Balance Due: Rs.500',
  ],
  ['a payment', { txnType: 4 }, 'Paid: Rs.5,000 Previous Balance'],
  [
    'a payment with a discount',
    { txnType: 3, discountAmount: 20 },
    'Received: Rs.5,000 Discount: Rs.20 Grand Total: Rs.5,020 Previous Balance',
  ],
  ['a challan', { txnType: 30 }, 'Previous Balance: Rs. 8,000 Amount in words'],
])('totals %s', (_name, shape, rows) => {
  expect(text('modern', oneLine(shape))).toContain(rows);
});

it.each(MODERN_LAYOUTS)('leads from the lines to the total in the %s layout', (layout) => {
  const charges = { additionalCharges: [{ name: 'Freight', amount: 20 }], roundOffAmount: 0.5 };
  expect(text(layout, oneLine(charges))).toMatch(
    /Subtotal: Rs\.1,180 Freight: \+Rs\.20 Round Off: Rs\.0\.5 (Grand )?Total: Rs\.1,200\.5/i,
  );
  // With nothing between the lines and the total, the compact layout goes straight from the line
  // amount to the grand total; the others keep their subtotal.
  expect(text(layout, oneLine())).toMatch(layout === 'compact' ? /Rs\.1,180 Grand Total: Rs\.1,180/ : /Subtotal/);
});

it('lets the switches for received and balance rule sales alone', () => {
  const off = { 'BORVIK.SHOWRECEIVEDAMOUNTOFTRANSACTION': '0', 'BORVIK.SHOWBALANCEAMOUNTOFTRANSACTION': '0' };
  expect(text('classic', oneLine(), off)).not.toMatch(/Received|Balance due/);
  // A purchase ignores both switches and still shows 1180 - 500 = 680 as open.
  expect(text('classic', oneLine({ txnType: 2 }), off)).toContain('Paid: Rs.500 Balance due: Rs.680');
});

it('has the columns that are switched on and that some line fills', () => {
  // All columns are switched on, but this line has no MRP or discount, so those two stay away.
  expect(text('modern', oneLine())).toContain('# Item Description Qty Unit Price Tax Amount 1 ');
  // This line fills every column: 3 x 612.5 = 1837.5, less 10% (183.75) is 1653.75, and 18% tax of
  // 297.68 brings it to 1951.43.
  const detailed = sampleDocument({ lines: [sampleLine(1)] });
  expect(text('modern', detailed)).toContain(
    '(IT-1002) Two years of warranty · HSN/SAC: 1007 · Batch: B-204 · Exp: 03/2028 · Serial No.: PC-7 SN-001, SN-002 ' +
      'Rs.799 3 +1 free Pcs Rs.612.5 Rs.183.75 (10%) Rs.297.68 (18%) Rs.1,951.43',
  );
  // Each switch takes away one part: the single serial replaces the tracked ones, the MRP column
  // goes, the discount keeps its percentage and the tax keeps its amount.
  const off = {
    print_show_tracking_serials: '0',
    print_show_mrp: '0',
    print_show_discount: '0',
    print_show_tax_pct: '0',
  };
  expect(text('modern', detailed, off)).toContain('Serial: PC-7 3 +1 free Pcs Rs.612.5 10% Rs.297.68 Rs.1,951.43');
});

it('calls only a sale without any tax a bill of supply', () => {
  // The line never has a tax amount, so each other case fails for one reason of its own: a tax
  // rate, tax on the whole document, a challan or a purchase.
  const isOne = (taxPercent: number, shape?: SampleShape) => {
    const document = oneLine({ lines: [{ ...sampleLine(0), taxAmount: 0, taxPercent }], ...shape });
    return text('classic', document, { print_bill_of_supply_non_tax: '1' }).includes('BILL OF SUPPLY');
  };
  const others = [
    isOne(5),
    isOne(0, { taxAmount: 9 }),
    isOne(0, { asDeliveryChallan: true }),
    isOne(0, { txnType: 2 }),
  ];
  expect([isOne(0), ...others]).toEqual([true, false, false, false, false]);
});

// A valid copy number prints its title even with titles off, and 5, which is past the last one,
// brings the full set.
it.each<[copyNumber: number | undefined, titlesOn: string, titles: string]>([
  [undefined, '0', ''],
  [undefined, '1', 'ORIGINAL DUPLICATE TRIPLICATE'],
  [2, '0', 'DUPLICATE'],
  [5, '0', 'ORIGINAL DUPLICATE TRIPLICATE'],
])('copy %s with the titles at %s prints "%s", each of them whole', (copyNumber, titlesOn, titles) => {
  const page = text('stylish', { ...oneLine(), options: { copyNumber } }, { print_copy_titles_enabled: titlesOn });
  expect((page.match(/\w+(?= FOR )/g) ?? []).join(' ')).toBe(titles);
  // Splitting the empty string gives one entry, so a page without titles is expected to hold the
  // document once.
  expect(page.match(/Invoice Date : 01-04-2025/g)).toHaveLength(titles.split(' ').length);
});

it('follows the text sizes and leaves room for a letterhead', () => {
  // Gives the content of the optional second style tag, or undefined when the page has none.
  const rules = (settings: PrintSettings) =>
    /<style data-modern-print>(.*)<\/style>/.exec(html('modern', oneLine(), settings))?.[1];
  expect(rules({ 'BORVIK.PRINTTEXTSIZE': '0', 'BORVIK.EXTRASPACEONTXNPDF': '-3' })).toBeUndefined();
  // 75 lines at 20px would be 1500px; the expected 1000px shows that the space stops at 50 lines.
  expect(rules({ 'BORVIK.PRINTTEXTSIZE': '1', 'BORVIK.EXTRASPACEONTXNPDF': '75' })).toMatch(/zoom: 0\.625.*1000px/);
  // A compact page is smaller by itself, and must not undo the text size.
  const compact = html('modern', oneLine(), { 'BORVIK.PRINTTEXTSIZE': '6', print_compact_mode: '1' });
  // The text size must sit on another box than the body, so that both zooms apply: 1.25 x 0.88 =
  // 1.1.
  expect([...compact.matchAll(/(\S+) \{ zoom: (\S+);/g)].map(([, box, scale]) => [box, scale])).toEqual([
    [expect.not.stringMatching('body'), '1.250'],
    ['body', '0.88'],
  ]);
});

it('draws a plain narrow page with plain numbers', () => {
  // The renderer is bypassed here, so the test has to open the print context itself to supply the
  // currency symbol.
  const page = withPrintContext({ symbol: '$' }, () => generateStandardInvoiceHTML(oneLine(), 'thermal', getter({})));
  expect(pageText(page)).toMatch(/Inv #: INV\/25-7 .* 2 Pcs x \$500 \$1180 TOTAL: \$1180\.00 Thank You!$/);
});
