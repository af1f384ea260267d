import { createHash } from 'node:crypto';
import {
  chmodSync,
  chownSync,
  closeSync,
  createReadStream,
  existsSync,
  openSync,
  readSync,
  rmSync,
  statSync,
} from 'node:fs';
import { pipeline } from 'node:stream/promises';
import { PATIENCE_MS, type SqliteConnection } from '@main/db/data-source';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import { FileInUse, renameFile, replaceFile, samePath } from '@main/support/files';
import Database from 'better-sqlite3';
import { checkDatabase } from './check-database';

const SQLITE_SIGNATURE = Buffer.from('SQLite format 3');
const ZIP_SIGNATURE = Buffer.from([0x50, 0x4b, 0x03, 0x04]);
/** What SQLite keeps beside a file while it is in use. */
const COMPANION_ENDINGS = ['-wal', '-shm', '-journal'] as const;

const LOCK_WAIT_MS = 5000;
const ALL_PAGES = 0x7fffffff;

interface SqliteVerification {
  ok: boolean;
  /** The first line of the integrity check, or what kept it from running. */
  integrityCheck: string;
  foreignKeyViolationCount: number;
  userVersion: number;
}

interface VerifiedCopy {
  verification: SqliteVerification;
  sha256: string;
}

function beginsWith(path: string, signature: Buffer): boolean {
  try {
    const file = openSync(path, 'r');
    try {
      const start = Buffer.alloc(signature.length);
      return readSync(file, start, 0, signature.length, 0) === signature.length && start.equals(signature);
    } finally {
      closeSync(file);
    }
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EBUSY') throw new FileInUse(path, error);
    return false;
  }
}

export const isSqliteHeader = (path: string): boolean => beginsWith(path, SQLITE_SIGNATURE);
export const isZipHeader = (path: string): boolean => beginsWith(path, ZIP_SIGNATURE);

/** Deletes a file's journal files. SQLite would apply leftover ones to a new file of the same name. */
function removeCompanions(path: string): void {
  for (const ending of COMPANION_ENDINGS) rmSync(path + ending, { force: true });
}

/** Deletes a database file with its companions. */
export function removeDbFiles(path: string): void {
  rmSync(path, { force: true });
  removeCompanions(path);
}

/** Deletes a temporary copy of a database, ignoring failures. */
export function cleanupSnapshot(path: string): void {
  try {
    removeDbFiles(path);
  } catch (error) {
    logger.warn(`${path} could not be deleted: ${error}`);
  }
}

export function openReadOnly(path: string): SqliteConnection {
  const connection = new Database(path, { readonly: true, fileMustExist: true, timeout: PATIENCE_MS });
  try {
    connection.pragma('schema_version');
    return connection;
  } catch (error) {
    connection.close();
    if ((error as { code?: string }).code !== 'SQLITE_READONLY_ROLLBACK') throw error;
  }
  // The process that wrote last was killed; only a writing connection may undo its half-made change.
  settle(path);
  return new Database(path, { readonly: true, fileMustExist: true });
}

export function readSqliteUserVersion(path: string): number {
  const connection = openReadOnly(path);
  try {
    return Number(connection.pragma('user_version', { simple: true }));
  } finally {
    connection.close();
  }
}

/** Lets SQLite finish what a killed process left half done, so that the file is whole without its companions. */
function settle(path: string): void {
  const connection = new Database(path, { fileMustExist: true });
  try {
    connection.pragma('schema_version');
  } finally {
    connection.close();
  }
}

/** Windows passes the rights of the folder on. */
function giveRightsOf(target: string, finished: string): void {
  if (process.platform === 'win32') return;
  const { uid, gid, mode } = statSync(target);
  chmodSync(finished, mode);
  try {
    chownSync(finished, uid, gid);
  } catch {
    // Only the system's administrator gives files away.
  }
}

