import { Readable } from 'node:stream';
import { buffer, text } from 'node:stream/consumers';
import { PartyImportFileProblem } from '@main/repositories/imports/sheet';
import { MAX_COLUMNS, MAX_ROW } from '@shared/imports/limits';
import { type Entry, openPromise, type ZipFile } from 'yauzl';
import * as yazl from 'yazl';

/* A price list with borders down to the last row has ten million cells. Only those that are read may come into memory. */

/**
 * Hands on the elements of these names, one after another, while the text arrives. What was searched once is not
 * searched again: a small archive can hold millions of blanks.
 */
async function* elementsOf(xml: AsyncIterable<string>, names: string): AsyncGenerator<string> {
  const opening = new RegExp(`<(${names})(?=[\\s/>])`);
  const longestOpening = Math.max(...names.split('|').map((name) => name.length)) + 1;
  let unread = '';
  /** The element that has begun, as far as it was read. */
  let parts: string[] = [];
  let name = '';
  /** What the rest of the element, or of its first tag, ends with; nothing between elements. */
  let ending = '';
  for await (const more of xml) {
    unread += more;
    while (true) {
      if (!ending) {
        const start = opening.exec(unread);
        unread = unread.slice(start?.index ?? -longestOpening);
        if (!start) break;
        name = start[1]!;
        ending = '>';
      }
      const at = unread.indexOf(ending);
      const isOpeningTag = ending === '>' && unread[at - 1] !== '/';
      const read = at < 0 ? Math.max(unread.length - ending.length, 0) : at + ending.length;
      parts.push(unread.slice(0, read));
      unread = unread.slice(read);
      if (at < 0) break;
      ending = isOpeningTag ? `</${name}>` : '';
      if (ending) continue;
      yield parts.join('');
      parts = [];
    }
  }
}

const attribute = (tag: string, name: string): string => new RegExp(`\\s${name}=["']([^"']*)`).exec(tag)?.[1] ?? '';
const rowOf = (address: string): number => Number(/\d+$/.exec(address)?.[0]);
const columnOf = (address: string): number =>
  [...address.replace(/\d+$/, '')].reduce((column, letter) => column * 26 + letter.charCodeAt(0) - 64, 0);

/** Each merged cell takes up memory, filled or not, and a price list has few of them. */
const MOST_MERGED_CELLS = 100_000;
const TOO_MUCH_MERGED = 'It merges too many cells into one. Separate them in Excel, save it and select it again.';

function mergedCells(ref: string): number {
  const [first = '', last = first] = ref.split(':');
  return (rowOf(last) - rowOf(first) + 1) * (columnOf(last) - columnOf(first) + 1);
}

const CELL = /<c\b[^>]*?(?:\/>|>.*?<\/c>)/gs;
const FORMULA = /<f\b[^>]*?(?:\/>|>([^<]*)<\/f>)/;
const VALUE = /<[vt](?:\s[^>]*)?>([^<]+)/;
const IS_FILLED = new RegExp(`${VALUE.source}|<f[\\s/>]`);

/**
 * The cell with the result of its formula in place of it. A formula that nobody has worked out yet becomes an error,
 * which no text and no number can be taken for: programs that write workbooks leave out such a result, or write 0.
 */
function settledCell(cell: string, isCalculated: boolean): string {
  const formula = FORMULA.exec(cell);
  if (!formula) return cell;
  const result = VALUE.exec(cell)?.[1];
  if (result && (isCalculated || result !== '0')) return cell.replace(formula[0], '');
  if (attribute(cell, 't') === 'str') return '';
  return `<c r="${attribute(cell, 'r')}" t="e"><v>=${formula[1] ?? ''}</v></c>`;
}

interface ShortSheet {
  xml: string;
  unreadRows: number;
  /** How many of the workbook's shared texts it needs: they are numbered as they appear. */
  texts: number;
}

