import { expect, test } from 'vitest';
import { DataSource } from './data-source';
import { insertRow, type RowValues, updateRow } from './rows';

test('only what is given is written, and only to the row that is named', () => {
  const db = new DataSource(':memory:');
  db.db.exec(
    "CREATE TABLE t (id INTEGER PRIMARY KEY, kind INTEGER, name TEXT DEFAULT 'new', note TEXT DEFAULT 'none')",
  );
  const unnamed: { name?: string } = { name: undefined };
  const missing = { id: undefined } as unknown as RowValues;

  expect(insertRow(db, 't', { kind: 1, ...unnamed, note: null })).toBe(1);
  expect(insertRow(db, 't', { kind: 2, name: "O'Hara" })).toBe(2);
  expect(updateRow(db, 't', { ...unnamed, note: '' }, { id: 1, kind: 1 })).toBe(true);
  expect(updateRow(db, 't', unnamed, { id: 1 })).toBe(false);
  for (const id of [{ id: 1, kind: 2 }, { id: null }, missing])
    expect(updateRow(db, 't', { note: 'x' }, id)).toBe(false);
  expect(() => updateRow(db, 't', { note: 'x' }, {})).toThrow();

  expect(db.values('SELECT * FROM t')).toEqual([
    [1, 1, 'new', ''],
    [2, 2, "O'Hara", 'none'],
  ]);
  db.destroy();
});