/**
 * Puts a finished database in the place of another one that nobody has open.
 * Companions of the old file step aside first, or SQLite would play them into the new one; a failure brings them back.
 */
export function replaceDatabaseFile(finished: string, target: string): void {
  const aside: string[] = [];
  try {
    // Once settled, the old file needs no journal, so it survives even if this process is killed between the renames.
    if (COMPANION_ENDINGS.some((ending) => existsSync(target + ending))) settle(target);
  } catch {
    // A damaged file cannot be settled, and is being replaced anyway.
  }
  try {
    for (const ending of COMPANION_ENDINGS) {
      if (!existsSync(target + ending)) continue;
      renameFile(target + ending, `${target}${ending}.old`);
      aside.push(ending);
    }
    if (existsSync(target)) giveRightsOf(target, finished);
    replaceFile(finished, target);
  } catch (error) {
    for (const ending of aside) renameFile(`${target}${ending}.old`, target + ending);
    throw error;
  }
  for (const ending of aside) cleanupSnapshot(`${target}${ending}.old`);
}

/** Copies all pages in one go: a copy in portions starts over whenever the live connection writes. */
async function copyPages(source: SqliteConnection, destination: string): Promise<void> {
  const started = Date.now();
  await source.backup(destination, {
    progress: ({ totalPages, remainingPages }) => {
      if (remainingPages === totalPages && Date.now() - started > LOCK_WAIT_MS) throw new Error('database is locked');
      return ALL_PAGES;
    },
  });
}

/** Writes a consistent copy of a database that may be in use; an older file at the destination goes only when the copy is complete. */
export async function createSqliteSafeCopy(source: string, destination: string): Promise<void> {
  if (samePath(source, destination)) throw new Error('A database cannot be copied onto itself.');
  const partial = `${destination}.partial`;
  removeDbFiles(partial);
  try {
    const connection = openReadOnly(source);
    try {
      await copyPages(connection, partial);
    } finally {
      connection.close();
    }
    // A copy must be a single file. In WAL mode, merely opening it would leave journal files beside it.
    const copy = new Database(partial, { fileMustExist: true });
    try {
      copy.pragma('journal_mode = DELETE');
    } finally {
      copy.close();
    }
    replaceDatabaseFile(partial, destination);
  } catch (error) {
    cleanupSnapshot(partial);
    throw error;
  }
}

export async function verifySqliteFile(path: string): Promise<SqliteVerification> {
  let connection: SqliteConnection | undefined;
  try {
    connection = openReadOnly(path);
    const { integrity, violations } = await checkDatabase(connection);
    const integrityCheck = integrity[0] ?? '';
    const foreignKeyViolationCount = violations.length;
    const userVersion = Number(connection.pragma('user_version', { simple: true }));
    return {
      ok: integrityCheck === 'ok' && foreignKeyViolationCount === 0,
      integrityCheck,
      foreignKeyViolationCount,
      userVersion,
    };
  } catch (error) {
    const integrityCheck = errorText(error);
    return { ok: false, integrityCheck, foreignKeyViolationCount: -1, userVersion: -1 };
  } finally {
    connection?.close();
  }
}

export async function sha256File(path: string): Promise<string> {
  const hash = createHash('sha256');
  await pipeline(createReadStream(path, { highWaterMark: 1024 * 1024 }), hash);
  return hash.digest('hex');
}

/** A copy whose integrity and foreign keys are checked; one that fails stays where it is, for the user to look at. */
export async function createVerifiedSqliteBackup(source: string, destination: string): Promise<VerifiedCopy> {
  await createSqliteSafeCopy(source, destination);
  const verification = await verifySqliteFile(destination);
  if (!verification.ok) {
    throw new Error(
      `Backup snapshot failed verification (integrity_check=${verification.integrityCheck}, foreign_key_violations=${verification.foreignKeyViolationCount})`,
    );
  }
  return { verification, sha256: await sha256File(destination) };
}
