/*
 * Checks the barcode path from text to printed page with plain string comparisons and no browser.
 * Bars are read back from the SVG as a string of modules, pages are split at their sheet elements,
 * and queue rows pass through the same steps as a print job: queued, expanded to labels, counted
 * and turned into a request.
 */
import { expect, it } from 'vitest';
import { pageText } from '../testing/page-text';
import { generateCode128SVG } from './code128';
import {
  addToBarcodeQueue,
  type BarcodeQueueRow,
  barcodeAddProblem,
  barcodeCounts,
  barcodePrintRequest,
  queueLabels,
} from './label-queue';
import { buildBarcodeLabelsHtml } from './label-sheet';

/** The bars as 1 and the spaces as 0, module by module. */
function modulesOf(code: string): string {
  // Without a margin and with modules of width 1 every x is a whole number, which this pattern
  // needs. The white background has no x, so it is not taken for a bar.
  const bars = generateCode128SVG(code, 1, { margin: 0, moduleWidth: 1 }).matchAll(/x="(\d+)" y="0" width="(\d+)"/g);
  return [...bars].reduce((drawn, [, x, width]) => drawn.padEnd(Number(x), '0') + '1'.repeat(Number(width)), '');
}

it('draws start, data, check value and stop', () => {
  const symbols = ['11010010000', '10100011000', '10001011000', '10001000110', '11001101100', '1100011101011'];
  expect(modulesOf(' ABC ')).toBe(symbols.join(''));
  expect(generateCode128SVG('ABC')).toContain('width="122" height="58"');
  // é lies outside code set B and falls back to value 0, the space.
  expect(modulesOf('Aé1')).toBe(modulesOf('A 1'));
  expect(generateCode128SVG('  ')).toBe('');
});

it('fills a sheet with as many labels as it has, and keeps their texts as text', () => {
  const label = { code: 'A<&1', header: 'x'.repeat(50), line2: '<i>' };
  // Format 0 is clamped to 1, which holds 65 labels, so the 66th opens a second sheet.
  const page = buildBarcodeLabelsHtml(Array(66).fill(label), 0);
  const sheets = page.split('class="sheet"').slice(1);
  expect(sheets.map((sheet) => sheet.match(/<svg/g)!.length)).toEqual([65, 1]);
  // 50 characters where 25 fit halve the type: 0.625 * 25 / 50.
  expect(page).toContain('font-size:0.3125rem');
  expect(pageText(buildBarcodeLabelsHtml([label], 9, 'label'))).toBe(`${label.header} A<&1 <i>`);
});

it.each([
  [null, 1, 'noItem'],
  [{ itemCode: ' ' }, 0, 'noCode'],
  [{ itemCode: 'x'.repeat(16) }, 1, 'codeTooLong'],
  [{ itemCode: 'x' }, '0.5', 'noLabels'],
  [{ itemCode: ` ${'x'.repeat(15)} ` }, '0012', null],
])('queuing %j %s times meets the problem %s', (item, count, problem) => {
  expect(barcodeAddProblem(item, count)).toBe(problem);
});

it('replaces a code that is queued again, and counts what will be printed', () => {
  const row = (itemCode: string, noOfLabels: number): BarcodeQueueRow => ({
    ...{ id: itemCode, itemId: 1, itemName: '', salePrice: 0, headerText: 'Shop', line1Text: '', line2Text: '' },
    ...{ itemCode, noOfLabels },
  });
  const queue = [row('A', 9), row('B', 1), row('A', 2)].reduce<BarcodeQueueRow[]>(addToBarcodeQueue, []);
  const labels = ['B', 'A', 'A'].map((code) => ({ code, header: 'Shop' }));
  // Strict equality also fails on a key that is present but undefined, so empty lines must leave
  // no key.
  expect(queueLabels(queue)).toStrictEqual(labels);
  expect(barcodeCounts(queue, 'label', 1)).toEqual({ items: 2, labels: 3, sheets: 2, unit: 'rows' });
  expect(barcodePrintRequest(labels, 'label', 1, ' ').printerName).toBeNull();
  expect(barcodePrintRequest(labels, 'regular', 1, 'Roll')).not.toHaveProperty('printerName');
});
