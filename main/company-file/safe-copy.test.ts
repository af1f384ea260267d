import { spawnSync } from 'node:child_process';
import { closeSync, existsSync, mkdtempSync, openSync, readdirSync, rmSync, writeFileSync, writeSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  createSqliteSafeCopy,
  createVerifiedSqliteBackup,
  isSqliteHeader,
  isZipHeader,
  readSqliteUserVersion,
  replaceDatabaseFile,
  sha256File,
  verifySqliteFile,
} from './safe-copy';

let folder = '';
const at = (name: string) => join(folder, name);

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'borvik-copies-'));
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

function makeDatabase(name: string, sql = ''): string {
  const db = new Database(at(name));
  db.exec(`create table parent (id integer primary key); create table child (id integer, parent references parent);
    pragma user_version = 42; ${sql}`);
  db.close();
  return at(name);
}

test('a file is told by its first bytes', () => {
  const database = makeDatabase('a.zip');
  writeFileSync(at('zip.sqlite'), Buffer.from([0x50, 0x4b, 3, 4, 0]));
  writeFileSync(at('short'), Buffer.from([0x50, 0x4b, 3]));
  writeFileSync(at('empty'), '');
  const kinds = [database, at('zip.sqlite'), at('short'), at('empty'), at('missing'), folder].map((path) => [
    isSqliteHeader(path),
    isZipHeader(path),
  ]);
  expect(kinds).toEqual([[true, false], [false, true], ...Array(4).fill([false, false])]);
});

test('a verified copy is one whole file with its digest', async () => {
  const source = makeDatabase('source', 'pragma journal_mode = wal; insert into parent values (1)');
  const inUse = new Database(source);
  inUse.exec('insert into parent values (2)');
  writeFileSync(at('copy'), 'an older file');
  writeFileSync(at('copy-journal'), 'left by something else');
  const { verification, sha256 } = await createVerifiedSqliteBackup(source, at('copy'));
  inUse.close();
  expect(verification).toEqual({ ok: true, integrityCheck: 'ok', foreignKeyViolationCount: 0, userVersion: 42 });
  expect(sha256).toMatch(/^[0-9a-f]{64}$/);
  expect(await sha256File(at('copy'))).toBe(sha256);
  expect(readdirSync(folder).filter((name) => name.startsWith('copy'))).toEqual(['copy']);
  expect(ids(at('copy'))).toEqual([1, 2]);
});

test('a copy with broken references is refused and stays to be looked at', async () => {
  const source = makeDatabase('source', 'pragma foreign_keys = off; insert into child values (1, 7), (2, 8)');
  await expect(createVerifiedSqliteBackup(source, at('copy'))).rejects.toThrow(
    'Backup snapshot failed verification (integrity_check=ok, foreign_key_violations=2)',
  );
  expect(existsSync(at('copy'))).toBe(true);
  expect(await verifySqliteFile(at('missing'))).toMatchObject({
    ok: false,
    foreignKeyViolationCount: -1,
    userVersion: -1,
  });
});

test('a large file is checked as thoroughly as a small one', async () => {
  const large = makeDatabase(
    'large',
    `create table "odd ""name" (id integer primary key autoincrement, filler blob unique);
     pragma foreign_keys = off; insert into child values (1, 7);
     with recursive n(i) as (select 1 union all select i + 1 from n limit 5000)
     insert into "odd ""name" (filler) select randomblob(1000) from n`,
  );
  expect(await verifySqliteFile(large)).toMatchObject({ ok: false, integrityCheck: 'ok', foreignKeyViolationCount: 1 });
  const file = openSync(large, 'r+');
  writeSync(file, Buffer.alloc(4096, 'x'), 0, 4096, 4096 * 1000);
  closeSync(file);
  const damaged = await verifySqliteFile(large);
  expect(damaged.ok).toBe(false);
  expect(damaged.integrityCheck).not.toBe('ok');
});

test('a copy that cannot be made costs neither the source nor the older copy', async () => {
  const source = makeDatabase('source');
  await expect(createSqliteSafeCopy(source, source)).rejects.toThrow('onto itself');
  expect(readSqliteUserVersion(source)).toBe(42);
  writeFileSync(at('text'), 'no database');
  await expect(createSqliteSafeCopy(at('text'), source)).rejects.toThrow('not a database');
  expect(readSqliteUserVersion(source)).toBe(42);
  expect(readdirSync(folder).sort()).toEqual(['source', 'text']);
});

function ids(path: string): unknown[] {
  const db = new Database(path, { readonly: true });
  const rows = db.prepare('select id from parent').pluck().all();
  db.close();
  return rows;
}

/** Leaves the file as a process killed in the middle of a large change leaves it. */
function killWhileWriting(path: string): void {
  const library = createRequire(import.meta.url).resolve('better-sqlite3');
  const script = `const db = new (require(${JSON.stringify(library)}))(${JSON.stringify(path)});
    db.pragma('cache_size = 5');
    db.exec("begin; with recursive n(i) as (select 10 union all select i + 1 from n limit 90000) insert into parent select i from n");
    process.kill(process.pid, 'SIGKILL');`;
  spawnSync(process.execPath, ['-e', script]);
}

test('a change that a killed process left half done is undone before the file is read, copied or replaced', async () => {
  const source = makeDatabase('source', 'insert into parent values (1)');
  killWhileWriting(source);
  expect(existsSync(`${source}-journal`)).toBe(true);
  expect(readSqliteUserVersion(source)).toBe(42);

  killWhileWriting(source);
  replaceDatabaseFile(makeDatabase('finished', 'insert into parent values (5), (6)'), source);
  expect(readdirSync(folder)).toEqual(['source']);
  expect(ids(source)).toEqual([5, 6]);
});
