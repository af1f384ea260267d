import { type DataSource, getDataSource } from '@main/db/data-source';
import { openReadOnly } from './safe-copy';

/** What a new company has as well, such as its kinds of expenses, is no work that could be lost. */
const HAS_BOOKS = `SELECT EXISTS (SELECT 1 FROM kb_transactions) OR EXISTS (SELECT 1 FROM kb_items)
  OR EXISTS (SELECT 1 FROM kb_names WHERE name_type = 1) AS found`;

/** These stay as they were made, through every backup, upgrade and close of the year. */
const BORN = "SELECT name_id || ' ' || date_created AS born FROM kb_names WHERE date_created IS NOT NULL";

export const hasBooks = (company: DataSource): boolean => Boolean(company.get<{ found: number }>(HAS_BOOKS)!.found);

/**
 * Whether a backup was made from the books of the open company, at whatever time and place: both then know a name that
 * was made in the same second. The names of files and firms tell nothing.
 */
function areSameBooks(company: DataSource, backup: string): boolean {
  const known = new Set(company.all<{ born: string }>(BORN).map(({ born }) => born));
  const file = openReadOnly(backup);
  try {
    return file
      .prepare<[], string>(BORN)
      .pluck()
      .all()
      .some((born) => known.has(born));
  } finally {
    file.close();
  }
}

/**
 * Whether a restore would put a backup in the place of books that it does not hold. A company that cannot be read
 * protects nothing; it is kept anyway.
 */
export function wouldReplaceOthers(backup: string, isAnothers: boolean): boolean {
  const company = getDataSource();
  try {
    return Boolean(company?.isInitialized && hasBooks(company) && (isAnothers || !areSameBooks(company, backup)));
  } catch {
    return false;
  }
}
