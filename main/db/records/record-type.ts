interface Values {
  number: number;
  'number?': number | null;
  text: string;
  'text?': string | null;
  'bytes?': Buffer | null;
}

/** The column that a property stands for, and what it holds; "?" marks one that may be empty. */
type Column = readonly [column: string, holds: keyof Values];

interface RecordType<Columns extends Record<string, Column> = Record<string, Column>> {
  table: string;
  columns: Columns;
}

export const recordType = <const Columns extends Record<string, Column>>(
  table: string,
  columns: Columns,
): RecordType<Columns> => ({ table, columns });

/** A row as the program carries it: its properties in place of the table's columns. */
export type RecordOf<Type extends RecordType> = {
  -readonly [Property in keyof Type['columns']]: Values[Type['columns'][Property][1]];
};

/** The columns of a record for a select, each under its property's name. */
export function selectList({ columns }: RecordType, alias?: string): string {
  const prefix = alias ? `${alias}.` : '';
  return Object.entries(columns)
    .map(([property, [column]]) => `${prefix}${column} as ${property}`)
    .join(', ');
}
