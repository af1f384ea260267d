import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import type { Desktop } from '@desktop/types';
import { appDir } from '@main/app-folders';
import { registerCompany, removeCompanyEntry } from '@main/companies/company-list';
import { autoBackupDir } from '@main/company-file/auto-backup-files';
import { createBackupArchive } from '@main/company-file/backup-archive';
import { createCloseBookBackup } from '@main/company-file/close-book-backups';
import { initDataSource, reconnectDataSource } from '@main/company-file/open-company';
import { originNoteOf } from '@main/company-file/origin-notes';
import { listSafetyCopies } from '@main/company-file/safety-copies';
import { getRequiredDataSource } from '@main/db/data-source';
import { MANUAL_BACKUP_LAST_KEY } from '@main/repositories/settings/key-kinds';
import { writeSettings } from '@main/repositories/settings/settings-store';
import { runAutoBackupIfDue, startAutoBackupScheduler } from '@main/services/auto-backup';
import { AUTO_BACKUP_KEYS } from '@main/services/backup-status';
import { startFakeDesktop } from '@main/testing/fake-desktop';
import { installForTests } from '@main/testing/installation';
import { ask } from '@main/testing/open-company';
import type { BackupResult } from '@shared/ipc/operations/backup';
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { registerIpcHandlers } from '../register';

const dataFolder = installForTests();
const at = (...names: string[]) => join(dataFolder(), ...names);
const chooseSavePath = vi.fn<Desktop['chooseSavePath']>();
const answerQuestion = vi.fn<Desktop['ask']>();
startFakeDesktop({ chooseSavePath, ask: answerQuestion });
beforeAll(registerIpcHandlers);
beforeEach(async () => {
  chooseSavePath.mockReset();
  answerQuestion.mockReset().mockResolvedValue({ button: 1, checkboxChecked: false });
  await initDataSource();
});

const NOW = new Date(2025, 2, 10, 9, 5, 7);
const set = (key: string, value: string) => writeSettings(getRequiredDataSource(), [{ key, value }]);
const addParty = (name: string) =>
  getRequiredDataSource().run(
    "INSERT INTO kb_names (full_name, name_type, date_created) VALUES (?, 1, '2020-01-01')",
    name,
  );
const status = async () => (await ask('BACKUP_STATUS_GET')).data!;
const closeBook = () => ask('CLOSE_BOOK_RUN', { closingDate: '2024-12-31' });

test.each([
  ['1', '2', '', true],
  ['true', '2', '', false],
  ['1', '2.9', '2025-03-08 23:59:59', true],
  ['1', '2', '2025-03-09 00:00:00', false],
  ['1', '0', '2025-03-04 09:00:00', false],
  ['1', 'abc', '2025-03-03 08:00:00', true],
  ['1', '30', '2030-01-01T00:00:00.000Z', true],
  ['1', '30', 'never', true],
])('switch %j, period %j, last %j: an automatic backup is due: %s', async (enabled, period, last, isDue) => {
  set(AUTO_BACKUP_KEYS.enabled, enabled);
  set(AUTO_BACKUP_KEYS.periodDays, period);
  set(AUTO_BACKUP_KEYS.last, last);
  expect(await runAutoBackupIfDue(NOW)).toBe(isDue ? at('AutoBackups', 'auto-backup-20250310-090507.zip') : null);
  expect(await runAutoBackupIfDue(NOW)).toBeNull();
});

