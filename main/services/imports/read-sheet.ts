import { extname } from 'node:path';
import { isZipHeader, sha256File } from '@main/company-file/safe-copy';
import {
  type ImportSheet,
  PartyImportFileProblem,
  type SheetRow,
  safeErrorDetail,
} from '@main/repositories/imports/sheet';
import { loadFirstSheet } from '@main/workbooks/first-sheet';
import { MAX_COLUMNS } from '@shared/imports/limits';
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

type Texts = Pick<ImportSheet, 'rows' | 'unreadRows'>;

/** Every row of the first sheet that holds a text. */
async function parseRows(path: string): Promise<Texts> {
  // A workbook is a ZIP archive. The reader's own words for anything else are meant for programmers.
  if (!isZipHeader(path)) throw new Error('It is another kind of file, or it has a password.');
  const { sheet, unreadRows } = await loadFirstSheet(path);
  const rows: SheetRow[] = [];
  sheet?.eachRow((row, rowNumber) => {
    const cells = cellsOf(row);
    if (cells.length > 0) rows.push({ rowNumber, cells });
  });
  return { rows, unreadRows };
}

/** Each corrected cell asks for the sheet again; it is parsed anew only when the file has changed. */
let lastParsed: (Texts & { digest: string }) | undefined;

async function readTexts(path: string): Promise<Texts> {
  try {
    const digest = await sha256File(path);
    if (lastParsed?.digest !== digest) lastParsed = { digest, ...(await parseRows(path)) };
    return lastParsed;
  } catch (error) {
    throw new PartyImportFileProblem('unreadable', safeErrorDetail(error, path));
  }
}

/** The first sheet of a workbook as texts, of items as well as of parties. Its first row with a text holds the headers. */
export async function readPartySheet(path: string): Promise<ImportSheet> {
  if (extname(path).toLowerCase() !== '.xlsx') throw new PartyImportFileProblem('xlsxOnly');
  const { rows: all, unreadRows } = await readTexts(path);
  const [header, ...rows] = all;
  if (!header) throw new PartyImportFileProblem('empty');
  return { path, headers: header.cells, rows, unreadRows };
}
