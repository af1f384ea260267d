import { DISK_FULL } from '@main/support/disk-full';
import { errorText } from '@main/support/error-text';
import { WRITE_PROTECTED } from '@main/support/write-protected';

const HELD_BY_ANOTHER = 'Another program is using the company file. Close that program and try again.';

/** By the code of SQLite's error. A drive that went away reads like a damaged file; the next start tells them apart. */
const TROUBLES: readonly [code: RegExp, words: string][] = [
  [/^SQLITE_(BUSY|LOCKED)/, HELD_BY_ANOTHER],
  [/^SQLITE_FULL/, 'The disk is full. Free some space on it and try again.'],
  [
    /^SQLITE_(IOERR|CANTOPEN|READONLY_DBMOVED|CORRUPT|NOTADB)/,
    'The company file cannot be read. If it is on a USB drive, a memory card or a network folder, connect that. Then close Borvik and start it again.',
  ],
];

/** What keeps the open company's file from being used, in the user's words; nothing when the error says something else. */
export function fileTrouble(error: unknown): string | undefined {
  if (!(error instanceof Error)) return undefined;
  const code = 'code' in error ? String(error.code) : '';
  return TROUBLES.find(([pattern]) => pattern.test(code))?.[1] ?? fileTrouble(error.cause);
}

export const isHeldByAnother = (error: unknown): boolean => fileTrouble(error) === HELD_BY_ANOTHER;

const NO_RIGHT = 'Borvik may not write to this file or its folder.';

/** What SQLite and the system say of a file that may lie anywhere, and what helps. Tried in this order. */
const FILE_WORDS: readonly [said: RegExp, words: string][] = [
  [DISK_FULL, 'The disk is full. Free some space on it and try again.'],
  [/database is locked|SQLITE_BUSY|EBUSY/i, HELD_BY_ANOTHER],
  [WRITE_PROTECTED, NO_RIGHT],
  [
    /unable to open database file|disk I\/O error|\b(ENOENT|ENOTDIR|ENODEV|ENXIO|ENOTCONN|EIO)\b/,
    'The file cannot be reached. If it is on a USB drive, a memory card or a network folder, connect that and try again.',
  ],
  [/malformed|not a database|(integrity|foreign key) check failed/i, 'The file is damaged. Use a backup of it.'],
];

/** What went wrong with a file, in words that help its owner where there are any. */
export function fileWords(error: unknown): string {
  const text = errorText(error);
  return FILE_WORDS.find(([said]) => said.test(text))?.[1] ?? text;
}

/** Why a file did not open as a company. */
export function whyNotOpened(error: unknown): string {
  const words = fileWords(error);
  return words === NO_RIGHT ? `${words} Copy the file into a folder of your own and open it there.` : words;
}
