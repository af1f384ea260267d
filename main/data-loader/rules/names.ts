import type { DataSource } from '@main/db/data-source';
import { orEmpty } from './columns';

/** Answers the name of a party or category, or the empty text. For long lists that is lighter than two joins. */
export function nameLookup(db: DataSource): (nameId: number | null) => string {
  const names = new Map(db.values<[number | null, string]>(`SELECT name_id, ${orEmpty('full_name')} FROM kb_names`));
  return (nameId) => names.get(nameId) ?? '';
}
