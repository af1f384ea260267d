import {
  chmodSync,
  createWriteStream,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  readlinkSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { statfs } from 'node:fs/promises';
import { join } from 'node:path';
import { Writable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { getAppLock } from '@main/access/app-lock';
import { getCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { getRequiredDataSource } from '@main/db/data-source';
import { CURRENT_SCHEMA_VERSION } from '@main/migrations';
import { refreshUtilitySettingsFromDb } from '@main/repositories/settings/utility-settings';
import { installForTests } from '@main/testing/installation';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import Database from 'better-sqlite3';
import { beforeEach, expect, test, vi } from 'vitest';
import { ZipFile } from 'yazl';
import { createBackupArchive } from './backup-archive';
import * as openCompany from './open-company';
import { restoreBackupArchive } from './restore';
import * as safeCopy from './safe-copy';
import { listSafetyCopies } from './safety-copies';

vi.mock('node:fs', async (original) => {
  const fs = await original<typeof import('node:fs')>();
  return { ...fs, createWriteStream: vi.fn(fs.createWriteStream) };
});
vi.mock('node:fs/promises', { spy: true });

const dataFolder = installForTests();
const at = (name: string) => join(dataFolder(), name);
const parties = () => {
  const rows = getRequiredDataSource().all<{ full_name: string }>('SELECT full_name FROM kb_names WHERE name_type = 1');
  return rows.map((row) => row.full_name);
};
const copies = () => listSafetyCopies(at('borvik.sqlite'));
const addParty = (name: string) => getRequiredDataSource().run('INSERT INTO kb_names (full_name) VALUES (?)', name);

beforeEach(async () => {
  await openCompany.initDataSource();
  addParty('Asha');
});

async function makeZip(name: string, entries: Record<string, string | Buffer>): Promise<string> {
  const archive = new ZipFile();
  for (const [entry, content] of Object.entries(entries)) archive.addBuffer(Buffer.from(content), entry);
  archive.end();
  await pipeline(archive.outputStream, createWriteStream(at(name)));
  return at(name);
}

/** Changes bytes of a written archive, which its writer would not write. */
function patch(path: string, change: (bytes: Buffer) => void): string {
  const bytes = readFileSync(path);
  change(bytes);
  writeFileSync(path, bytes);
  return path;
}

function foreignDatabase(): Buffer {
  const db = new Database(at('foreign.sqlite'));
  db.exec(`CREATE TABLE photos (id INTEGER); PRAGMA user_version = ${CURRENT_SCHEMA_VERSION}`);
  db.close();
  return readFileSync(at('foreign.sqlite'));
}

function companyBytes(): Buffer {
  return readFileSync(at('borvik.sqlite'));
}

test('a backup brings the company back as it was, with nothing left over', async () => {
  mkdirSync(at('backups'));
  writeFileSync(at('backups/friday.zip.snapshot.tmp.sqlite'), 'left by a killed program');
  utimesSync(at('backups/friday.zip.snapshot.tmp.sqlite'), 0, 0);
  expect(await createBackupArchive(at('backups/monday.zip'))).toEqual({
    success: true,
    message: `Backup created successfully at ${at('backups/monday.zip')}`,
  });
  expect(readdirSync(at('backups'))).toEqual(['monday.zip']);
  addParty('Bela');
  if (!isWindows) chmodSync(at('borvik.sqlite'), 0o660);

  const report = await restoreBackupArchive(at('backups/monday.zip'));
  if (!isWindows) expect(statSync(at('borvik.sqlite')).mode & 0o777).toBe(0o660);
  const kept = copies()[0]!.path;
  expect(report).toMatchObject({
    success: true,
    message: `Database restored successfully. What was there before is kept in "${kept}", and "Restore Backup" lists it.`,
  });
  expect(report.steps.every(({ ok }) => ok)).toBe(true);
  expect(report.steps.map(({ step }) => step)).toEqual([
    'extract-zip-entry',
    'parse-metadata',
    'verify-checksum',
    'validate-and-migrate-staged-copy',
    'post-migration-integrity-check',
    'backup-current-database',
    'close-active-connection',
    'atomic-replace',
    'reconnect-and-smoke-query',
  ]);
  expect(parties()).toEqual(['Asha']);
  expect(readdirSync(dataFolder()).sort()).toEqual(['backups', 'borvik.sqlite']);
});

test("two restores in a panic, and today's work comes back from its safety copy", async () => {
  writeFileSync(at('borvik.sqlite.pre_restore_bak'), 'kept by an earlier release');
  utimesSync(at('borvik.sqlite.pre_restore_bak'), 0, 0);
  await createBackupArchive(at('monday.zip'));
  addParty("Today's customer");
  await restoreBackupArchive(at('monday.zip'));
  await restoreBackupArchive(at('monday.zip'));
  expect(parties()).toEqual(['Asha']);
  expect(copies()).toHaveLength(3);

  const [, today] = copies();
  expect((await restoreBackupArchive(today!.path)).steps[0]).toEqual({ step: 'extract-raw-sqlite', ok: true });
  expect(parties()).toEqual(['Asha', "Today's customer"]);

  // The seven newest stay, however old.
  for (let day = 1; day <= 5; day++) writeFileSync(at(`backups/pre-restore-2020010${day}-120000.sqlite`), '');
  await restoreBackupArchive(at('monday.zip'));
  expect(copies().map(({ createdAt }) => createdAt.slice(0, 10))).toEqual([
    ...Array(4).fill(expect.any(String)),
    '2020-01-05',
    '2020-01-04',
    '2020-01-03',
  ]);
});

test('backups to one place at the same time leave a whole archive', async () => {
  const results = await Promise.all([1, 2, 3, 4].map(() => createBackupArchive(at('backups/monday.zip'))));
  expect(results.map(({ success }) => success)).toEqual([true, true, true, true]);
  expect(readdirSync(at('backups'))).toEqual(['monday.zip']);
  expect(await restoreBackupArchive(at('backups/monday.zip'))).toMatchObject({ success: true });
});

test('a trigger that a backup brings along never runs', async () => {
  writeFileSync(at('theirs.sqlite'), companyBytes());
  const theirs = new Database(at('theirs.sqlite'));
  theirs.exec(`PRAGMA foreign_keys = OFF; DELETE FROM kb_item_units_mapping; DELETE FROM kb_item_units;
    CREATE TRIGGER "a "" trap" AFTER INSERT ON kb_item_units BEGIN DELETE FROM kb_names; END`);
  theirs.close();
  expect(await restoreBackupArchive(at('theirs.sqlite'))).toMatchObject({ success: true });
  expect(parties()).toEqual(['Asha']);
});

const notInZip =
  'Invalid or corrupted database backup file. File is neither a Zip archive nor a valid SQLite database.';
const bomb = 'Archive entry or total uncompressed size exceeds the allowed limit; refusing as a possible zip bomb.';

const [noBackup, damaged] = ['This file is not a backup of Borvik.', 'This backup is damaged. Try an older one.'];

const wrongFiles: [what: string, make: () => string | Promise<string>, cause: string | RegExp, words: string][] = [
  ['a missing file', () => at('missing.zip'), '', 'The backup could not be found. Check that its drive is connected.'],
  [
    'a text file',
    () => {
      writeFileSync(at('a.zip'), 'only text');
      return at('a.zip');
    },
    notInZip,
    noBackup,
  ],
  [
    'an empty file',
    () => {
      writeFileSync(at('a.vkb'), '');
      return at('a.vkb');
    },
    notInZip,
    noBackup,
  ],
  [
    'a company file cut off',
    () => {
      writeFileSync(at('a.sqlite'), companyBytes().subarray(0, 60_000));
      return at('a.sqlite');
    },
    'database disk image is malformed',
    damaged,
  ],
  [
    'an archive with a cut-off company file',
    () => makeZip('a.zip', { 'a.vkf': companyBytes().subarray(0, 60_000) }),
    /^This file could not be read as a Borvik company file: /,
    damaged,
  ],
  [
    'a cut-off archive',
    async () => {
      const path = await makeZip('a.zip', { 'a.vkf': companyBytes() });
      writeFileSync(path, readFileSync(path).subarray(0, 9000));
      return path;
    },
    /^Failed to open backup archive: /,
    damaged,
  ],
  [
    'an archive with one wrong bit and no checksum of ours',
    async () => {
      const archive = new ZipFile();
      archive.addBuffer(companyBytes(), 'a.vkf', { compress: false });
      archive.end();
      await pipeline(archive.outputStream, createWriteStream(at('a.zip')));
      return patch(at('a.zip'), (bytes) => bytes.write('C', bytes.indexOf('Asha')));
    },
    'Failed to extract database: the archive is damaged (wrong CRC-32 of a.vkf)',
    damaged,
  ],
  [
    'a database of another program',
    () => makeZip('a.zip', { 'borvik.sqlite': foreignDatabase() }),
    'This file is not a Borvik company file.',
    noBackup,
  ],
  [
    'an archive without a database first',
    () => makeZip('a.zip', { 'readme.txt': 'hello', 'a.vkf': companyBytes() }),
    'Extracted file from archive is not a valid SQLite database.',
    noBackup,
  ],
  [
    'an archive of side files',
    () => makeZip('a.zip', { 'backup-metadata.json': '{}', '__MACOSX/a.vkf': 'x', 'a.vkf-wal': 'x', '.DS_Store': 'x' }),
    'Backup archive does not contain any database files.',
    noBackup,
  ],
  [
    'an archive that climbs out of its folder',
    async () =>
      patch(await makeZip('a.zip', { 'a.vkf': companyBytes(), 'aa/evil': 'x' }), (bytes) => {
        for (let at = bytes.indexOf('aa/evil'); at >= 0; at = bytes.indexOf('aa/evil', at)) bytes.write('..', at);
      }),
    'Archive contains an unexpected/unsafe entry name: ../evil',
    noBackup,
  ],
  [
    'an archive with 51 entries',
    () =>
      makeZip('a.zip', {
        'a.vkf': companyBytes(),
        ...Object.fromEntries([...Array(50).keys()].map((i) => [`n${i}`, ''])),
      }),
    'Archive contains too many entries (>50); refusing as a possible zip bomb.',
    noBackup,
  ],
  [
    'an archive that unpacks to 12 GiB',
    async () =>
      patch(await makeZip('a.zip', { '1.ds_store': 'x', '2.ds_store': 'x', '3.ds_store': 'x' }), (bytes) => {
        const header = Buffer.from('PK\x01\x02', 'latin1');
        for (let at = bytes.indexOf(header); at >= 0; at = bytes.indexOf(header, at + 4)) {
          bytes.writeUInt32LE(0xfffffffe, at + 24);
        }
      }),
    bomb,
    noBackup,
  ],
  [
    'an archive cut short, of a company above 4 GiB',
    async () =>
      patch(await makeZip('a.zip', { 'a.vkf': companyBytes() }), (bytes) =>
        bytes.writeUInt32LE(0xfffffffe, bytes.indexOf('PK\x01\x02', 'latin1') + 24),
      ),
    /^Failed to extract database: /,
    damaged,
  ],
  [
    'an archive larger than the disk',
    async () => {
      vi.mocked(statfs).mockResolvedValueOnce({ bavail: 1, bsize: 4096 } as never);
      return makeZip('a.zip', { 'a.vkf': companyBytes() });
    },
    /disk is full/,
    'There is not enough room on the disk. Free some space on it and try again.',
  ],
  [
    'an archive with endless metadata',
    () => makeZip('a.zip', { 'backup-metadata.json': ' '.repeat(2 ** 20 + 1) }),
    bomb,
    noBackup,
  ],
  [
    'an archive whose company was changed',
    () => makeZip('a.zip', { 'backup-metadata.json': '{"databaseSha256":"00"}', 'a.vkf': companyBytes() }),
    'Extracted database does not match the checksum recorded in backup-metadata.json',
    damaged,
  ],
];

test.each(wrongFiles)('%s is refused and the open company stays untouched', async (_what, make, cause, words) => {
  const path = await make();
  const live = getRequiredDataSource();
  const report = await restoreBackupArchive(path);
  expect(report).toMatchObject({ success: false, message: `${words} Your data was not changed.` });
  expect(report.steps.at(-1)?.detail ?? '').toEqual(typeof cause === 'string' ? cause : expect.stringMatching(cause));
  expect(getRequiredDataSource()).toBe(live);
  expect(parties()).toEqual(['Asha']);
  expect(readdirSync(dataFolder()).filter((name) => name.startsWith('.'))).toEqual([]);
});

test('metadata that is no JSON restores without a checksum', async () => {
  const path = await makeZip('a.zip', { 'backup-metadata.json': '{', 'a.vkf': companyBytes() });
  const report = await restoreBackupArchive(path);
  expect(report.success).toBe(true);
  expect(report.steps[1]).toMatchObject({ step: 'parse-metadata', ok: false });
});

test('the old company opens again when its replacement cannot take its place or does not open', async () => {
  await createBackupArchive(at('a.zip'));
  await restoreBackupArchive(at('a.zip'));
  const kept = copies();
  addParty('Bela');
  const place = vi.spyOn(safeCopy, 'replaceDatabaseFile').mockImplementationOnce(() => {
    throw new Error('EBUSY');
  });
  const unplaced = await restoreBackupArchive(at('a.zip'));
  expect(unplaced.message).toBe(
    'Another program is using the company file. Close that program and try again. Your data was not changed.',
  );
  expect(parties()).toEqual(['Asha', 'Bela']);
  place.mockRestore();

  vi.spyOn(openCompany, 'reconnectDataSource').mockRejectedValueOnce(new Error('disk I/O error'));
  const unopened = await restoreBackupArchive(at('a.zip'));
  expect(unopened.message).toBe('Borvik could not open this backup. Your data was not changed.');
  expect(unopened.steps.at(-1)).toEqual({ step: 'rollback', ok: true });
  expect(copies()).toEqual(kept);
  expect(parties()).toEqual(['Asha', 'Bela']);
});

test.each(['kb_names', 'urp_users'])(
  'when %s cannot be read after the swap, the old company is back with its user and settings',
  async (table) => {
    const setDecimals = (places: string) =>
      getRequiredDataSource().run(
        "UPDATE kb_settings SET setting_value = ? WHERE setting_key = 'BORVIK.AMOUNTDECIMALNUMBER'",
        places,
      );
    setDecimals('4');
    await createBackupArchive(at('a.zip'));
    setDecimals('3');
    addParty('Bela');
    refreshUtilitySettingsFromDb(getRequiredDataSource());
    setCurrentLoggedUser({ userId: 1, roleId: 1, userName: 'Owner' });
    const { reconnectDataSource } = openCompany;
    vi.spyOn(openCompany, 'reconnectDataSource').mockImplementationOnce(async (path) => {
      const restored = await reconnectDataSource(path);
      restored.db.exec(`ALTER TABLE ${table} RENAME TO lost`);
      return restored;
    });

    const { steps, ...told } = await restoreBackupArchive(at('a.zip'));
    expect(told).toEqual({
      success: false,
      message: 'Borvik could not open this backup. Your data was not changed.',
    });
    expect(steps.slice(-3).map(({ step, ok }) => [step, ok])).toEqual([
      ['atomic-replace', true],
      ['reconnect-and-smoke-query', false],
      ['rollback', true],
    ]);
    expect(getUtilitySettings().getAmountDecimal()).toBe(3);
    expect(getCurrentLoggedUser()).toMatchObject({ userName: 'Owner' });
    addParty('Chand');
    await openCompany.reconnectDataSource(at('borvik.sqlite'));
    expect(parties()).toEqual(['Asha', 'Bela', 'Chand']);
    expect(
      readdirSync(dataFolder())
        .filter((name) => !name.endsWith('-journal'))
        .sort(),
    ).toEqual(['a.zip', 'backups', 'borvik.sqlite']);
    expect(readdirSync(at('backups'))).toEqual([]);
  },
);

test('a rollback that fails is not told as done, and the old company is where the message says', async () => {
  await createBackupArchive(at('a.zip'));
  addParty('Bela');
  const failure = new Error('disk I/O error');
  vi.spyOn(openCompany, 'reconnectDataSource').mockRejectedValueOnce(failure).mockRejectedValueOnce(failure);
  const { message } = await restoreBackupArchive(at('a.zip'));
  const kept = copies()[0]!.path;
  expect(message).toBe(`Borvik could not open this backup. Your data is safe in "${kept}".`);
  expect((await restoreBackupArchive(kept)).success).toBe(true);
  expect(parties()).toEqual(['Asha', 'Bela']);
});

test('a copy that an earlier restore left never takes the place of a company', async () => {
  await createBackupArchive(at('a.zip'));
  await restoreBackupArchive(at('a.zip'));
  getRequiredDataSource().destroy();
  rmSync(at('borvik.sqlite'));
  vi.spyOn(openCompany, 'reconnectDataSource').mockRejectedValueOnce(new Error('disk I/O error'));
  const kept = copies();
  expect((await restoreBackupArchive(at('a.zip'))).steps.at(-1)).toEqual({
    step: 'rollback',
    ok: false,
    detail: 'No pre-restore backup was available to roll back to.',
  });
  expect(copies()).toEqual(kept);
  expect(existsSync(at('borvik.sqlite'))).toBe(true);
});

test('a company that is too damaged to open is restored all the same, and kept as it is', async () => {
  await createBackupArchive(at('a.zip'));
  getRequiredDataSource().destroy();
  writeFileSync(at('borvik.sqlite'), 'nothing but noise');
  expect(await restoreBackupArchive(at('a.zip'))).toMatchObject({ success: true });
  expect(parties()).toEqual(['Asha']);
  expect(readFileSync(copies()[0]!.path, 'utf8')).toBe('nothing but noise');
});

const isWindows = process.platform === 'win32';

test.runIf(isWindows)('a company that another program has open is not replaced, and the message says so', async () => {
  await createBackupArchive(at('a.zip'));
  addParty('Bela');
  const otherProgram = new Database(at('borvik.sqlite'));
  const { success, message } = await restoreBackupArchive(at('a.zip'));
  otherProgram.close();
  expect(success).toBe(false);
  expect(message).toContain('Another program is using the company file.');
  expect(parties()).toEqual(['Asha', 'Bela']);
});

test.skipIf(isWindows)("the old company's unfinished journal is not played into the restored one", async () => {
  await createBackupArchive(at('a.zip'));
  getRequiredDataSource().db.pragma('journal_mode = WAL');
  const otherProgram = new Database(at('borvik.sqlite'));
  otherProgram.exec("INSERT INTO kb_names (full_name) VALUES ('Bela')");
  expect((await restoreBackupArchive(at('a.zip'))).success).toBe(true);
  otherProgram.close();
  expect(readdirSync(dataFolder()).filter((name) => /-(wal|shm|journal)/.test(name))).toEqual([]);
  expect(parties()).toEqual(['Asha']);
});

test('nobody stays signed in to a company that does not know them, and its own settings are in force', async () => {
  const ds = getRequiredDataSource();
  ds.run("INSERT INTO urp_users (user_name, user_role_id) VALUES ('Owner', 1)");
  ds.run("UPDATE kb_settings SET setting_value = '4' WHERE setting_key = 'BORVIK.AMOUNTDECIMALNUMBER'");
  const configureLock = vi.spyOn(getAppLock(), 'configure');
  await createBackupArchive(at('a.zip'));

  setCurrentLoggedUser({ userId: 1, roleId: 1, userName: 'Owner' });
  await restoreBackupArchive(at('a.zip'));
  expect(getCurrentLoggedUser()).toMatchObject({ userName: 'Owner' });
  expect(getUtilitySettings().getAmountDecimal()).toBe(4);
  expect(configureLock).toHaveBeenCalledTimes(1);

  for (const stranger of [
    { userId: 1, roleId: 1, userName: 'Somebody' },
    { userId: 2, roleId: 1, userName: 'Owner' },
  ]) {
    setCurrentLoggedUser(stranger);
    await restoreBackupArchive(at('a.zip'));
    expect(getCurrentLoggedUser()).toBeUndefined();
  }
});

/** On Linux, also those that are deleted and go on filling the drive. */
function openFiles(): string {
  const paths = readdirSync('/proc/self/fd').map((file) => {
    try {
      return readlinkSync(`/proc/self/fd/${file}`);
    } catch {
      return '';
    }
  });
  return paths.join();
}

test('a drive that fills up during a backup has its room back at once', async () => {
  vi.mocked(createWriteStream).mockReturnValueOnce(
    new Writable({ write: (_bytes, _encoding, done) => done(new Error('ENOSPC: no space left on device')) }) as never,
  );
  expect(await createBackupArchive(at('stick/a.zip'))).toEqual({
    success: false,
    message: expect.stringContaining('not enough room'),
  });
  expect(readdirSync(at('stick'))).toEqual([]);
  // Windows would not have deleted them.
  if (process.platform === 'linux') expect(openFiles()).not.toContain(at('stick'));
});

test('a backup that fails leaves the good one of that name, and never takes the place of the company', async () => {
  await createBackupArchive(at('a.zip'));
  const good = readFileSync(at('a.zip'));
  const ds = getRequiredDataSource();
  ds.db.pragma('foreign_keys = OFF');
  ds.run("INSERT INTO kb_names (full_name, name_group_id) VALUES ('Bela', 999)");
  expect(await createBackupArchive(at('a.zip'))).toEqual({
    success: false,
    message:
      'Failed to create a verified database snapshot: Backup snapshot failed verification (integrity_check=ok, foreign_key_violations=1)',
  });
  expect((await createBackupArchive(at('borvik.sqlite'))).success).toBe(false);
  expect(readFileSync(at('a.zip')).equals(good)).toBe(true);
  ds.destroy();
  expect(readdirSync(dataFolder()).sort()).toEqual(['a.zip', 'borvik.sqlite']);
});
