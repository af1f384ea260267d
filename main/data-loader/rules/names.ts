import type { DataSource } from '@main/db/data-source';

/** Answers a name, or the empty text. For long lists that is lighter than a join. */
type Lookup = (id: number | null) => string;

function lookup(db: DataSource, sql: string): Lookup {
  const names = new Map(db.values<[id: number | null, name: string | null]>(sql));
  return (id) => names.get(id) ?? '';
}

/** Of parties and categories. */
export const nameLookup = (db: DataSource): Lookup => lookup(db, 'SELECT name_id, full_name FROM kb_names');

export const accountLookup = (db: DataSource): Lookup =>
  lookup(db, 'SELECT paymentType_id, paymentType_name FROM kb_paymentTypes');