/** The rows that an import reads, with their filled cells alone. Of those below, only the number is taken. */
async function shortenSheet(xml: AsyncIterable<string>, isCalculated: boolean): Promise<ShortSheet> {
  const rows: string[] = [];
  const merges: string[] = [];
  let merged = 0;
  let unreadRows = 0;
  let texts = 0;
  const shorten = (cell: string): string => {
    if (!IS_FILLED.test(cell) || columnOf(attribute(cell, 'r')) > MAX_COLUMNS) return '';
    if (attribute(cell, 't') === 's') texts = Math.max(texts, Number(/<v>(\d+)</.exec(cell)?.[1]) + 1);
    return settledCell(cell, isCalculated);
  };
  for await (const element of elementsOf(xml, 'row|mergeCell')) {
    if (element.startsWith('<mergeCell')) {
      const ref = attribute(element, 'ref');
      if (rowOf(ref) > MAX_ROW) continue;
      merged += mergedCells(ref);
      if (merged > MOST_MERGED_CELLS) throw new PartyImportFileProblem('unreadable', TOO_MUCH_MERGED);
      merges.push(element);
    } else if (Number(attribute(element, 'r')) > MAX_ROW) {
      if (VALUE.test(element)) unreadRows += 1;
    } else if (IS_FILLED.test(element)) {
      rows.push(element.replace(CELL, shorten));
    }
  }
  const blocks = merges.length > 0 ? `<mergeCells>${merges.join('')}</mergeCells>` : '';
  return { xml: `<worksheet><sheetData>${rows.join('')}</sheetData>${blocks}</worksheet>`, unreadRows, texts };
}

async function firstTexts(xml: AsyncIterable<string>, count: number): Promise<string> {
  const texts: string[] = [];
  for await (const element of elementsOf(xml, 'si')) {
    if (texts.length >= count) break;
    texts.push(element);
  }
  return `<sst>${texts.join('')}</sst>`;
}

/** The name of the first sheet in the archive. Its file may have any number. */
function nameFirstSheet(workbook: string, relations: string): string | undefined {
  const tags = [...relations.matchAll(/<Relationship\s[^>]*>/g)].map(([tag]) => tag);
  const targets = new Map(tags.map((tag) => [attribute(tag, 'Id'), attribute(tag, 'Target')]));
  return [...workbook.matchAll(/<sheet\s[^>]*>/g)]
    .map(([tag]) => `xl/${(targets.get(attribute(tag, 'r:id')) ?? '').replace(/^\/xl\//, '')}`)
    .find((name) => name.startsWith('xl/worksheets/'));
}

const WORKBOOK = 'xl/workbook.xml';
const RELATIONS = 'xl/_rels/workbook.xml.rels';
const STYLES = 'xl/styles.xml';
const TEXTS = 'xl/sharedStrings.xml';

interface ShortWorkbook {
  bytes: Buffer;
  /** Rows with a value that lie below what an import reads. */
  unreadRows: number;
}

async function shorten(archive: ZipFile): Promise<ShortWorkbook> {
  const entries = new Map<string, Entry>();
  for await (const entry of archive.eachEntry()) entries.set(String(entry.fileName).replace(/^\//, ''), entry);
  const open = async (name: string): Promise<AsyncIterable<string>> => {
    const entry = entries.get(name);
    return entry ? (await archive.openReadStreamPromise(entry)).setEncoding('utf8') : Readable.from([]);
  };
  const short = new yazl.ZipFile();
  const add = (name: string, xml: string) => short.addBuffer(Buffer.from(xml), name, { compress: false });

  const [workbook, relations] = [await text(await open(WORKBOOK)), await text(await open(RELATIONS))];
  add(WORKBOOK, workbook);
  add(RELATIONS, relations);
  add(STYLES, await text(await open(STYLES)));
  const name = nameFirstSheet(workbook, relations);
  const isCalculated = !/<calcPr\s[^>]*fullCalcOnLoad="(?:1|true)"/.test(workbook);
  const sheet = await shortenSheet(name ? await open(name) : Readable.from([]), isCalculated);
  if (name) add(name, sheet.xml);
  add(TEXTS, await firstTexts(await open(TEXTS), sheet.texts));
  short.end();
  return { bytes: await buffer(short.outputStream), unreadRows: sheet.unreadRows };
}

/** A workbook that holds no more than an import reads of the one in this file. */
export async function shortenWorkbook(path: string): Promise<ShortWorkbook> {
  const archive = await openPromise(path, { autoClose: false, decodeStrings: false });
  try {
    return await shorten(archive);
  } finally {
    archive.close();
  }
}
