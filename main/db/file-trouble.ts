/** By the code of SQLite's error. */
const TROUBLES: readonly [code: RegExp, words: string][] = [
  [/^SQLITE_(BUSY|LOCKED)/, 'Another program is using the company file. Close that program and try again.'],
  [/^SQLITE_FULL/, 'The disk is full. Free some space on it and try again.'],
  [
    /^SQLITE_(IOERR|CANTOPEN|READONLY_DBMOVED)/,
    'The company file cannot be reached. Connect its drive or network folder, then close Borvik and start it again.',
  ],
];

/** What keeps the company file from being used, in the user's words; nothing when the error says something else. */
export function fileTrouble(error: unknown): string | undefined {
  if (!(error instanceof Error)) return undefined;
  const code = 'code' in error ? String(error.code) : '';
  return TROUBLES.find(([pattern]) => pattern.test(code))?.[1] ?? fileTrouble(error.cause);
}

export const isHeldByAnother = (error: unknown): boolean => fileTrouble(error) === TROUBLES[0]![1];