test('the scheduler checks after a minute and then on every hour since the start', async () => {
  vi.useFakeTimers({ now: NOW, toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  const [minute, hour] = [60_000, 3_600_000];
  async function expectBackupAfter(time: number): Promise<void> {
    await vi.advanceTimersByTimeAsync(NOW.getTime() + time - Date.now());
    const due = new Date().toISOString();
    await vi.waitFor(async () => expect((await status()).lastBackupAt).toBe(due), { timeout: 10_000 });
  }
  set(AUTO_BACKUP_KEYS.enabled, '1');
  set(AUTO_BACKUP_KEYS.periodDays, '1');
  const otherTimers = vi.getTimerCount();
  startAutoBackupScheduler();
  startAutoBackupScheduler();
  expect(vi.getTimerCount()).toBe(otherTimers + 2);
  await expectBackupAfter(minute);
  // The first check of the next day.
  await expectBackupAfter(15 * hour);
  expect((await status()).backups).toHaveLength(2);
});

test('the status says how the last automatic backup failed, until the next one is written', async () => {
  set(AUTO_BACKUP_KEYS.enabled, '1');
  const inItsPlace = at('AutoBackups', 'auto-backup-20250310-090507.zip');
  mkdirSync(join(inItsPlace, 'folder'), { recursive: true });
  expect(await runAutoBackupIfDue(NOW)).toBeNull();
  expect((await status()).autoFailure).toEqual({ at: NOW.toISOString(), message: expect.any(String) });
  rmSync(inItsPlace, { recursive: true });
  await runAutoBackupIfDue(NOW);
  expect((await status()).autoFailure).toBeNull();
});

test('the newest seven automatic backups are kept, listed and can be restored', async () => {
  mkdirSync(at('AutoBackups'));
  for (let day = 1; day <= 9; day++) writeFileSync(at('AutoBackups', `auto-backup-2025020${day}-120000.zip`), '');
  writeFileSync(at('AutoBackups', 'auto-backup-20250101-120000.ZIP'), '');
  // Made while the clock was wrong: it must not outlive those to come.
  writeFileSync(at('AutoBackups', 'auto-backup-20990101-120000.zip'), '');
  set(AUTO_BACKUP_KEYS.enabled, '1');
  await runAutoBackupIfDue(NOW);

  const { backups, ...rest } = await status();
  expect(readdirSync(at('AutoBackups'))).toHaveLength(8);
  expect(backups.map(({ fileName }) => fileName.slice(16, 20)).join()).toBe('0310,0209,0208,0207,0206,0205,0204');
  expect([backups[0]!.createdAt, rest.lastBackupAt]).toEqual([NOW.toISOString(), NOW.toISOString()]);
  expect(rest.lastBackupKind).toBe('auto');
  set(MANUAL_BACKUP_LAST_KEY, '2025-03-10 09:05:07');
  expect((await status()).lastBackupKind).toBe('manual');
  expect(await ask('BACKUP_RESTORE', backups[0]!.path)).toMatchObject({ success: true });

  const folders = ['BORVIK.SQLITE', 'My.Shop.vkf', 'con.vkf'].map((file) => basename(autoBackupDir(at(file))));
  expect(folders).toEqual(['AutoBackups', 'My.Shop', 'company']);
});

test('companies whose files have the same name each have their own automatic backups', async () => {
  const [last, present] = [at('2025', 'Shop.vkf'), at('2026', 'Shop.vkf')];
  const open = async (file: string) => {
    await reconnectDataSource(file);
    set(AUTO_BACKUP_KEYS.enabled, '1');
  };
  registerCompany(dataFolder(), 'Last year', last);
  registerCompany(dataFolder(), 'This year', present);
  await open(last);
  addParty('Asha');
  const lastYears = await runAutoBackupIfDue(NOW);
  await open(present);
  addParty('Bela');
  const days = [11, 13, 15, 17, 19, 21, 23, 25];
  for (const day of days) await runAutoBackupIfDue(new Date(2025, 2, day));
  expect((await status()).backups.map(({ fileName }) => fileName.slice(18, 20)).join()).toBe('25,23,21,19,17,15,13');
  const { success, message } = await ask('BACKUP_RESTORE', lastYears!);
  expect([success, message]).toEqual([false, expect.stringContaining(`another company, "Last year" (${last})`)]);
  expect(await ask('DATABASE_IMPORT_FILE', lastYears!)).toMatchObject({ success: true });

  // Older releases did not write down whose a backup is.
  const unmarked = join(dirname(lastYears!), 'auto-backup-20240101-120000.zip');
  writeFileSync(unmarked, '');
  const mayBeOf = async () =>
    (await status()).backups.filter((backup) => backup.mayBeOf).map(({ path, mayBeOf }) => [path, mayBeOf]);
  expect(await mayBeOf()).toEqual([[unmarked, `"Last year" (${last})`]]);

  // A company whose file is away is still another one. One that is not listed either may have been moved here.
  rmSync(last);
  expect((await mayBeOf()).map(([path]) => path)).toEqual([unmarked]);
  expect(await ask('BACKUP_RESTORE', lastYears!)).toMatchObject({ success: false });
  removeCompanyEntry(dataFolder(), 'Last year');
  expect(await mayBeOf()).toEqual([[lastYears, last]]);
  expect(await ask('BACKUP_RESTORE', lastYears!)).toMatchObject({ success: true });
});

test.runIf(process.platform === 'linux')('a place where nothing may be written is named as that', async () => {
  chooseSavePath.mockResolvedValue('/proc/backup.zip');
  const message = expect.stringContaining('Borvik may not write to this place.');
  expect(await ask('BACKUP_CREATE')).toEqual({ success: false, message });
  expect(await ask('CREATE_DUMP_DB_FILE')).toEqual({ success: false, message });
});

test('neither a backup nor a dump takes the place of a company, and only a written backup is noted', async () => {
  writeFileSync(at('other.sqlite'), 'another company');
  registerCompany(dataFolder(), 'Other', at('other.sqlite'));
  for (const path of [at('borvik.sqlite'), at('other.sqlite'), undefined]) {
    chooseSavePath.mockResolvedValue(path);
    expect(await ask('BACKUP_CREATE')).toMatchObject({ success: false });
    expect(await ask('CREATE_DUMP_DB_FILE')).toMatchObject({ success: false });
  }
  expect(readFileSync(at('other.sqlite'), 'utf8')).toBe('another company');
  expect((await status()).lastBackupAt).toBeNull();
  chooseSavePath.mockResolvedValue(at('new folder', 'a.zip'));
  expect(await ask('BACKUP_CREATE')).toMatchObject({ success: true });
  expect((await status()).lastBackupKind).toBe('manual');
});

test('a backup is proposed under the name of its company where there are several', async () => {
  registerCompany(dataFolder(), 'Asha: shop', at('borvik.sqlite'));
  const proposed = async (request: 'BACKUP_CREATE' | 'CREATE_DUMP_DB_FILE') => {
    await ask(request);
    return chooseSavePath.mock.lastCall![0].proposedName.replace(/\d{4}-\d\d-\d\d/, 'DAY');
  };
  expect(await proposed('BACKUP_CREATE')).toBe('Borvik-Backup-DAY.zip');
  registerCompany(dataFolder(), 'Other', at('other.sqlite'));
  expect(await proposed('BACKUP_CREATE')).toBe('Borvik-Backup-DAY Asha shop.zip');
  expect(await proposed('CREATE_DUMP_DB_FILE')).toBe('Borvik-Dump-DAY Asha shop.sqlite');
});

test('a restore takes no path that is relative or inside the program', async () => {
  for (const path of ['a.zip', join(appDir, 'package.json')]) {
    expect((await ask('DATABASE_IMPORT_FILE', path)).message).toMatch(/^Rejected: /);
  }
  expect(await ask('BACKUP_RESTORE', '')).toEqual({ success: false, message: 'Restore canceled' });
});

test('a close waits for what is running, and nothing new starts during a close or a restore', async () => {
  set(AUTO_BACKUP_KEYS.enabled, '1');
  let choose = (_path: string) => {};
  chooseSavePath.mockReturnValue(
    new Promise((chosen) => {
      choose = chosen;
    }),
  );
  const backup = ask('BACKUP_CREATE');
  const closing = closeBook();
  expect(await closeBook()).toMatchObject({ code: 'BUSY_CLOSING_BOOK' });
  expect(await runAutoBackupIfDue()).toBeNull();
  choose(at('a.zip'));
  expect(await backup).toMatchObject({ success: true });
  const { ok, backupPath } = await closing;
  expect([ok, (await ask('CLOSE_BOOK_BACKUPS_GET')).data]).toMatchObject([true, [{ path: backupPath }]]);

  const restoring = ask('BACKUP_RESTORE', backupPath);
  expect(await runAutoBackupIfDue()).toBeNull();
  expect(await restoring).toMatchObject({ success: true });
  // The backup wrote its time before the close made its copy.
  expect((await status()).lastBackupKind).toBe('manual');
  expect(existsSync(at('AutoBackups'))).toBe(false);
});

test('a copy that fails its check stops the close, and is not left to be restored', async () => {
  getRequiredDataSource().db.exec(
    "PRAGMA foreign_keys = OFF; INSERT INTO kb_names (full_name, name_group_id) VALUES ('Bela', 999)",
  );
  expect(await closeBook()).toEqual({ ok: false, step: 'backup', error: expect.stringContaining('verification') });
  expect(existsSync(at('backups'))).toBe(false);
});

test("another company's pre-close copy is neither listed nor restored; one without a note still is", async () => {
  const copyOf = async (file: string, day: string) => {
    mkdirSync(dirname(file), { recursive: true });
    (await initDataSource(file, { setActive: false })).destroy();
    return createCloseBookBackup(file, day);
  };
  const neighbours = await copyOf(at('other.vkf'), '2021-12-31');
  const namesakes = await copyOf(at('elsewhere', 'borvik.sqlite'), '2022-12-31');
  addParty('Asha');
  const unnoted = await createCloseBookBackup(at('borvik.sqlite'), '2020-12-31');
  rmSync(originNoteOf(unnoted));
  const { backupPath } = await closeBook();
  expect((await ask('CLOSE_BOOK_BACKUPS_GET')).data!.map(({ path }) => path)).toEqual([backupPath, unnoted]);

  cpSync(at('backups'), at('drive', 'backups'), { recursive: true });
  const onDrive = (path: string) => at('drive', 'backups', basename(path));
  for (const path of [neighbours, namesakes, onDrive(neighbours)]) {
    expect((await ask('BACKUP_RESTORE', path)).message).toContain('belongs to another company');
  }
  expect(listSafetyCopies(at('borvik.sqlite')).length > 0).toBe(false);
  for (const path of [unnoted, onDrive(backupPath!)]) {
    expect(await ask('BACKUP_RESTORE', path)).toMatchObject({ success: true });
  }
});

test('a backup from another computer replaces an empty company or its own books, and becomes one beside others', async () => {
  const names = () =>
    getRequiredDataSource()
      .all<{ full_name: string }>('SELECT full_name FROM kb_names WHERE name_type = 1')
      .map(({ full_name }) => full_name);
  const made = (year: number) => getRequiredDataSource().run('UPDATE kb_names SET date_created = ?', `${year}-01-01`);

  await reconnectDataSource(at('old computer', 'Big Traders.vkf'));
  addParty('Asha');
  made(2020);
  await createBackupArchive(at('a.zip'));
  await reconnectDataSource(at('borvik.sqlite'));
  rmSync(at('old computer'), { recursive: true });

  made(2026);
  expect(await ask('BACKUP_RESTORE', at('a.zip'))).toMatchObject({ success: true });
  addParty('Bela');
  expect(await ask('BACKUP_RESTORE', at('a.zip'))).toMatchObject({ success: true });
  expect([names(), answerQuestion.mock.calls]).toEqual([['Asha'], []]);

  made(2026);
  expect((await ask('BACKUP_RESTORE', at('a.zip'))).message).toContain('other books');
  answerQuestion.mockResolvedValue({ button: 0, checkboxChecked: false });
  addParty('Bela');
  const { company } = (await ask('BACKUP_RESTORE', at('a.zip'))) as BackupResult;
  expect(names()).toEqual(['Asha', 'Bela']);
  await reconnectDataSource(company!.path);
  expect(names()).toEqual(['Asha']);
});

test("a backup comes back from a second computer, though its company's place is another one's here", async () => {
  const made = (year: number) => getRequiredDataSource().run('UPDATE kb_names SET date_created = ?', `${year}-01-01`);
  const [theirs, shop, backup] = [at('theirs.sqlite'), at('shop.vkf'), at('a.zip')];
  await reconnectDataSource(theirs);
  made(2020);
  await createBackupArchive(backup);
  await reconnectDataSource(shop);
  addParty('Asha');
  made(2020);
  // The company that it names lies on the flash drive that brought it.
  expect(await ask('BACKUP_RESTORE', backup)).toMatchObject({ success: true });

  addParty('Asha');
  registerCompany(dataFolder(), 'Theirs', theirs);
  expect((await ask('BACKUP_RESTORE', backup)).message).toContain('belongs to another company, "Theirs"');

  await reconnectDataSource(theirs);
  made(2026);
  await reconnectDataSource(shop);
  expect(await ask('BACKUP_RESTORE', backup)).toMatchObject({ success: true });
});
