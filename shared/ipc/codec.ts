/**
 * How values are encoded between window and core: JSON, with marked strings for what JSON would lose (undefined, dates,
 * byte arrays, NaN and the infinities). A plain string that starts with the mark is escaped with a second one.
 */
const MARK = '\0';
const ABSENT = `${MARK}absent`;
const DATE = `${MARK}date:`;
const BYTES = `${MARK}bytes:`;
const NUMBER = `${MARK}number:`;
const TEXT = `${MARK}text:`;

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
function mark(value: unknown): unknown {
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
  return Array.isArray(value) ? markList(value) : markRecord(value as Record<string, unknown>);
}

function markList(list: unknown[]): unknown[] {
  let copy: unknown[] | undefined;
  for (let index = 0; index < list.length; index++) {
    const marked = mark(list[index]);
    if (marked === list[index]) continue;
    copy ??= [...list];
    copy[index] = marked;
  }
  return copy ?? list;
}

function markRecord(record: Record<string, unknown>): Record<string, unknown> {
  let copy: Record<string, unknown> | undefined;
  for (const key of Object.keys(record)) {
    const marked = mark(record[key]);
    if (marked === record[key]) continue;
    copy ??= { ...record };
    copy[key] = marked;
  }
  return copy ?? record;
}

function unmarkText(text: string): unknown {
  if (!text.startsWith(MARK)) return text;
  if (text === ABSENT) return undefined;
  if (text.startsWith(TEXT)) return text.slice(TEXT.length);
  if (text.startsWith(DATE)) return new Date(Number(text.slice(DATE.length)));
  if (text.startsWith(BYTES)) return fromBase64(text.slice(BYTES.length));
  return Number(text.slice(NUMBER.length));
}

function unmark(value: unknown): unknown {
  if (typeof value === 'string') return unmarkText(value);
  if (typeof value !== 'object' || value === null) return value;
  const container = value as Record<string, unknown>;
  for (const key of Object.keys(container)) {
    const part = container[key];
    if (typeof part === 'string' ? part.startsWith(MARK) : typeof part === 'object') container[key] = unmark(part);
  }
  return container;
}

export const encode = (value: unknown): string => JSON.stringify(mark(value));

export function decode(text: string): unknown {
  const value = JSON.parse(text);
  return text.includes('\\u0000') ? unmark(value) : value;
}
