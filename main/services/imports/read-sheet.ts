import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { extname } from 'node:path';
import {
  type ImportSheet,
  PartyImportFileProblem,
  type SheetRow,
  safeErrorDetail,
} from '@main/repositories/imports/sheet';
import { MAX_COLUMNS, MAX_ROW } from '@shared/imports/limits';
import type { Row } from 'exceljs';

/** Fifteen digits are what a spreadsheet shows: 0.1 + 0.2 reads 0.3. */
const numberText = (number: number): string =>
  String(Number.isInteger(number) ? number : Number(number.toPrecision(15)));

/** A date cell has no time zone, and arrives as a moment in UTC. */
const dayText = (date: Date): string =>
  Number.isNaN(date.getTime()) ? '' : date.toISOString().split('T')[0]!.split('-').reverse().join('/');

export function cellText(value: unknown, numberFormat = ''): string {
  if (typeof value === 'string') return value;
  if (typeof value === 'boolean') return value ? 'TRUE' : 'FALSE';
  if (typeof value === 'number') {
    // Such a format is how a phone number keeps its leading zero.
    const isPadded = /^0+$/.test(numberFormat) && Number.isInteger(value) && value >= 0;
    return isPadded ? String(value).padStart(numberFormat.length, '0') : numberText(value);
  }
  if (value instanceof Date) return dayText(value);
  if (!value) return '';
  const { richText, result, text } = value as { richText?: { text: string }[]; result?: unknown; text?: unknown };
  return richText ? richText.map((run) => run.text).join('') : cellText(result ?? text, numberFormat);
}

function cellsOf(row: Row): string[] {
  const cells = Array.from({ length: Math.min(row.cellCount, MAX_COLUMNS) }, (_, at) => {
    const cell = row.findCell(at + 1);
    // The value of a formula cell leaves out a result of 0 or false.
    return cellText(cell?.result ?? cell?.value, cell?.numFmt).trim();
  });
  while (cells.at(-1) === '') cells.pop();
  return cells;
}

/** Every row of the first sheet that holds a text. */
async function parseRows(bytes: Buffer): Promise<SheetRow[]> {
  // A workbook is a ZIP archive. The reader's own words for anything else are meant for programmers.
  if (bytes.toString('latin1', 0, 2) !== 'PK') throw new Error('It is another kind of file, or it has a password.');
  const { default: ExcelJS } = await import('exceljs');
  const workbook = new ExcelJS.Workbook();
  // A drop-down list on a whole column would be spread over a million cells.
  await workbook.xlsx.load(bytes as never, { ignoreNodes: ['dataValidations'] });
  const rows: SheetRow[] = [];
  workbook.worksheets[0]?.eachRow((row, rowNumber) => {
    const cells = cellsOf(row);
    if (cells.length > 0) rows.push({ rowNumber, cells });
  });
  return rows;
}

/** Each corrected cell asks for the sheet again; it is parsed anew only when the file has changed. */
let lastParsed: { digest: string; rows: SheetRow[] } | undefined;

async function readRows(path: string): Promise<SheetRow[]> {
  try {
    const bytes = await readFile(path);
    const digest = createHash('sha256').update(bytes).digest('hex');
    if (lastParsed?.digest !== digest) lastParsed = { digest, rows: await parseRows(bytes) };
    return lastParsed.rows;
  } catch (error) {
    throw new PartyImportFileProblem('unreadable', safeErrorDetail(error, path));
  }
}

/** The first sheet of a workbook as texts, of items as well as of parties. Its first row with a text holds the headers. */
export async function readPartySheet(path: string): Promise<ImportSheet> {
  if (extname(path).toLowerCase() !== '.xlsx') throw new PartyImportFileProblem('xlsxOnly');
  const all = await readRows(path);
  const [header, ...rows] = all.filter(({ rowNumber }) => rowNumber <= MAX_ROW);
  if (!header) throw new PartyImportFileProblem('empty');
  return { path, headers: header.cells, rows, unreadRows: all.length - rows.length - 1 };
}
