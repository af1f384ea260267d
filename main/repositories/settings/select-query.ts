import { isPackaged } from '@main/app-folders';
import type { DataSource, Row } from '@main/db/data-source';

const MAX_ROWS = 500;
const FORBIDDEN = [
  'INSERT',
  'UPDATE',
  'DELETE',
  'DROP',
  'ALTER',
  'CREATE',
  'TRUNCATE',
  'EXEC',
  'EXECUTE',
  'PRAGMA',
  'VACUUM',
  'ATTACH',
  'DETACH',
];

const hasWord = (query: string, word: string): boolean => new RegExp(`\\b${word}\\b`, 'i').test(query);

/** Lets developers look into the open company; the installed program refuses. */
export function safeExecuteSelectQuery(db: DataSource, text: string): Row[] {
  if (isPackaged()) throw new Error('READ_SELECT_QUERY_DATA is disabled in packaged builds.');
  const query = text.trim();
  if (/;|--|\/\*/.test(query)) throw new Error('Multiple statements or comments are not allowed.');
  if (!/^select/i.test(query)) throw new Error('Only read-only SELECT queries are allowed.');
  const forbidden = FORBIDDEN.find((word) => hasWord(query, word));
  if (forbidden) throw new Error(`Forbidden keyword ${forbidden} is not allowed.`);
  const rows = db.db.prepare(hasWord(query, 'LIMIT') ? query : `${query} LIMIT ${MAX_ROWS}`);
  return (rows.all() as Row[]).slice(0, MAX_ROWS);
}
