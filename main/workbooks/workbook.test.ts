/*
 * Writes workbooks to disk and reads them back, first through the report export and then through
 * the readers that an import uses. The tests share one temporary folder and overwrite the same
 * file in it, so each writes what it checks before it reads, and they cannot run at the same time.
 * Nothing else may stay in that folder, as one test lists its content.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { readWorkbook, writeWorkbook } from '@main/testing/workbooks';
import { INDENT } from '@shared/reports/report-cells';
import type { ReportDocument } from '@shared/reports/report-document';
import { afterAll, beforeAll, expect, it } from 'vitest';
import * as yazl from 'yazl';
import { parseExcelSheetHeaders, readFirstSheet } from './first-sheet';
import { shortenWorkbook } from './short-workbook';
import { exportReportDocumentToExcel } from './workbook';

let folder: string;
let file: string;
beforeAll(() => {
  folder = mkdtempSync(join(tmpdir(), 'borvik-workbook-'));
  file = join(folder, 'report.xlsx');
});
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/**
 * A test passes only the fields it is about; `whole` supplies the required rest. The reply is
 * checked on each call, so a failed export stops here instead of reading the file of an earlier
 * test.
 */
async function exported(document: Partial<ReportDocument>) {
  const whole = { reportName: 'Sales', columns: [], data: [], ...document };
  expect(await exportReportDocumentToExcel(whole, file)).toEqual({
    success: true,
    message: `Report exported to ${file}`,
    filePath: file,
  });
  return readWorkbook(file);
}

const columns: ReportDocument['columns'] = [
  { key: 'day', header: 'Date', format: 'date', width: 18 },
  { key: 'party', header: 'Party', format: 'text' },
  { key: 'margin', header: 'Margin', format: 'percent' },
  { key: 'amount', header: 'A'.repeat(50), format: 'money' },
];

// 31/02/2024 would roll over to 2 March, whose day is no longer 31, so that cell stays text while
// 05/04/2024 becomes a date.
it('holds numbers and days as such, and every text as text', async () => {
  const hostile = '=HYPERLINK("http://example.com","Ali")';
  const sheet = await exported({
    reportName: 'Sale/Purchase: May',
    firmName: 'Ali & Sons',
    period: 'May',
    subtitleLines: ['Karachi'],
    filtersLine: 'Status: Unpaid',
    summary: [
      { label: 'Sale', value: 1234.5 },
      { label: 'Invoices', value: 2, format: 'number' },
    ],
    columns,
    data: [
      { day: '05/04/2024', party: hostile, margin: 7, amount: 1234.5 },
      { day: '31/02/2024', party: '0012', margin: null, amount: '' },
    ],
    totals: { margin: 7, amount: 1234.5 },
  });
  // The slash and the colon each turn into a blank, and the colon already had one behind it: hence
  // the two blanks before May.
  expect(sheet.name).toBe('Sale Purchase  May');
  expect(sheet.rows).toEqual([
    ['Ali & Sons'],
    ['Sale/Purchase: May'],
    ['Duration: May'],
    ['Karachi'],
    ['Status: Unpaid'],
    ['Sale', 1234.5],
    ['Invoices', 2],
    [],
    ['Date', 'Party', 'Margin', 'A'.repeat(50)],
    [new Date('2024-04-05'), hostile, 7, 1234.5],
    ['31/02/2024', '0012'],
    [],
    ['Total', undefined, 7, 1234.5],
  ]);
  // Row 9 is the header, below five title lines, two summary lines and a blank row. B6 names no
  // format and falls back to currency; B7 asks for `number` and gets none.
  const formats = ['B6', 'B7', 'A10', 'C10', 'D10', 'D13'].map(sheet.formatOf);
  expect(formats).toEqual(['#,##0.00', undefined, 'dd/mm/yyyy', '0.00"%"', '#,##0.00', '#,##0.00']);
  expect(['A1', 'A2', 'A3', 'D9', 'D10', 'A13', 'D13'].map(sheet.isBold)).toEqual([
    ...[true, true, false, true, false, true, true],
  ]);
  // A day or a heading would otherwise touch its neighbour, or stand on the other side than its figures.
  expect(['A10', 'C9', 'C10', 'D9', 'D10', 'D13'].map(sheet.sideOf)).toEqual(['left', ...Array(5).fill('right')]);
  // The formula text is a single word of 38 characters, which with 2 of padding makes 40. The last
  // header would ask for 54 and stops at the limit of 40.
  expect(sheet.widths).toEqual([18, 40, 12, 40]);
});

