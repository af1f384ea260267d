import { type DataSource, getDataSource } from '@main/db/data-source';
import { openReadOnly } from './safe-copy';

/** What a new company has as well, such as its kinds of expenses, is no work that could be lost. */
const HAS_BOOKS = `SELECT EXISTS (SELECT 1 FROM kb_transactions) OR EXISTS (SELECT 1 FROM kb_items)
  OR EXISTS (SELECT 1 FROM kb_names WHERE name_type = 1) AS found`;

/** These stay as they were made, through every backup, upgrade and close of the year. */
const BORN = "SELECT name_id || ' ' || date_created AS born FROM kb_names WHERE date_created IS NOT NULL";

const hasBooks = (company: DataSource): boolean => Boolean(company.get<{ found: number }>(HAS_BOOKS)!.found);

function bornIn(file: string): string[] {
  const closed = openReadOnly(file);
  try {
    return closed.prepare<[], string>(BORN).pluck().all();
  } finally {
    closed.close();
  }
}

/**
 * Whether two companies were made from the same books, at whatever time and place: both then know a name that was made in
 * the same second. The names of files and firms tell nothing.
 */
const areSameBooks = (one: string[], other: string[]): boolean => {
  const known = new Set(one);
  return other.some((born) => known.has(born));
};

/**
 * Whether a backup may be of a company that is not open, though it names its file: a second computer may have another one
 * at the same place. A company that cannot be read, as on a drive, may be anything.
 */
export function mayHoldBooksOf(companyFile: string, backup: string): boolean {
  try {
    return areSameBooks(bornIn(companyFile), bornIn(backup));
  } catch {
    return true;
  }
}

/**
 * Whether a restore would put a backup in the place of books that it does not hold. A company that cannot be read
 * protects nothing; it is kept anyway.
 */
export function wouldReplaceOthers(backup: string, isAnothers: boolean): boolean {
  const company = getDataSource();
  try {
    if (!company?.isInitialized || !hasBooks(company)) return false;
    return isAnothers || !areSameBooks(company.db.prepare<[], string>(BORN).pluck().all(), bornIn(backup));
  } catch {
    return false;
  }
}
