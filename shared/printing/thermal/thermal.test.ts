import { expect, it } from 'vitest';
import { PRINTABLE_TXN_TYPES } from '../document-kinds';
import type { InvoicePrintData } from '../print-data';
import { isPrintRelevantSetting, type PrintSettings } from '../print-settings';
import { renderThermalReceipt } from '../render';
import { FULL_SETTINGS, fullInvoice } from '../testing/full-invoice';
import { EVERYTHING_ON, type SampleShape, sampleDocument, sampleLine, withMarkup } from '../testing/sample-documents';
import { buildThermalReceipt } from './receipt';
import { thermalReceiptHtml } from './receipt-html';
import { itemColumnWidths } from './receipt-items';

const on = (...names: string[]): PrintSettings => Object.fromEntries(names.map((name) => [`BORVIK.${name}`, '1']));
const ITEM_DETAILS = on(
  'ITEMUNITENABLED',
  'ITEMWISETAXENABLED',
  'ITEMWISEDISCOUNTENABLED',
  'ADDITIONALCESSONITEMENABLED',
);
const MARKS = on('USEESCPOSCODESINTHERMALPRINTER');
const THEME_2 = { 'BORVIK.TXNTHERMALTHEME': '2' };

const roll = (columns: number | string): PrintSettings => ({
  'BORVIK.THERMALPRINTERPAGESIZE': '4',
  'BORVIK.THERMALPRINTERCUSTOMIZECHARACTERCOUNT': String(columns),
});

const receipt = (data: Partial<InvoicePrintData>, settings: PrintSettings = {}) =>
  renderThermalReceipt({ data, settings: { ...EVERYTHING_ON, ...settings } });

/** The lines, parted by bars and without their blanks. */
const squeezed = (...given: Parameters<typeof receipt>) =>
  receipt(...given)
    .lines.map((line) => line.trim().replace(/ +/g, ' '))
    .join('|');

it('keeps to a width that can be printed, whatever count was typed', () => {
  expect(['1e12', 'Infinity', '40.9'].map((count) => receipt({}, roll(count)).paper.columns)).toEqual([300, 48, 40]);
});

it('lays a sale out in columns', () => {
  const line = { ...sampleLine(1), itemName: 'Pressure cooker, large' };
  const additionalCharges = [{ name: 'Packing and forwarding of the goods', amount: 20 }];
  const { lines } = receipt(sampleDocument({ lines: [line], additionalCharges }), { ...ITEM_DETAILS, ...MARKS });
  expect(lines.map((text) => text.trimEnd()).join('\n')).toBe(`      Noor Traders
             Shop 14, Cloth Market
           Station Road, Pune 411001
             State: 27-Maharashtra
                 020 2612 3456
             accounts@noor.example
             STRN: 27ABCDE1234F1Z5
                    Invoice
Mehta General Store             Date: 01-04-2025
                                  Time: 02:05 PM
7 Mill Lane Nashik 422001   Invoice No: INV/25-7
Ph.: 98200 12345
STRN:27PQRSX5678K1Z2
SR Name                Qty    Price       Amount
------------------------------------------------
1  Pressure       3 + 1Pcs    612.5       1837.5
   cooker, large
Two years of warranty
   HSN : 1007
                      Discount(10%):     -183.75
                            GST@18%:      297.68
------------------------------------------------
Total                3 + 1               1951.43
           Packing and forwarding of the      20
           goods
           Total :                       1971.43
           Received :                        500
           Balance :                     1471.43
           Previous Bal. :                  8000
           Current Bal. :                  12500
                  Tax Details
                              CGST @ 9% : 148.84
                              SGST @ 9% : 148.84
Deliver before noon.
Call at the gate.
Thanks for doing business with us!


`);
});