it('prints on one page across, with its header on each, and cuts no word and no figure', async () => {
  const names = ['Date', 'Receivable Beginning', 'Payable Beginning', 'Receivable Closing', 'Payable Closing', 'Party'];
  const document: Partial<ReportDocument> = {
    reportName: "Party's statement",
    summary: [{ label: 'Receivable Beginning', value: 1 }],
    columns: names.map((header, place) => ({ key: `c${place}`, header, width: 10, format: place ? 'money' : 'date' })),
    data: [{ c0: '05/04/2024', c1: 123_456_789.5, c2: 5, c5: 'Shree Venkateshwara Wholesale Grocery and Household' }],
  };
  const sheet = await exported(document);
  // The summary label widens the first column: its longest word has 10 letters, plus 2. Figures
  // are measured with a minus sign, so the second needs 15 characters for -123,456,789.50, plus 3.
  // The last counts 30 of the name's 51 characters, plus 3, and the name wraps.
  expect(sheet.widths).toEqual([12, 18, 12, 13, 10, 33]);
  // A line takes 15 points, so 30 means two lines: in the summary line, the header and the row of
  // data.
  expect([1, 3, 5, 6].map(sheet.heightOf)).toEqual([undefined, 30, 30, 30]);
  expect(sheet.pageSetup).toMatchObject({ fitToPage: true, fitToWidth: 1, fitToHeight: 0, printTitlesRow: '5:5' });
  expect([sheet.name, sheet.pageSetup.orientation]).toEqual(['Party’s statement', 'portrait']);

  // The widths above add up to 98, within the 100 that fit upright. Here five columns of 20 and
  // one of 33 make 133.
  const wide = await exported({ ...document, columns: document.columns!.map((column) => ({ ...column, width: 20 })) });
  expect(wide.pageSetup.orientation).toBe('landscape');
});

it('writes totals also without rows, and leaves nothing behind when it cannot write', async () => {
  // A total of 0 must arrive as a number; only a total that is missing leaves its cell empty.
  const sheet = await exported({ columns, totals: { amount: 0 }, totalsLabel: 'Sum' });
  expect(sheet.rows.slice(3)).toEqual([columns.map(({ header }) => header), [], ['Sum', undefined, undefined, 0]]);

  // Text shaped like a day becomes a date only in a column whose format is `date`.
  const invoices = await exported({ columns: [{ key: 'c0', header: 'Invoice No.' }], data: [{ c0: '05/04/2024' }] });
  expect([invoices.rows[4], invoices.formatOf('A5')]).toEqual([['05/04/2024'], undefined]);

  const missing = join(folder, 'missing', 'report.xlsx');
  expect(await exportReportDocumentToExcel({ reportName: '', columns, data: [] }, missing)).toEqual({
    success: false,
    message: expect.stringMatching(/^Failed to export Excel: ENOENT/),
  });
  // An unfinished file left beside the report would appear here as a second name.
  expect(readdirSync(folder)).toEqual(['report.xlsx']);
});

it('moves in what belongs to the line above', async () => {
  const sheet = await exported({
    columns: [{ key: 'line', header: 'Particulars', format: 'text' }],
    data: [{ line: 'Bank Accounts' }, { line: `${INDENT}Bank 1` }],
  });
  expect(['A5', 'A6'].map(sheet.sideOf)).toEqual([undefined, 'left']);
});

it('reads the headers that are there, whatever kind of cell they are', async () => {
  const headers = [' Name ', { richText: [{ text: 'Sale ' }, { text: 'price' }] }, null, 2024, '  '];
  await writeWorkbook(file, [headers, ['Rice', 5]]);
  expect(await parseExcelSheetHeaders(file)).toEqual(['Name', 'Sale price', '2024']);

  // A zip archive keeps its directory at the end, so the first 500 bytes alone cannot be opened.
  writeFileSync(file, readFileSync(file).subarray(0, 500));
  await expect(parseExcelSheetHeaders(file)).rejects.toThrow();
});

