import { describe, expect, it } from 'vitest';
import { getter } from '../../settings/stored-settings';
import { TaxCodeConstants as RateType } from '../../vocabulary/tax-codes';
import { PRINTABLE_TXN_TYPES } from '../document-kinds';
import { transactionString } from '../document-title';
import type { InvoicePrintData } from '../print-data';
import { isPrintRelevantSetting, type PrintSettings } from '../print-settings';
import { renderInvoiceDocument } from '../render';
import { pageText } from '../testing/page-text';
import {
  EVERYTHING_ON,
  MARKUP,
  SAMPLE_TAX_CODES,
  type SampleShape,
  sampleDocument,
  sampleLine,
  withMarkup,
} from '../testing/sample-documents';
import { renderV8Theme } from '.';

const html = (theme: number, data: Partial<InvoicePrintData>, settings: PrintSettings = {}) =>
  renderInvoiceDocument({ data, theme: `v8:${theme}`, settings: { ...EVERYTHING_ON, ...settings } }).html;

/** Without the currency symbol, which would drown the figures. */
const text = (...given: Parameters<typeof html>) => pageText(html(...given)).replaceAll('Rs. ', '');

const oneLine = (shape?: SampleShape) => sampleDocument({ lines: 1, ...shape });

const ALL_PARTICULARS = {
  'BORVIK.ENABLEPLACEOFSUPPLY': '1',
  'BORVIK.ENABLEREVERSECHARGE': '1',
  'BORVIK.PAYMENTTERMENABLED': '1',
  'BORVIK.PRINTCOPYNUMBER': '1',
};
const MAY_DAY = new Date(2025, 4, 1).toISOString();

