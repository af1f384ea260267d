/*
 * Runs the number prefix repository against a fresh company database in each test. Prefixes are
 * made through the repository itself, while documents are inserted by plain SQL only where a
 * prefix has to count as used. Expected ids such as 2 and 4 follow from the order in which a test
 * creates its prefixes. The last test also checks how a prefix and a number are joined to one
 * text.
 */
import { type DataSource, setDataSource } from '@main/db/data-source';
import { newCompany } from '@main/testing/companies';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { PrefixRepository } from './prefixes';

const SALE = 1;
const ESTIMATE = 27;
const { createPrefix, updatePrefix, deletePrefix, getDefaultPrefixId, getPrefixSettings } = PrefixRepository;

let db: DataSource;
beforeEach(() => {
  db = newCompany();
  setDataSource(db);
  for (const name of ['One', 'Two']) db.run('INSERT INTO kb_firms (firm_name) VALUES (?)', name);
});
afterEach(() => {
  db.destroy();
  setDataSource(undefined);
});

/** A document that carries the prefix. */
function use(prefixId: number): void {
  db.run('INSERT INTO kb_transactions (txn_type, txn_name_id, txn_prefix_id) VALUES (1, 1, ?)', prefixId);
}

// The last column is the refusal, and undefined means that the prefix is created. INV- of firm 1
// blocks only the same text of the same firm and type: ' INV-' collides once it is trimmed, while
// 'inv-' differs by case and passes.
it.each<[number, number, string, string | undefined]>([
  [1, SALE, ' A- ', undefined],
  [1, ESTIMATE, 'INV-', undefined],
  [2, SALE, 'INV-', undefined],
  [1, SALE, 'inv-', undefined],
  [1, SALE, ' INV-', 'Prefix already exists'],
  [1, SALE, '  ', 'Enter a prefix.'],
  [1, SALE, 'A'.repeat(16), 'A prefix can have at most 15 characters.'],
  [1, 2, 'P-', 'This transaction type has no number prefixes.'],
])('beside INV- of sales: firm %i, type %i, "%s"', (firmId, type, value, refusal) => {
  createPrefix(db, 1, SALE, 'INV-', true);
  const create = () => createPrefix(db, firmId, type, value, false);
  if (refusal) expect(create).toThrow(refusal);
  else expect(create()).toMatchObject({ prefixId: 2, prefixValue: value.trim(), prefixIsDefault: 0 });
});

it('keeps one default for each firm and type', () => {
  // A gets id 1 and is the default until B, id 2, takes the flag from it.
  const [first, second] = ['A', 'B'].map((value) => createPrefix(db, 1, SALE, value, true).prefixId);
  createPrefix(db, 1, SALE, 'C', false);
  createPrefix(db, 2, SALE, 'D', true);
  expect(getDefaultPrefixId(db, 1, SALE)).toBe(second);
  // An undefined value leaves the text alone and only moves the default from B back to A.
  updatePrefix(db, first!, undefined, true);
  expect(getDefaultPrefixId(db, 1, SALE)).toBe(first);
  // Taking the flag from A does not hand it back to B, so the type is left without a default. D,
  // id 4, belongs to firm 2 and keeps its own.
  updatePrefix(db, first!, 'A', false);
  expect(getDefaultPrefixId(db, 1, SALE)).toBeNull();
  expect(getDefaultPrefixId(db, 2, SALE)).toBe(4);
  expect(PrefixRepository.getPrefixes(db, 1, SALE, true)).toEqual([]);
  expect(PrefixRepository.getPrefixes(db).map(({ prefixValue }) => prefixValue)).toEqual(['A', 'B', 'C']);
});

it('leaves the text of a prefix to the documents that carry it', () => {
  const { prefixId } = createPrefix(db, 1, SALE, 'INV-', true);
  createPrefix(db, 1, SALE, 'S-', true);
  // No document uses the prefix yet, so this call gets as far as the check for duplicates.
  expect(() => updatePrefix(db, prefixId, 'S-', false)).toThrow('Prefix already exists');
  use(prefixId);
  expect(() => updatePrefix(db, prefixId, 'NEW-', true)).toThrow('used by existing transactions');
  expect(() => deletePrefix(db, prefixId)).toThrow('currently used');
  // Trimmed, the text equals the stored one, so it counts as unchanged and is accepted although a
  // document uses the prefix.
  expect(updatePrefix(db, prefixId, ' INV- ', true)).toMatchObject({ prefixValue: 'INV-', prefixIsDefault: 1 });
  expect(updatePrefix(db, 99, 'X', true)).toBeNull();
  // S- has id 2 and no document, so it can go, which leaves INV- as the only prefix in the
  // settings below.
  deletePrefix(db, 2);

  const [sale, creditNote, ...others] = getPrefixSettings(db, 1);
  const shown = { id: prefixId, value: 'INV-', isDefault: true, used: true };
  expect(sale).toEqual({ txnType: 1, label: 'Sale', defaultId: prefixId, prefixes: [shown] });
  expect(creditNote).toEqual({ txnType: 21, label: 'Credit Note', defaultId: null, prefixes: [] });
  expect(others.map(({ txnType }) => txnType)).toEqual([24, 28, 27, 30, 3]);
});

it.each<[number | string | null | undefined, number, number | null | string]>([
  [null, SALE, null],
  ['', SALE, null],
  ['0', SALE, null],
  [1, SALE, 1],
  ['1', SALE, 1],
  [1, ESTIMATE, 'The selected number prefix belongs to another transaction type.'],
  ['abc', SALE, 'The selected number prefix is not valid.'],
  [2.5, SALE, 'The selected number prefix is not valid.'],
  [9, SALE, 'The selected number prefix no longer exists. Choose another one.'],
])('a document sent with prefix %j and type %i is stored with %j', (sent, type, expected) => {
  // The prefix gets id 1, which the cases send as a number and as text, and 9 is an id that does
  // not exist.
  createPrefix(db, 2, SALE, 'INV-', true);
  const resolve = () => PrefixRepository.resolveForSave(db, sent, type);
  if (typeof expected === 'string') expect(resolve).toThrow(expected);
  else expect(resolve()).toBe(expected);
});

it('puts prefixes in front of numbers', () => {
  const { prefixId, prefixValue } = createPrefix(db, 1, SALE, 'INV-', true);
  const format = (number?: number | string, type = SALE) =>
    PrefixRepository.formatInvoiceNumberWithPrefix(db, 1, type, number);
  // 0, an empty text and undefined all count as no number and become 1. 'INV-42' carries the
  // prefix already and does not get it twice.
  expect([42, 'INV-42', 0, '', undefined].map((number) => format(number))).toEqual(
    ['INV-42', 'INV-42', 'INV-1', 'INV-1', 'INV-1'].map((formattedInvoiceNumber) => ({
      formattedInvoiceNumber,
      prefixId,
      prefixValue,
    })),
  );
  expect(format(42, ESTIMATE)).toEqual({ formattedInvoiceNumber: '42' });
  // The repeated id gives one entry, 0 and null are dropped, and the unknown id 9 has no entry.
  expect(PrefixRepository.valuesById(db, [prefixId, prefixId, 0, null, 9])).toEqual(new Map([[prefixId, 'INV-']]));
  expect([fullRefNumber('INV-', 42), fullRefNumber('INV-', ' '), fullRefNumber(null, ' 7 ')]).toEqual([
    'INV-42',
    '',
    '7',
  ]);
});