it('takes from a sheet only the filled cells that an import reads, however far its formats go', async () => {
  // Two values and 253 empty places put 'last column' in column 256, the last that is read. Places
  // count from 0 and rows from 1, so `sheet[20_000]` is row 20001, the last row read, and the one
  // after it is only counted.
  const sheet: unknown[][] = [
    ['Name', 'Price'],
    [],
    ['Rice', 5, ...Array(253).fill(null), 'last column', 'too far to the right'],
  ];
  sheet[3] = [{ text: 'Tea', hyperlink: 'https://tea.test' }];
  sheet[20_000] = ['Last'];
  sheet[20_001] = ['Too far down'];
  const formats = Object.fromEntries(Array.from({ length: 2000 }, (_, row) => [`C${row + 1}`, '0.00']));
  // A5 has no value of its own and reads as 'Tea' through its merge with A4.
  await writeWorkbook(file, sheet, { formats, merges: ['A4:A5'] });
  const { rows, unreadRows } = await readFirstSheet(file);
  expect([rows.map(({ rowNumber, cells }) => [rowNumber, cells.length, cells[0]]), unreadRows]).toEqual([
    [
      [1, 2, 'Name'],
      [3, 256, 'Rice'],
      [4, 1, 'Tea'],
      [5, 1, 'Tea'],
      [20001, 1, 'Last'],
    ],
    1,
  ]);
  // The short workbook is stored uncompressed, so the 2000 formatted but empty cells of column C
  // would show in its size if they were kept.
  expect((await shortenWorkbook(file)).bytes.length).toBeLessThan(10_000);
});

/**
 * Builds the least that the readers need, for sheets too odd for a library to write. Styles and
 * shared texts are left out, and the reader takes them as empty.
 */
async function writeSheetXml(xml: string): Promise<void> {
  const target = 'worksheets/sheet1.xml';
  const archive = new yazl.ZipFile();
  const parts = {
    'xl/workbook.xml': '<workbook><sheets><sheet name="Prices" sheetId="1" r:id="rId1"/></sheets></workbook>',
    'xl/_rels/workbook.xml.rels': `<Relationships><Relationship Id="rId1" Target="${target}"/></Relationships>`,
    [`xl/${target}`]: `<worksheet>${xml}</worksheet>`,
  };
  for (const [name, xml] of Object.entries(parts)) archive.addBuffer(Buffer.from(xml), name);
  archive.end();
  writeFileSync(file, await buffer(archive.outputStream));
}

it('refuses a small file that merges more cells than fit into memory', async () => {
  const row = '<sheetData><row r="1"><c r="A1"><v>5</v></c></row></sheetData>';
  // The first range covers 16,384 cells and stays under the limit of 100,000; the second covers
  // 19,999 such rows. It ends on row 20001 because a range that ends below the last row read is
  // skipped, not counted.
  await writeSheetXml(`${row}<mergeCells><mergeCell ref="A1:XFD1"/><mergeCell ref="A3:XFD20001"/></mergeCells>`);
  await expect(readFirstSheet(file)).rejects.toThrow('unreadable: It merges too many cells into one.');
  await expect(parseExcelSheetHeaders(file)).rejects.toThrow('too many cells');
});

it('reads a few kilobytes that unfold to a long run of blanks at once', async () => {
  await writeSheetXml(`<sheetData><row r="1">${' '.repeat(2e7)}<c r="A1"><v>5</v></c></row></sheetData>`);
  // The work itself: a busy machine makes it wait.
  const start = process.cpuUsage();
  expect((await readFirstSheet(file)).rows).toEqual([{ rowNumber: 1, cells: ['5'] }]);
  // `cpuUsage` counts in microseconds, so the limit is ten seconds of computing.
  expect(process.cpuUsage(start).user / 1000).toBeLessThan(10_000);
});
