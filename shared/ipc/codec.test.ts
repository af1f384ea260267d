import { expect, test } from 'vitest';
import { decode, encode } from './codec';

test.each([
  ['null stays null', null],
  ['an absent value stays absent', undefined],
  ['a trailing and a middle absence in a list', [1, undefined, null, undefined]],
  ['an absent field beside a null one', { firm: undefined, name: null, lines: [{ rate: undefined }] }],
  ['dates, also one that is none', { due: new Date(1_700_000_000_123), bad: new Date(Number.NaN) }],
  ['numbers that JSON has no text for', [Number.NaN, Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY, -12.5]],
  ['texts that look like marks', ['\0absent', '\0date:1', '\0', '\0text:\0text:x', 'a\0b', '']],
  ['a field named like the prototype', JSON.parse('{"__proto__":{"x":"\\u0000date:5"},"constructor":1}')],
])('%s', (_name, value) => {
  expect(decode(encode(value))).toStrictEqual(value);
});

test('byte arrays cross whole, also as a part of a larger buffer', () => {
  const bytes = Uint8Array.from({ length: 100_000 }, (_, index) => index % 256);
  const answer = decode(encode({ all: bytes, part: bytes.subarray(3, 7), node: Buffer.from('é') })) as Record<
    string,
    Uint8Array
  >;
  expect(answer.all).toEqual(bytes);
  expect(answer.part).toEqual(Uint8Array.of(3, 4, 5, 6));
  expect(answer.node).toEqual(Uint8Array.of(0xc3, 0xa9));
});

test('encoding leaves the sender’s own value as it was', () => {
  const record = Object.freeze({ on: new Date(0), lines: Object.freeze([undefined]) });
  expect(decode(encode(record))).toEqual({ on: new Date(0), lines: [undefined] });
  expect(record.on).toEqual(new Date(0));
});

test('a long list that is held twice crosses once', () => {
  const listOf = (name: string) =>
    Array.from({ length: 100 }, (_, id) => ({ id, name: `${name} ${id}`, due: undefined }));
  const [rows, others] = [listOf('row'), listOf('other')];
  const value = { others, data: { transactions: rows }, rows, again: others };
  expect(encode(value).match(/"row \d+"/g)).toHaveLength(rows.length);
  expect(decode(encode(value))).toStrictEqual(value);
});

test('what a long list holds in every row, or in two fields, crosses once; each row keeps a record of its own', () => {
  const tax = { rate: 18 };
  const rows = Array.from({ length: 100 }, (_, id) => {
    const total = `${id} rupees`;
    return { firm: 'Big Traders', total, id, totalAmount: total, paid: id > 50 ? total : '', due: undefined, tax };
  });
  const text = encode(rows);
  expect(text.match(/Big Traders/g)).toHaveLength(1);
  expect(text.match(/"7 rupees"/g)).toHaveLength(1);
  const decoded = decode(text) as typeof rows;
  expect(decoded).toStrictEqual(rows);
  expect(decoded[0]!.tax).not.toBe(decoded[1]!.tax);
});

test('a long list of like records names its fields once, and one odd entry loses nothing', () => {
  const lines = Array.from({ length: 100 }, (_, id) => ({ id }));
  const rows = Array.from({ length: 100 }, (_, id) => ({ id, due: new Date(id), note: '\0table', lines }));
  expect(encode(rows).match(/"due"/g)).toHaveLength(1);
  const named = rows.map(() => JSON.parse('{"__proto__":{"x":1}}'));
  const odd = [null, new Date(5), { id: 1 }, { ...rows[0], more: 1 }].map((entry) => [...rows, entry]);
  for (const value of [rows, named, ...odd, ['\0table', ['a'], [1]]]) {
    expect(decode(encode(value))).toStrictEqual(value);
  }
});
