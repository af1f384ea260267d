import type { DataSource } from './data-source';

/**
 * Values by column. Null empties a column; one that is left out gets its default in a new row, and stays as it is in a
 * stored one. Names become SQL text, so they are always written out in our own code: a record that was sent is read
 * field by field, and never spread into a row.
 */
export type RowValues = Readonly<Record<string, string | number | Buffer | null>>;

/** An optional field that is undefined counts as left out. */
const writtenColumns = (row: RowValues): string[] => Object.keys(row).filter((column) => row[column] !== undefined);

const equations = (columns: readonly string[]): string[] => columns.map((column) => `${column} = ?`);

/** Adds a row and answers its id. */
export function insertRow(db: DataSource, table: string, row: RowValues): number {
  const columns = writtenColumns(row);
  const sql = `INSERT INTO ${table} (${columns}) VALUES (${columns.map(() => '?')})`;
  const values = columns.map((column) => row[column]);
  return Number(db.run(sql, values).lastInsertRowid);
}

/** Changes the row that `id` names by one or more of its columns. Answers whether anything was written. */
export function updateRow(db: DataSource, table: string, row: RowValues, id: RowValues): boolean {
  const columns = writtenColumns(row);
  if (columns.length === 0) return false;
  const sql = `UPDATE ${table} SET ${equations(columns)} WHERE ${equations(Object.keys(id)).join(' AND ')}`;
  const values = columns.map((column) => row[column]);
  return db.run(sql, values, Object.values(id)).changes > 0;
}