it.each<[SampleShape, PrintSettings, string]>([
  [
    { discountAmount: 118, discountPercent: 10, taxId: 4, taxPercent: 5, taxAmount: 53.1, roundOffAmount: -0.1 },
    THEME_2,
    'Total 2 1115.1|Sub Total : 1000|CGST@9% 90|SGST@9% 90|Discount : 118|IGST@5% 53.1|Round Off : -0.1|Total : 1115|',
  ],
  [
    { discountAmount: 118, discountPercent: 10, taxAmount: 53.1 },
    THEME_2,
    'Total 2 1115.1|Sub Total : 1000|CGST@9% 90|SGST@9% 90|Discount : 118|Tax@5% 53.1|Total : 1115.1|',
  ],
  [{ discountAmount: 118, discountPercent: 10, taxAmount: 53.1 }, {}, 'Discount(10%) 118|Tax (5%) 53.1|Total : 1115.1'],
  [
    {
      lines: [{ itemName: 'Loom', quantity: 1, pricePerUnit: 300_000, totalAmount: 300_000 }],
      discountAmount: 1000,
      discountPercent: 0.333,
    },
    THEME_2,
    'Total 1 299000|Sub Total : 300000|Discount : 1000|Total : 299000',
  ],
  [{ currentBalance: 80 }, {}, 'Total : 1180|Received : 1100|Balance : 80'],
  [{ currentBalance: 80, adjustedAmount: 600 }, {}, 'Total : 1180|Received : 500|Adjusted : 600|Balance : 80'],
  [{}, { 'BORVIK.SHOWRECEIVEDAMOUNTOFTRANSACTION': null }, 'Total : 1180|Balance : 680'],
  [{ txnType: 2, reverseCharge: true }, {}, 'Total : 1000|Paid : 500|Balance : 500'],
  [{ txnType: 3 }, {}, 'Received : 5000|Previous Bal. : 8000'],
  [{ txnType: 4, discountAmount: 20 }, THEME_2, 'Paid : 5000|Discount : 20|Total : 5020'],
  [{ txnType: 7 }, {}, 'Total : 1180|Tax Details'],
  [{ txnRefNumberChar: 'INV/2025-26/000123' }, roll(32), '|7 Mill Lane Nashik 422001|Invoice No: INV/2025-26/000123|'],
  [{ additionalCharges: [{ name: 'x'.repeat(34), amount: 20 }] }, {}, `|${'x'.repeat(34)} 20|Total`],
])('prints the figures of %j with %j', (shape, settings, rows) => {
  expect(squeezed(sampleDocument({ lines: 1, ...shape }), settings)).toContain(rows);
});

it('has its number and date without a party, too, and no amount on a challan without amounts', () => {
  const document = sampleDocument({ lines: 1, txnType: 30 });
  const bare = { ...document, party: { fullName: 'Walk-in', hasParty: false }, options: { hideAmounts: true } };
  expect(squeezed(bare, ITEM_DETAILS)).toMatch(
    /Challan\|Date: 01-04-2025\|Time: 02:05 PM\|Challan No.INV\/25-7\|SR Name Qty\|-+\|1 Basmati Rice 5 kg 2Pcs\|HSN : 1006\|-+\|Total 2\|Deliver/,
  );
});

it.each([
  [32, true, true, '6 7 7 9'],
  [42, false, true, '14 6 8 11'],
  [64, true, false, '41 20 0 0'],
  [16, true, true, '2 2 4 5'],
])('shares %i characters, units %s, amounts %s, as %s', (columns, units, amounts, widths) => {
  expect(Object.values(itemColumnWidths(columns, units, amounts)).join(' ')).toBe(widths);
});

