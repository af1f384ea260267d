import type { DataSource } from './data-source';

/** The names of a table's columns; none when the file has no such table. */
export const columnsOf = (ds: DataSource, table: string): string[] =>
  ds.all<{ name: string }>('select name from pragma_table_info(?)', table).map(({ name }) => name);
