import { errorText } from '@main/support/error-text';
import { WRITE_PROTECTED } from '@main/support/write-protected';

const HELD_BY_ANOTHER = 'Another program is using the company file. Close that program and try again.';

const READ_ONLY =
  'Borvik may not write to this file or its folder. Copy the file into a folder of your own and open it there.';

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

/** Why a file did not open as a company. */
export function whyNotOpened(error: unknown): string {
  if (isHeldByAnother(error)) return HELD_BY_ANOTHER;
  const text = errorText(error);
  return WRITE_PROTECTED.test(text) ? READ_ONLY : text;
}
