import { expect, it } from 'vitest';
import { getter } from '../settings/stored-settings';
import { withPrintContext } from './print-context';
import type { InvoicePrintData } from './print-data';
import { taxDetailsTable } from './tax-details';
import { pageText } from './testing/page-text';
import { sampleDocument, sampleLine } from './testing/sample-documents';

const HEAD = 'Tax type Taxable amount Rate Tax amount';
const line = sampleLine(0);
const untaxed = { ...line, taxId: undefined, taxAmount: 0, totalAmount: 1000 };

const table = (document: InvoicePrintData, theme = 1) =>
  withPrintContext({ settings: { 'BORVIK.CURRENCYSYMBOL': '$' } }, () =>
    pageText(taxDetailsTable(document, getter({}), true, { theme, color: '#123456', ratio: 1 })),
  );

it.each<[string, InvoicePrintData, string]>([
  ['a group', sampleDocument({ lines: 1 }), `${HEAD} CGST $ 1,000 9% $ 90 SGST $ 1,000 9% $ 90`],
  [
    'a union territory',
    { ...sampleDocument({ lines: 1 }), firm: { firmName: '', firmState: 'Chandigarh' } },
    `${HEAD} CGST $ 1,000 9% $ 90 UTGST $ 1,000 9% $ 90`,
  ],
  [
    'a tax on the whole bill',
    sampleDocument({ lines: [untaxed], taxId: 4, discountAmount: 100 }),
    `${HEAD} IGST $ 900 5% $ 45`,
  ],
  ['additional cess alone', sampleDocument({ lines: [{ ...untaxed, additionalCess: 7 }] }), `${HEAD} Ad. CESS $ 7`],
  ['no tax', sampleDocument({ lines: [untaxed] }), ''],
  ['other income', sampleDocument({ lines: 1, txnType: 29 }), ''],
])('lists the taxes of %s', (_name, document, text) => {
  expect(table(document)).toBe(text);
});

it('gives each rate a column in theme 8, in the order of their texts', () => {
  const document = sampleDocument({
    lines: [1, 2, 3].map((taxId) => ({ ...untaxed, taxId, additionalCess: taxId === 3 ? 10 : 0 })),
  });
  document.taxCodes = [
    { id: 1, name: '', rate: 5, rateType: 3 },
    { id: 2, name: '', rate: 12, rateType: 3 },
    { id: 3, name: '', rate: 0, rateType: 6 },
  ];
  expect(table(document, 8)).toBe('Tax details 0% 12% 5% IGST $ 0 $ 120 $ 50 Exmp. $ 0 Ad. CESS $ 10');
});