describe.each([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12])('theme %i', (theme) => {
  it('prints the stored total with what is received and open today', () => {
    const page = text(theme, oneLine({ cashAmount: 0, currentBalance: 0 }));
    expect(page).toContain('Total 1,180 Received 1,180 Balance 0');
    expect(page).toMatch(/\bPAID\b/);
    expect(page).toContain('One Thousand One Hundred Eighty Rupees only');
    expect(page).toContain('Invoice Amount : 1,180');
    expect(text(theme, oneLine({ txnType: 2, reverseCharge: true, cashAmount: 400 }))).toContain(
      'Total 1,180 Tax under reverse charge 180 Total payable amount 1,000 Paid 400 Balance 600',
    );
  });

  it('calls only money paid, and prints no caption of a number that is missing', () => {
    const note = text(theme, oneLine({ txnType: 21, cashAmount: 0, currentBalance: 0, adjustedAmount: 1180 }));
    expect(note).toContain('Total 1,180 Paid 0 Adjusted 1,180 Balance 0');
    expect(note).not.toMatch(/\bPAID\b/);
    expect(text(theme, oneLine({ txnType: 4, txnRefNumberChar: '' }))).not.toContain('Receipt No.');
  });

  it('prints no amount at all on a challan without amounts', () => {
    const page = html(theme, { ...oneLine({ asDeliveryChallan: true }), options: { hideAmounts: true } });
    expect(pageText(page)).toMatch(/Delivery Challan.*Received By.*Delivered By.*Seal & Sign/);
    expect(pageText(page)).not.toMatch(/Rs\.|Rupees|PARTIAL|Bank Name/);
  });

  it('prints every kind, and a document that has nothing', () => {
    const documents = [{}, ...[...PRINTABLE_TXN_TYPES].map((txnType) => sampleDocument({ txnType }))];
    for (const document of documents) expect(html(theme, document)).not.toMatch(/undefined|NaN|false|null/);
    expect(text(theme, sampleDocument({ txnType: 3 }), { 'BORVIK.MINITEMROWSONTXNPDF': '3' })).not.toMatch(
      /Item name|Total/,
    );
  });

  it('shows markup in any text as text', () => {
    const particulars = {
      poNumber: 'P',
      ewayBillNumber: 'E',
      returnRefNumber: 'R',
      placeOfSupply: 'Goa',
      txnDateIso: '',
    };
    const taxCodes = SAMPLE_TAX_CODES.map((code) => (code.id === 4 ? { ...code, rateType: RateType.OTHER } : code));
    const names = ['CURRENCYSYMBOL', 'CUSTOMNAMEFORSALE', 'TERMSANDCONDITIONS', 'SETTINGSIGNATURETEXT', 'ITEMMRPVALUE'];
    const headers = ['HSNCODE', 'TAXABLEAMOUNT', 'ADDITIONALCESS'].map((name) => `${name}COLUMNHEADERVALUE`);
    const settings = Object.fromEntries(
      [...names, ...headers, 'SERIALNUMBERHEADER'].map((name) => [`BORVIK.${name}`, MARKUP]),
    );
    for (const [txnType, gst] of [
      [1, '1'],
      [21, '0'],
    ] as const) {
      const lines = [sampleLine(1), { ...sampleLine(3), additionalCess: 5 }];
      const document = sampleDocument({
        txnType,
        lines,
        additionalCharges: [{ name: 'Freight', amount: 5 }],
        ...particulars,
      });
      const marked = withMarkup({ ...document, taxCodes, shipping: { header: '', address: 'Yard' } });
      const page = html(theme, marked, {
        ...settings,
        ...ALL_PARTICULARS,
        print_thank_you_note: MARKUP,
        'BORVIK.GSTENABLED': gst,
      });
      expect(page).not.toMatch(/<x-bad|&amp;lt;/);
      expect(pageText(page)).toContain(`Mehta General Store${MARKUP}`);
    }
  });

  it('ticks the box of each copy, and reads only settings that travel with a print', () => {
    const read: string[] = [];
    const get = (key: string) => (read.push(key) ? '1' : '');
    const document = { ...sampleDocument(), options: { copyTitles: true, signature: true, taxDetails: true } };
    const page = renderV8Theme(document, { theme, color: '#000', pageSize: 'A4', get }, [2, 0]);
    const boxes = [...page.matchAll(/data-copy-box="(\w)/g)].map(([, letter]) => letter);
    expect(boxes.join('')).toBe('ucuuuu');
    expect(page.match(/View page-break/g)).toHaveLength(1);
    expect(read.filter((key) => !isPrintRelevantSetting(key))).toEqual([]);
  });
});

it.each<[SampleShape, PrintSettings, string]>([
  [{}, { 'BORVIK.CUSTOMNAMEFORSALE': ' ' }, 'Invoice'],
  [{ txnSubType: 2 }, { 'BORVIK.CUSTOMNAMEFORSALE': 'Memo' }, 'Tax Invoice'],
  [{ txnSubType: 2, lines: 0 }, { 'BORVIK.CUSTOMNAMEFORTAXINVOICE': 'Memo' }, 'Bill of Supply'],
  [{ txnType: 2, lines: 0 }, {}, 'Bill'],
  [{ asDeliveryChallan: true, lines: 0 }, { 'BORVIK.CUSTOMNAMEFORDELIVERYCHALLAN': ' Gate Pass ' }, 'Gate Pass'],
])('%j with %j is titled %s', (shape, settings, title) => {
  expect(transactionString({ ...oneLine(shape), options: { billOfSupplyNonTax: true } }, getter(settings))).toBe(title);
});

it.each<[theme: number, SampleShape, string]>([
  [
    1,
    { placeOfSupply: ' Jammu & Kashmir', dueDateIso: MAY_DAY, poNumber: '44', poDateIso: MAY_DAY, ewayBillNumber: '9' },
    'Place of supply: 01-Jammu & Kashmir Invoice No.: INV/25-7 Date: 01-04-2025 Time: 02:05 PM Due Date: 01-05-2025 ' +
      'PO date: 01-05-2025 PO number: 44 E-way Bill number: 9 #',
  ],
  [10, { dueDateIso: new Date(2025, 3, 1, 9).toISOString(), txnTime: 0 }, 'Date: 01-04-2025 #'],
  [5, { txnType: 24, dueDateIso: new Date(2025, 3, 1).toISOString() }, 'Due Date: 01-04-2025'],
  [4, { txnType: 29 }, 'Other Income From:Mehta General Store'],
  [
    9,
    { txnType: 23, returnRefNumber: 'B-1', returnDateIso: MAY_DAY },
    'Return No. INV/25-7 Date 01-04-2025, 02:05 PM Place of supply 27-Maharashtra Reverse charge No Bill No. B-1 Bill date 01-05-2025',
  ],
  [11, { txnType: 24, dueDateIso: new Date(2025, 4, 1).toISOString() }, 'Due Date: 01/05/2025'],
  [12, { txnType: 29 }, 'INV/25-7 Date: 01/04/2025 Time: 02:05 PM Other Income From:'],
])('theme %i tells the particulars of %j', (theme, shape, expected) => {
  expect(text(theme, oneLine(shape), ALL_PARTICULARS)).toContain(expected);
});

it('leaves out what the settings hide of firm and party, but not the tax number of the party', () => {
  const hidden = { PRINTPARTYDETAILSONINVOICE: '0', 'BORVIK.PRINTCOMPANYEMAILONPDF': null, 'BORVIK.GSTENABLED': '0' };
  for (const theme of [1, 4, 5, 9, 10, 11, 12]) {
    const page = text(theme, oneLine(), hidden);
    expect(page).not.toMatch(/Mehta|Mill Lane|98200|accounts@|Maharashtra/);
    expect(page).toMatch(/NTN ?: 1234567-8.*STRNNumber: 27PQRSX5678K1Z2/);
  }
});

describe('the item table', () => {
  const BARE = { 'BORVIK.HSNSACENABLED': '0', 'BORVIK.PRINTITEMCODE': '0', 'BORVIK.PRINTITEMUNITENABLED': '0' };
  const exempt = { ...sampleLine(0), itemName: 'Milk', taxId: 9, taxPercent: 0, taxAmount: 0, totalAmount: 1000 };
  const mixed = (): InvoicePrintData => {
    const document = sampleDocument({ lines: [{ ...sampleLine(0), additionalCess: 20, totalAmount: 1200 }, exempt] });
    const taxCodes = [...SAMPLE_TAX_CODES, { id: 9, name: 'Nil', rate: 0, rateType: RateType.Exempted }];
    return { ...document, taxCodes, firm: { ...document.firm, firmState: 'Chandigarh' } };
  };

  it('shows every detail that a line has, and counts no service in its quantities', () => {
    const lines = [
      sampleLine(1),
      { ...sampleLine(0), itemName: 'Fitting', unit: undefined, count: 4, isService: true },
    ];
    const settings = { 'BORVIK.TAXABLEITEMPRICEENABLED': '1', 'BORVIK.PRINTFINALITEMPRICEENABLED': '1' };
    expect(text(1, sampleDocument({ lines }), settings)).toContain(
      '(Two years of warranty) Serial No.: PC-7 SN-001, SN-002 IT-1002 1007 2 B-204 03/2028 03/2025 799 7 L 3 + 1 Pcs ' +
        '612.5 183.75 (10%) 551.25 297.68 (18%) 650.48 1,951.43 ' +
        '2 Fitting IT-1001 1006 4 2 - 500 0 (0%) 500 180 (18%) 590 1,180 Total 2 3 + 1 183.75 477.68 3,131.43',
    );
  });

  it('has one tax column, but in themes 7 and 8 one for each kind of tax', () => {
    expect(text(6, mixed(), BARE)).toContain(
      'GST Ad. CESS Amount 1 Basmati Rice 5 kg 2 500 180 (18%) 20 1,200 2 Milk 2 500 0 (Exmp.) 1,000',
    );
    expect(text(7, mixed(), BARE)).toContain(
      'Taxable amount CGST UTGST Ad. CESS Amount 1 Basmati Rice 5 kg 2 500 1,000 90 (9%) 90 (9%) 20 1,200 ' +
        '2 Milk 2 500 1,000 0 (Exmp.) 0 (Exmp.) 1,000 Total 4 2,000 90 90 20 2,200',
    );
  });

  it('is summed by HSN code in theme 9, and by rate in theme 10', () => {
    expect(text(9, mixed())).toContain(
      'HSN/ SAC Taxable amount CGST UTGST Ad. CESS Exempted Tax Total Tax Amount Rate Amount Rate Amount ' +
        '1006 1,000 9% 90 9% 90 20 200 1006 1,000 0 0 Total 2,000 90 90 20 0 200',
    );
    expect(text(10, mixed())).toContain('Sub Total 2,000 CGST@9% 90 UTGST@9% 90 Exempted@0% 0 Ad. CESS 20 Total 2,200');
  });

  it('follows the saved order and widths, and is filled up with blank rows', () => {
    const settings = { ...BARE, 'BORVIK.PRINTITEMHEADERSORDER': '18_2', 'BORVIK.MINITEMROWSONTXNPDF': '2.5' };
    const page = html(1, sampleDocument({ lines: 0 }), settings);
    expect(pageText(page)).toContain('Quantity Price/ Unit Amount # Item name');
    expect(page).toContain('width:39.63963963963964%');
    expect(page.match(/&nbsp;/g)).toHaveLength(3);
    expect(text(1, sampleDocument({ lines: 0 }), { 'BORVIK.MINITEMROWSONTXNPDF': 'Infinity' })).not.toContain(
      'Item name',
    );
  });
});

const BILL_TAX = {
  discountAmount: 118,
  discountPercent: 10,
  hasTxnTax: true,
  taxId: 4,
  taxPercent: 5,
  taxAmount: 53.1,
};
/** As invoices are saved: without a code and a percent of it. */
const TYPED_TAX = { discountAmount: 118, discountPercent: 10, hasTxnTax: false, taxAmount: 53.1 };

it.each([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12])('theme %i prints the tax on the whole bill', (theme) => {
  const label = theme < 10 ? 'Tax (5%)' : 'Tax@5%';
  expect(text(theme, oneLine(TYPED_TAX))).toContain(`Discount (10%) 118 ${label} 53.1 Total 1,115.1`);
  expect(text(theme, oneLine())).not.toMatch(/Tax[ @(]+0%/);
});

const CHARGES = { roundOffAmount: -0.1, additionalCharges: [{ name: 'Freight', amount: 20 }] };
const NO_RECEIVED = { 'BORVIK.SHOWRECEIVEDAMOUNTOFTRANSACTION': '0' };

it.each<[theme: number, SampleShape, PrintSettings, string]>([
  [
    1,
    { ...BILL_TAX, ...CHARGES },
    {},
    'Sub Total 1,180 Discount (10%) 118 Tax (5%) 53.1 Freight 20 Round off - 0.1 Total 1,135',
  ],
  [10, BILL_TAX, {}, 'Sub Total 1,000 CGST@9% 90 SGST@9% 90 Discount (10%) 118 IGST@5% 53.1 Total 1,115.1'],
  [9, BILL_TAX, {}, '1006 1,000 9% 90 9% 90 180 1006 1,062 5% 53.1 53.1 Total 2,062'],
  [
    9,
    { ...BILL_TAX, discountAmount: 100, discountPercent: 8.475 },
    { 'BORVIK.AMOUNTDECIMALNUMBER': '3' },
    '1006 1,080 5% 54 54',
  ],
  [1, {}, NO_RECEIVED, 'Total 1,180 Balance 680 Previous Balance 8,000 Current Balance 12,500'],
  [11, {}, NO_RECEIVED, 'Total 1,180 Payment Mode Cash Previous Balance'],
  [5, { txnType: 4, discountAmount: 20 }, {}, 'Amounts: Paid 5,000 Discount 20 Total 5,020 Previous'],
  [10, { txnType: 24 }, {}, 'Advance 500 Balance 680'],
])('theme %i adds up %j with %j', (theme, shape, settings, rows) => {
  expect(text(theme, oneLine(shape), settings)).toContain(rows);
});

it('lets a long link break, so that the totals beside it stay on the sheet', () => {
  const link = `https://pay.example/?id=${'7'.repeat(90)}`;
  const page = html(10, oneLine({ description: `Pay at ${link}\nby Friday` }));
  expect(page).toContain(`Pay at <span class="longWord">${link}</span><br/>by Friday`);
});

it('writes black where the colour of the theme is white', () => {
  for (const theme of [1, 3, 5, 10, 12])
    expect(html(theme, oneLine(), { 'BORVIK.TXNPDFTHEMECOLOR': '#ffffff' })).not.toMatch(/[;"]color:(white|#ffffff)/);
});