it.each([20, 32, 42, 48, 64])('cuts no word and no number that fits on a row of %i characters', (columns) => {
  const invoice = fullInvoice();
  const { lines } = receipt(invoice, { ...FULL_SETTINGS, ...ITEM_DETAILS, ...roll(columns) });
  const printed = new Set(lines.join(' ').split(/ +/));
  const { firm, party, transaction, lineItems } = invoice;
  const texts = [firm.firmName, firm.firmAddress, party.fullName, party.address, transaction.description];
  const expected = [...texts, ...lineItems.map(({ itemName }) => itemName)].flatMap((text) => text!.split(/\s+/));
  const amounts = lineItems.flatMap((line) => [line.pricePerUnit, line.pricePerUnit * line.quantity]);
  for (const amount of [...amounts, transaction.totalAmount!]) expected.push(amount.toFixed(2));
  expect(expected.filter((word) => !printed.has(word))).toEqual([]);
});

it('always ends and stays on the roll, whatever its width and however long the texts', () => {
  let seed = 1;
  const upTo = (most: number) => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % (most + 1);
  };
  const anyText = () => Array.from({ length: upTo(70) }, () => 'abcdefgh  ش\n\u001b'[upTo(12)]).join('');
  const stretched = (key: string, value: unknown) => {
    if (typeof value === 'string' && !key.endsWith('Iso')) return anyText();
    return /Amount|Balance|price|quantity/.test(key) ? (upTo(999) * 10 ** upTo(12)) / 100 : value;
  };
  for (let columns = 16; columns <= 64; columns++)
    for (const txnType of PRINTABLE_TXN_TYPES) {
      const sample = sampleDocument({ txnType, poNumber: '', additionalCharges: [{ name: '', amount: 7 }] });
      const document = { ...JSON.parse(JSON.stringify(sample), stretched), options: { hideAmounts: upTo(5) === 0 } };
      const settings = {
        ...roll(columns),
        ...(upTo(1) && ITEM_DETAILS),
        ...(upTo(1) && MARKS),
        ...(upTo(1) && THEME_2),
      };
      const { rows } = receipt(document, settings as PrintSettings);
      const widthOf = (row: (typeof rows)[number]) => row.text.length * (row.style === 'large' ? 2 : 1);
      expect(rows.filter((row) => widthOf(row) > columns || /\p{Cc}/u.test(row.text))).toEqual([]);
    }
});

it('repeats its copies on a page as long as they are, with markup as text', () => {
  const settings = {
    ...MARKS,
    ...roll('16.9'),
    'BORVIK.THERMALPRINTERCOPYCOUNT': '2.7',
    'BORVIK.THERMALPRINTEREXTRAFOOTERLINES': '75',
  };
  const { html, copyHtml, copies, lines, paper } = receipt(withMarkup(sampleDocument()), settings);
  expect({ copies, ...paper }).toEqual({ copies: 2, sizeId: 4, columns: 16, widthMm: 29 });
  expect(lines.slice(0, lines.length / 2)).toEqual(lines.slice(lines.length / 2));
  expect(lines.slice(-54).map((line) => line === '')).toEqual([false, ...Array(53).fill(true)]);
  const length = (page: string) => Number(/size: 29mm (\d+)mm/.exec(page)?.[1]);
  expect(length(html) / length(copyHtml)).toBeCloseTo(2, 1);
  expect(html).not.toContain('<x');
});

it.each([
  [58, 10.63],
  [undefined, 9.97],
  [104, 13.12],
])('sets plain lines on a roll of %s mm in type of %f pixels', (widthMm, size) => {
  const page = thermalReceiptHtml(['A & B', 'C'], widthMm);
  expect(page).toContain(`font: ${size}px`);
  expect(page).toContain('<pre>A &amp; B\nC</pre>');
});

it('keeps the columns behind a name that is written from right to left', () => {
  expect(receipt(sampleDocument({ lines: [sampleLine(2)] })).html).toMatch(/<bdi[^>]*>چائے کی پتی خاص<\/bdi> +4 +725/);
});

it('reads only settings that travel with a print', () => {
  const read: string[] = [];
  for (const value of ['1', '2']) buildThermalReceipt(sampleDocument(), (key) => (read.push(key) ? value : ''));
  expect(read.filter((key) => !isPrintRelevantSetting(key))).toEqual([]);
});
