import { logger } from '@main/logger';
import Database from 'better-sqlite3';
import { expect, test, vi } from 'vitest';
import { classifyError, dataReply, fail, ok, orFailure, raisedText, successReply } from './result';

const DUPLICATE = 'This already exists. Please use a different name or value.';
const LINKED = 'This record is linked to other data and cannot be saved this way.';
const FALLBACK = 'Something went wrong. Please try again.';

test.each([
  [new Error('unique constraint failed: kb_firms.firm_name'), 'CONFLICT', DUPLICATE],
  [new Error('NOT NULL constraint failed, UNIQUE constraint failed'), 'CONFLICT', DUPLICATE],
  ['FOREIGN KEY constraint failed', 'CONFLICT', LINKED],
  [new Error('NOT NULL constraint failed: kb_items.item_name'), 'VALIDATION', 'A required field is missing.'],
  [new Error('no such table: kb_items'), 'DB_FAILURE', FALLBACK],
  [undefined, 'DB_FAILURE', FALLBACK],
])('an error of the database becomes a failure that can be shown: %s', (error, kind, message) => {
  const cause = error instanceof Error ? error.message : String(error);
  expect(classifyError(error)).toEqual({ ok: false, kind, message, cause });
});

test('every wrapper logs an error of the database and keeps its words from the user', async () => {
  const logged = vi.spyOn(logger, 'error');
  const error = new Database.SqliteError('no such table: kb_items', 'SQLITE_ERROR');
  const raise = (): object => {
    throw error;
  };
  expect(orFailure(raise)).toMatchObject({ ok: false, message: FALLBACK });
  expect(successReply(raise, 'Not saved')).toEqual({ success: false, error: 'Not saved' });
  expect(await dataReply(raise)).toEqual({ error: FALLBACK });
  expect(logged.mock.calls.filter(([what]) => what === error)).toHaveLength(3);
  // @ts-expect-error The failure of a promise would slip past the wrapper.
  orFailure(async () => 1);
});

test('a result carries only what it was given', () => {
  expect(ok()).toEqual({ ok: true });
  expect(Object.keys(fail('NOT_FOUND', 'This unit no longer exists.'))).toEqual(['ok', 'kind', 'message']);
  expect(classifyError(new Error('disk I/O error'), 'Failed to save the sale.').message).toBe(
    'Failed to save the sale.',
  );
});

test('a company file that is held, full or gone is named in every answer', async () => {
  vi.spyOn(logger, 'error');
  const failures = [
    ['SQLITE_BUSY', 'Another program'],
    ['SQLITE_FULL', 'The disk is full'],
    ['SQLITE_IOERR_READ', 'cannot be read'],
    ['SQLITE_CORRUPT', 'cannot be read'],
  ] as const;
  for (const [code, text] of failures) {
    const raise = (): object => {
      throw new Error('Wrapped', { cause: new Database.SqliteError('…', code) });
    };
    const words = expect.stringContaining(text);
    expect(orFailure(raise, 'Not saved')).toMatchObject({ message: words });
    expect(successReply(raise, 'Not saved')).toEqual({ success: false, error: words });
    expect(raisedText(new Database.SqliteError('…', code))).toEqual(words);
  }
});

test('an unhandled error of the database leaves the core with its code in front', () => {
  const missing = new Database.SqliteError('no such table: x', 'SQLITE_ERROR');
  expect(raisedText(missing)).toBe('SQLITE_ERROR: SqliteError: no such table: x');
  expect(raisedText(new Error('The sale is closed.'))).toBe('Error: The sale is closed.');
  expect(raisedText('gone')).toBe('Error: gone');
});
