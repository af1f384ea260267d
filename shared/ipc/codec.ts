/**
 * How values are encoded between window and core: JSON, with marked strings for what JSON would lose (undefined, dates,
 * byte arrays, NaN and the infinities). A plain string that starts with the mark is escaped with a second one.
 * A long list that a value holds twice, as a report holds its rows, crosses once.
 * A long list of like records crosses as a table, which names their fields once, and by column: what is the same in all
 * rows, or stands in two fields, crosses once. For a long report that is a sixth of the text.
 */
const MARK = '\0';
const ABSENT = `${MARK}absent`;
const DATE = `${MARK}date:`;
const BYTES = `${MARK}bytes:`;
const NUMBER = `${MARK}number:`;
const TEXT = `${MARK}text:`;
const SAME_LIST = `${MARK}list:`;
const TABLE = `${MARK}table`;

const LONG_LIST = 100;

/** The long lists met so far. Both sides meet them in the same order, so a list is known by its place here. */
type LongLists = unknown[][];

/** A single cell is that of all rows; a number names an earlier column that holds the same. */
type Column = [cell: unknown] | unknown[] | number;
type Table = [mark: typeof TABLE, length: number, fields: string[], columns: Column[]];

const CHUNK = 0x8000;

function toBase64(bytes: Uint8Array): string {
  const parts: string[] = [];
  for (let at = 0; at < bytes.length; at += CHUNK) {
    parts.push(String.fromCharCode(...bytes.subarray(at, at + CHUNK)));
  }
  return btoa(parts.join(''));
}

const fromBase64 = (text: string): Uint8Array => Uint8Array.from(atob(text), (character) => character.charCodeAt(0));

/** The value in a form that JSON keeps; a list or record without anything special in it is answered as it is. */
function mark(value: unknown, met: LongLists): unknown {
  switch (typeof value) {
    case 'string':
      return value.startsWith(MARK) ? TEXT + value : value;
    case 'number':
      return Number.isFinite(value) ? value : NUMBER + value;
    case 'undefined':
    case 'function':
    case 'symbol':
      return ABSENT;
    case 'object':
      break;
    default:
      return value;
  }
  if (value === null) return null;
  if (value instanceof Date) return DATE + value.getTime();
  if (value instanceof ArrayBuffer) return BYTES + toBase64(new Uint8Array(value));
  if (ArrayBuffer.isView(value))
    return BYTES + toBase64(new Uint8Array(value.buffer, value.byteOffset, value.byteLength));
  return Array.isArray(value) ? markList(value, met) : markRecord(value as Record<string, unknown>, met);
}

function markList(list: unknown[], met: LongLists): unknown {
  if (list.length >= LONG_LIST) {
    if (met.includes(list)) return SAME_LIST + met.indexOf(list);
    met.push(list);
    const fields = sharedFields(list);
    if (fields) return markTable(list as Record<string, unknown>[], fields, met);
  }
  return markCells(list, met);
}

function markCells(list: unknown[], met: LongLists): unknown[] {
  let copy: unknown[] | undefined;
  for (let index = 0; index < list.length; index++) {
    const marked = mark(list[index], met);
    if (marked === list[index]) continue;
    copy ??= [...list];
    copy[index] = marked;
  }
  return copy ?? list;
}

/** The fields of a list's entries, if all are plain records with the same fields in the same order. */
function sharedFields(list: unknown[]): string[] | undefined {
  const fieldsOf = (entry: unknown) =>
    entry && Object.getPrototypeOf(entry) === Object.prototype ? Object.keys(entry) : [];
  const first = fieldsOf(list[0]);
  if (first.length === 0) return undefined;
  for (const entry of list) {
    const fields = fieldsOf(entry);
    if (fields.length !== first.length || fields.some((field, place) => field !== first[place])) return undefined;
  }
  return first;
}

function markTable(rows: Record<string, unknown>[], fields: string[], met: LongLists): Table {
  // Letting long lists grow takes several times as long as filling them.
  const columns = fields.map(() => new Array<unknown>(rows.length));
  for (const [at, row] of rows.entries()) {
    let column = 0;
    for (const field in row) columns[column++]![at] = row[field];
  }
  const sent = columns.map((cells, place): Column => {
    if (cells.every((cell) => isSame(cell, cells[0]))) return [mark(cells[0], met)];
    const twin = columns.slice(0, place).findIndex((other) => other.every((cell, at) => isSame(cell, cells[at])));
    return twin < 0 ? markCells(cells, met) : twin;
  });
  return [TABLE, rows.length, fields, sent];
}

/** Lists and records are never taken for the same: each row must keep its own. */
const isSame = (one: unknown, other: unknown): boolean => one === other && (typeof one !== 'object' || one === null);

function markRecord(record: Record<string, unknown>, met: LongLists): Record<string, unknown> {
  let copy: Record<string, unknown> | undefined;
  for (const key of Object.keys(record)) {
    const marked = mark(record[key], met);
    if (marked === record[key]) continue;
    copy ??= { ...record };
    copy[key] = marked;
  }
  return copy ?? record;
}

function unmarkText(text: string, met: LongLists): unknown {
  if (!text.startsWith(MARK)) return text;
  if (text === ABSENT) return undefined;
  if (text.startsWith(TEXT)) return text.slice(TEXT.length);
  if (text.startsWith(DATE)) return new Date(Number(text.slice(DATE.length)));
  if (text.startsWith(BYTES)) return fromBase64(text.slice(BYTES.length));
  if (text.startsWith(SAME_LIST)) return met[Number(text.slice(SAME_LIST.length))];
  return Number(text.slice(NUMBER.length));
}

function unmarkTable([, length, fields, sent]: Table, met: LongLists): unknown[] {
  const rows: unknown[] = [];
  met.push(rows);
  const columns: unknown[][] = [];
  for (const column of sent) columns.push(typeof column === 'number' ? columns[column]! : unmarkCells(column, met));
  // Copies of one record share their layout, and own a field even if it is named like the prototype.
  const blank = Object.fromEntries(fields.map((field, place) => [field, columns[place]![0]]));
  const varied = fields
    .map((field, place) => [field, columns[place]!] as const)
    .filter(([, cells]) => cells.length > 1);
  for (let at = 0; at < length; at++) {
    const row = { ...blank };
    for (const [field, cells] of varied) row[field] = cells[at];
    rows.push(row);
  }
  return rows;
}

/** Most values are as they were; they are left alone, since going through a long list is most of the work. */
const isMarked = (value: unknown): boolean =>
  typeof value === 'string' ? value.startsWith(MARK) : typeof value === 'object';

function unmarkCells(cells: unknown[], met: LongLists): unknown[] {
  for (let at = 0; at < cells.length; at++) if (isMarked(cells[at])) cells[at] = unmark(cells[at], met);
  return cells;
}

function unmark(value: unknown, met: LongLists): unknown {
  if (typeof value === 'string') return unmarkText(value, met);
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) {
    if (value[0] === TABLE) return unmarkTable(value as Table, met);
    if (value.length >= LONG_LIST) met.push(value);
    return unmarkCells(value, met);
  }
  const record = value as Record<string, unknown>;
  for (const key of Object.keys(record)) if (isMarked(record[key])) record[key] = unmark(record[key], met);
  return record;
}

export const encode = (value: unknown): string => JSON.stringify(mark(value, []));

export function decode(text: string): unknown {
  const value = JSON.parse(text);
  return text.includes('\\u0000') ? unmark(value, []) : value;
}
