import type { ImportField } from '@shared/imports/fields';
import type { ImportMapping } from '@shared/ipc/operations/imports';
import type { ImportSheet, SheetRow } from './sheet';

/** Above the headings a shop has its name, a title and a date. */
const ROWS_ABOVE = 30;
/** Headings take no more. */
const MOST_ROWS = 3;

const LITTLE_WORDS = ['of', 'or', 'per', 'the'];
/** As they stand over narrow columns. */
const SHORT_WORDS: Readonly<Record<string, string>> = {
  bal: 'balance',
  cat: 'category',
  cr: 'credit',
  desc: 'description',
  disc: 'discount',
  dr: 'debit',
  min: 'minimum',
  mob: 'mobile',
  no: 'number',
  op: 'opening',
  p: 'purchase',
  pur: 'purchase',
  qty: 'quantity',
  s: 'sale',
};

/** Headings are the same when they have the same words: "Sale price", "PRICE (Sale)", "Price of sale". */
const headingKey = (text: string): string =>
  (text.toLowerCase().match(/[\p{L}\p{M}\p{N}]+|%/gu) ?? [])
    .filter((word) => !LITTLE_WORDS.includes(word))
    .map((word) => SHORT_WORDS[word] ?? word)
    .sort()
    .join(' ');

/** Without a currency or a unit: "Price (Rs.)". */
const bareKey = (text: string): string => headingKey(text.replace(/\(.*?\)/g, ' '));

/** Each field is matched by itself, so two may get one column. */
export function autoMapColumns(fields: readonly ImportField[], headers: readonly string[]): ImportMapping {
  const [keys, bareKeys] = [headers.map(headingKey), headers.map(bareKey)];
  const columnOf = (key: string) => keys.indexOf(key) + 1 || bareKeys.indexOf(key) + 1;
  const mapping: ImportMapping = {};
  for (const { field, header, accepts = [] } of fields) {
    const column = [header, ...accepts].map((text) => columnOf(headingKey(text))).find((found) => found > 0);
    if (column) mapping[field] = column;
  }
  return mapping;
}

interface Headings {
  headerRow: number;
  headers: string[];
  /** How many rows lie above the first one below them. */
  end: number;
}

const differentTexts = (texts: readonly (string | undefined)[]): string[] =>
  [...new Set(texts.filter(Boolean))] as string[];

/** Whether the texts of a row divide cells that span several columns: "Debit" and "Credit" under "Balance". */
const dividesWide = ({ cells: above }: SheetRow, { cells }: SheetRow): boolean =>
  differentTexts(cells).length > 1 &&
  cells.every((text, at) => !text || (above[at] && [above[at - 1], above[at + 1]].includes(above[at])));

/** The headings that begin in this row. "Price" may stand over "Sale" and "Purchase", beside cells of both heights. */
function headingsFrom(rows: readonly SheetRow[], start: number): Headings {
  let end = start + 1;
  const goesOn = (row?: SheetRow) => row && (row.continues || dividesWide(rows[end - 1]!, row));
  while (goesOn(rows[end]) && end < start + MOST_ROWS) end++;
  const heading = rows.slice(start, end).map(({ cells }) => cells);
  const width = Math.max(...heading.map((cells) => cells.length));
  const headers = Array.from({ length: width }, (_, at) => differentTexts(heading.map((cells) => cells[at])).join(' '));
  return { headerRow: rows[start]!.rowNumber, headers, end };
}

/** The chosen headings, or else the row that names the most fields; of several the one with the most words. */
export function findHeadings(fields: readonly ImportField[], { rows, headerRow }: ImportSheet): Headings | undefined {
  const chosen = rows.findIndex(({ rowNumber }) => rowNumber === headerRow);
  if (chosen >= 0) return headingsFrom(rows, chosen);
  let best: { headings: Headings; known: number; words: number } | undefined;
  for (let start = 0; start < Math.min(rows.length, ROWS_ABOVE); start++) {
    const headings = headingsFrom(rows, start);
    const known = Object.keys(autoMapColumns(fields, headings.headers)).length;
    const words = differentTexts(headings.headers).filter((text) => !/\d/.test(text)).length;
    if (!best || known > best.known || (known === best.known && words > best.words)) best = { headings, known, words };
  }
  return best?.headings;
}

/** The rows among which the user may choose the headings, each with its texts. */
export const headingChoices = ({ rows }: ImportSheet): { rowNumber: number; text: string }[] =>
  rows.slice(0, ROWS_ABOVE).map(({ rowNumber, cells }) => ({
    rowNumber,
    text: differentTexts(cells).join(' · ').slice(0, 100),
  }));
