/*
 * Checks that `scan` hands on the same rows as `values` for two queries, and that an error raised
 * by the visitor reaches the caller and leaves the connection usable.
 */
import { expect, test } from 'vitest';
import { DataSource } from './data-source';

test('a scan hands on the rows as they are, in the order that was asked for', () => {
  const db = new DataSource(':memory:');
  db.db.exec("CREATE TABLE t (a, b); INSERT INTO t VALUES (1, 'x'), (3.5, NULL), (2, '7')");
  // The first query repeats a column, so its values can be told apart only by place.
  for (const sql of [
    'SELECT a, b, a FROM t WHERE a > @least ORDER BY b DESC',
    'SELECT a, b FROM t UNION ALL SELECT -a, @least FROM t ORDER BY 1',
  ]) {
    const rows: unknown[] = [];
    db.scan(sql, { least: 0 }, (row) => rows.push(row));
    expect(rows).toEqual(db.values(sql, { least: 0 }));
  }
  const fail = () => {
    throw new Error('No further');
  };
  expect(() => db.scan('SELECT a FROM t', {}, fail)).toThrow('No further');
  expect(db.get('SELECT count(*) AS count FROM t')).toEqual({ count: 3 });
  db.destroy();
});
