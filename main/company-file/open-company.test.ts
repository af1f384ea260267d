/*
 * Builds real SQLite files in the test data folder and opens them through `initDataSource`, to pin
 * down which file a start picks, which files are refused, and what an opening may change on disk.
 * A typical case makes a current company with `companyFile`, ages or damages it with SQL, opens it
 * again and then looks at the error category, the live connection or the bytes of the file. The
 * live data source is shared module state, so the cases that expect none depend on no earlier one
 * being left over. The last step of a failed opening, asking the user, is tested with stubbed
 * dialogs.
 */
import { chmodSync, existsSync, readFileSync, statSync, truncateSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { DataSource, getDataSource, getRequiredDataSource } from '@main/db/data-source';
import { allMigrations, CURRENT_SCHEMA_VERSION } from '@main/migrations';
import { samePath } from '@main/support/files';
import { installForTests } from '@main/testing/installation';
import { expect, test, vi } from 'vitest';
import { writePointer } from './company-folders';
import { inspectCompanyFile } from './inspect-company';
import { getActiveDatabasePath, initDataSource, reconnectDataSource, resolveDefaultDbPath } from './open-company';
import { readSqliteUserVersion } from './safe-copy';
import { runStartupWithRecovery, summarizeDbInitError } from './startup-recovery';

const dataFolder = installForTests();

/**
 * The path does not exist yet, so the opening gives it the whole current schema. The change runs
 * only after that opening has finished its checks, so the next opening is the first to meet it.
 */
async function companyFile(name: string, change = ''): Promise<string> {
  const path = join(dataFolder(), name);
  const ds = await initDataSource(path, { setActive: false });
  ds.db.exec(`INSERT INTO kb_names (full_name) VALUES ('Asha'); ${change}`);
  ds.destroy();
  return path;
}

test('a start opens the company that the pointer names, else the default one', async () => {
  const usual = join(dataFolder(), 'borvik.sqlite');
  expect(resolveDefaultDbPath()).toBe(usual);
  const shop = await companyFile('shop.vkf');
  writePointer(dataFolder(), shop);

  await initDataSource();
  expect(samePath(getActiveDatabasePath(), shop)).toBe(true);
  const live = getRequiredDataSource();
  // Opened with `setActive: false`, so the shop must stay the live company.
  await companyFile('other.vkf');
  expect(getRequiredDataSource()).toBe(live);
  await reconnectDataSource(usual);
  expect(live.isInitialized).toBe(false);
  expect(getRequiredDataSource().path).toBe(usual);
});

// The copy is made before the version is checked: 15 lies below the current 68, so a copy exists
// although the file is then refused. 70 and the unchanged 68 of the last case are not below it and
// get none. With foreign keys off, SQLite accepts the row that points to the missing group 999,
// and `checkContents` has to find it.
test.each([
  ['PRAGMA user_version = 15', 'too-old', true],
  ['PRAGMA user_version = 70', 'too-new', false],
  [
    "PRAGMA foreign_keys = OFF; INSERT INTO kb_names (full_name, name_group_id) VALUES ('X', 999)",
    'foreign-key',
    false,
  ],
])('a file after "%s" is refused as %s', async (change, category, copied) => {
  const path = await companyFile('shop.vkf', change);
  // The error becomes the value, so an opening that wrongly succeeds fails at the message check
  // below.
  const error = await initDataSource(path).catch((raised) => raised);
  expect(error.message).toMatch(/^Database migration failed: /);
  expect(summarizeDbInitError(error, path)).toMatchObject({ category, backupExists: copied });
  expect(getDataSource()).toBeUndefined();
});

test('a text file and a cut-off database count as damaged and stay as they are', async () => {
  const text = join(dataFolder(), 'text.vkf');
  writeFileSync(text, 'Dear diary, this is no company.'.repeat(50));
  const cut = await companyFile('cut.vkf');
  // The header survives the cut, so the file still looks like SQLite but lacks pages. Both files
  // are opened by an explicit path, which skips the `holdsCompany` check; otherwise another
  // category could come first.
  truncateSync(cut, 60_000);
  for (const path of [text, cut]) {
    const before = readFileSync(path);
    const error = await initDataSource(path).catch((raised) => raised);
    expect(summarizeDbInitError(error, path).category).toBe('integrity');
    expect(readFileSync(path).equals(before)).toBe(true);
  }
});

// Permissions do not bind the superuser, and Windows knows none of this kind.
test.skipIf(!process.getuid?.()).each([
  ['the file', 0o444, 0o755],
  ['its folder', 0o666, 0o555],
])('a company is refused when nothing can be saved in %s', async (_, file, folder) => {
  const path = await companyFile('shop.vkf');
  // The second opening of a new file adds an index; after that, one that is up to date is only read.
  (await initDataSource(path)).destroy();
  chmodSync(path, file);
  // With a read-only folder the file itself stays writable, but the journal has no place, so
  // `open` stops before it connects.
  chmodSync(dataFolder(), folder);
  const error = await initDataSource(path).catch((raised) => raised);
  // Given back before the expectation, so that a failure does not leave a folder that cannot be
  // cleared.
  chmodSync(dataFolder(), 0o755);
  expect(summarizeDbInitError(error, path).category).toBe('permission');
});

test('an older file is upgraded once, with a verified copy of its old form beside it', async () => {
  // With the table emptied, `user_version` alone tells which steps are done. Those up to 57 must
  // be recorded and the later ones run, with no step entered twice.
  const path = await companyFile('shop.vkf', 'DELETE FROM migrations; PRAGMA user_version = 57');
  const opened = await initDataSource(path);
  const steps = opened.all<{ timestamp: number }>('SELECT timestamp FROM migrations ORDER BY id');
  expect(steps).toHaveLength(allMigrations.length);
  expect(steps.filter(({ timestamp }) => timestamp === 1752000000058)).toHaveLength(1);
  expect([readSqliteUserVersion(path), readSqliteUserVersion(`${path}.pre_upgrade_bak`)]).toEqual([
    CURRENT_SCHEMA_VERSION,
    57,
  ]);

  const copied = statSync(`${path}.pre_upgrade_bak`).mtimeMs;
  // The file is now at 68, so `copyBeforeUpgrade` returns early and the copy of the old form is
  // not overwritten.
  await reconnectDataSource(path);
  expect(statSync(`${path}.pre_upgrade_bak`).mtimeMs).toBe(copied);
});

test('a file that calls itself newer than the columns it has gets them', async () => {
  // The version stays at 68, so no ordinary step would add the column; `repairVersion60` notices
  // that it is gone and applies step 60 again.
  const path = await companyFile('shop.vkf', 'ALTER TABLE kb_names DROP COLUMN name_expense_type');
  const opened = await initDataSource(path);
  expect(opened.get("SELECT name_expense_type FROM kb_names WHERE full_name = 'Asha'")).toBeDefined();
  expect(readSqliteUserVersion(path)).toBe(CURRENT_SCHEMA_VERSION);
});

test.each([
  ['that was marked with 69', 'PRAGMA user_version = 69'],
  [
    'without the later columns',
    `ALTER TABLE kb_bank_adjustments DROP COLUMN bank_adj_date_created;
     ALTER TABLE kb_cash_adjustments DROP COLUMN cash_adj_date_created`,
  ],
])('a file %s opens and has the version that other computers know', async (_, change) => {
  const path = await companyFile('shop.vkf', change);
  expect(inspectCompanyFile(path)).toBeNull();
  (await initDataSource(path)).destroy();
  // Neither 69 nor 68 is below the current version, so no copy is made; 69 is set back to 68 at
  // the end.
  expect([readSqliteUserVersion(path), existsSync(`${path}.pre_upgrade_bak`)]).toEqual([68, false]);
});

test('an upgrade whose result lacks a column puts the old file back', async () => {
  // SQLite refuses to drop a column that an index uses, so the index goes first. Its name follows
  // `ensureIndexes`: the table, then its first two columns.
  const path = await companyFile(
    'shop.vkf',
    `ALTER TABLE kb_payment_terms DROP COLUMN is_default;
     DROP INDEX idx_kb_serial_details_serial_item_id_serial_number; ALTER TABLE kb_serial_details DROP COLUMN serial_item_id;
     PRAGMA user_version = 67`,
  );
  await expect(initDataSource(path)).rejects.toThrow(
    'Database migration failed: Schema verification failed after migration; missing: kb_payment_terms.is_default, kb_serial_details.serial_item_id',
  );
  // Only a `SchemaError` brings the copy back, and the copy itself stays beside the file.
  expect(readSqliteUserVersion(path)).toBe(67);
  expect(existsSync(`${path}.pre_upgrade_bak`)).toBe(true);
});

test('a test run never opens a company without being told which, nor one of the user', async () => {
  vi.stubEnv('BORVIK_ISOLATED_RUN', '1');
  await expect(initDataSource()).rejects.toThrow('without an explicit test database path');
  await expect(initDataSource(join(dataFolder(), 'borvik.sqlite'))).rejects.toThrow('open production database path');
  const ds = await initDataSource(join(dataFolder(), 'test.sqlite'));
  // An isolated run never sets a live company, even with `setActive` left at true, so the test
  // closes this one itself.
  expect(getDataSource()).toBeUndefined();
  ds.destroy();
});

test('a failed start asks until the file opens or the user quits', async () => {
  const path = await companyFile('shop.vkf', 'PRAGMA user_version = 15');
  await initDataSource(path).catch(() => {});
  const choices = ['open-backup', 'open-backup', 'retry', 'quit', { path: '/other.vkf' }] as const;
  let asked = 0;
  const dependencies = {
    initDataSource: vi.fn((_chosen?: string) => initDataSource(path)),
    dbPath: path,
    logTechnicalError: vi.fn(),
    showRecoveryDialog: vi.fn(async () => choices[asked++]!),
    openBackupFolder: vi.fn().mockRejectedValueOnce(new Error('no file manager')),
  };
  // The first four choices are used up here: the folder fails to open, then opens, the retry
  // fails, and the user quits. That makes two openings and three logged errors, two from the
  // openings and one from the folder.
  expect(await runStartupWithRecovery(dependencies)).toMatchObject({ ok: false, lastSummary: { category: 'too-old' } });
  expect(dependencies.initDataSource).toHaveBeenCalledTimes(2);
  expect(dependencies.logTechnicalError).toHaveBeenCalledTimes(3);
  expect(dependencies.openBackupFolder.mock.calls).toEqual([[`${path}.pre_upgrade_bak`], [`${path}.pre_upgrade_bak`]]);

  for (const [choice, opened] of [
    [2, undefined],
    [4, '/other.vkf'],
  ] as const) {
    // Starts the answers at `retry` (2) or at the chosen file (4). The first opening fails with
    // EBUSY and the second succeeds, with the path expected beside each number.
    asked = choice;
    dependencies.initDataSource
      .mockRejectedValueOnce(new Error('EBUSY'))
      .mockResolvedValueOnce(new DataSource(':memory:'));
    expect(await runStartupWithRecovery(dependencies)).toMatchObject({ ok: true });
    expect(dependencies.initDataSource).toHaveBeenLastCalledWith(opened);
  }
});

test.each([
  ['was emptied', ''],
  ['belongs to another program', 'CREATE TABLE photos (id INTEGER)'],
  [
    'has an endless view in the place of a table',
    `CREATE TABLE kb_settings (id); CREATE TABLE kb_firms (id);
     CREATE VIEW kb_names AS WITH RECURSIVE n(x) AS (SELECT 1 UNION ALL SELECT x + 1 FROM n) SELECT count(*) FROM n`,
  ],
])('no company is made in the file that the pointer names when it %s', async (_, content) => {
  const path = join(dataFolder(), 'shop.vkf');
  // Made without `initDataSource`, so the file gets no company schema. The third content has both
  // tables that `holdsCompany` wants, and only its view gives it away.
  const foreign = new DataSource(path);
  foreign.db.exec(content);
  foreign.destroy();
  const before = readFileSync(path);
  writePointer(dataFolder(), path);
  // Called without a path, so `isKnown` follows from the pointer. With the path given it would be
  // false, and the migrations would run on the foreign file.
  expect(summarizeDbInitError(await initDataSource().catch((raised) => raised), path).category).toBe('no-company');
  expect(readFileSync(path).equals(before)).toBe(true);
});

test('nothing is made in the place of a company whose drive is away', async () => {
  const path = join(dataFolder(), 'drive', 'shop.vkf');
  writePointer(dataFolder(), path);
  expect(samePath(resolveDefaultDbPath(), path)).toBe(true);
  // The first opening learns from the pointer that the file is known, the second is told so.
  // Either way the file is looked for before `makeFolder` could create the missing folder.
  for (const open of [initDataSource(), initDataSource(path, { isKnown: true })]) {
    expect(summarizeDbInitError(await open.catch((raised) => raised), path).category).toBe('missing');
  }
  expect(existsSync(join(dataFolder(), 'drive'))).toBe(false);
});

test('opening a company that is up to date writes nothing', async () => {
  const path = await companyFile('shop.vkf');
  // The second opening of a new file adds an index.
  (await initDataSource(path)).destroy();
  const before = readFileSync(path);
  // Holds because existing indexes are skipped and the version is written only when it differs.
  await initDataSource(path);
  expect(readFileSync(path).equals(before)).toBe(true);
});
