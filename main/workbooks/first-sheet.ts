import type { SheetRow } from '@main/repositories/imports/sheet';
import { MAX_COLUMNS } from '@shared/imports/limits';
import type { Row, Worksheet } from 'exceljs';
import { shortenWorkbook } from './short-workbook';

/** Fifteen digits are what a spreadsheet shows: 0.1 + 0.2 reads 0.3. */
const numberText = (number: number): string =>
  String(Number.isInteger(number) ? number : Number(number.toPrecision(15)));

/** A date cell has no time zone, and arrives as a moment in UTC. */
const dayText = (date: Date): string =>
  Number.isNaN(date.getTime()) ? '' : date.toISOString().split('T')[0]!.split('-').reverse().join('/');

/** A ledger may say who owes in the number's format alone: 700 is shown as "700.00 Cr". */
function withSide(value: number, numberFormat: string): string {
  const [format = '', belowZero] = numberFormat.split(';');
  const isTurned = value < 0 && belowZero !== undefined;
  const side = /\b[dc]r\b/i.exec(isTurned ? belowZero : format);
  return side ? `${numberText(isTurned ? -value : value)} ${side[0]}` : numberText(value);
}

function cellText(value: unknown, numberFormat = ''): string {
  if (typeof value === 'string') return value;
  if (typeof value === 'boolean') return value ? 'TRUE' : 'FALSE';
  if (typeof value === 'number') {
    if (numberFormat.includes('%')) return `${numberText(value * 100)}%`;
    // Such a format is how a phone number keeps its leading zero.
    const isPadded = /^0+$/.test(numberFormat) && Number.isInteger(value) && value >= 0;
    return isPadded ? String(value).padStart(numberFormat.length, '0') : withSide(value, numberFormat);
  }
  if (value instanceof Date) return dayText(value);
  if (!value) return '';
  const { richText, text, error } = value as { richText?: { text: string }[]; text?: unknown; error?: string };
  return richText ? richText.map((run) => run.text).join('') : (error ?? cellText(text, numberFormat));
}

/** `ValueType.Error` of the library, which is loaded only when a workbook is read. */
const ERROR_CELL = 10;

function readRow(row: Row, rowNumber: number): SheetRow {
  const found = Array.from({ length: Math.min(row.cellCount, MAX_COLUMNS) }, (_, at) => row.findCell(at + 1));
  const cells = found.map((cell) => cellText(cell?.value, cell?.numFmt).trim());
  while (cells.at(-1) === '') cells.pop();
  const broken = found.flatMap((cell, at) => (cell?.type === ERROR_CELL ? at + 1 : []));
  const continues = found.some((cell) => cell?.isMerged && cell.master.row !== cell.row);
  return { rowNumber, cells, ...(continues && { continues }), ...(broken.length > 0 && { broken }) };
}

async function load(bytes: Buffer): Promise<Worksheet | undefined> {
  const { default: ExcelJS } = await import('exceljs');
  const workbook = new ExcelJS.Workbook();
  await workbook.xlsx.load(bytes as never);
  return workbook.worksheets[0];
}

/** Every row of a workbook's first sheet that holds a text, as far as an import reads, and how many rows lie below. */
export async function readFirstSheet(path: string): Promise<{ rows: SheetRow[]; unreadRows: number }> {
  const { bytes, unreadRows } = await shortenWorkbook(path);
  const sheet = await load(bytes);
  const rows: SheetRow[] = [];
  sheet?.eachRow((row, rowNumber) => {
    const read = readRow(row, rowNumber);
    if (read.cells.length > 0) rows.push(read);
  });
  return { rows, unreadRows };
}

/**
 * The headers of a workbook's first sheet, left to right; empty cells between them do not count.
 * Numbers and days read as the library writes them, not as in an import.
 */
export async function parseExcelSheetHeaders(path: string): Promise<string[]> {
  const sheet = await load((await shortenWorkbook(path)).bytes);
  const headers: string[] = [];
  sheet?.getRow(1).eachCell(({ text }) => headers.push(text.trim()));
  return headers.filter((header) => header !== '');
}
