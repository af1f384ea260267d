/*
 * Drives the company requests through answerRequest and checks both the reply and what is left on
 * disk. The company files are real ones in a test data folder, while the desktop, and in some
 * tests the clock or one file operation, is faked. Tests that need an open company call start
 * first, and call it again where the program would relaunch. The variable chosenFile stands for
 * the user's pick in the file dialog; it is shared by the tests and not reset between them, so a
 * test sets it before a request that asks for a file.
 */
import { chmodSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { getAppLock } from '@main/access/app-lock';
import { hashPasscode } from '@main/access/passcodes';
import { copyModernOwnedFilesOnce, makeOwnFolder } from '@main/companies/own-files';
import { initLegacyImportState, legacyUserDataDir } from '@main/companies/previous-generation';
import { registerOpenCompany } from '@main/companies/register-open-company';
import { createBackupArchive } from '@main/company-file/backup-archive';
import { createCloseBookBackup } from '@main/company-file/close-book-backups';
import { readPointer, writePointer } from '@main/company-file/company-folders';
import { inspectCompanyFile } from '@main/company-file/inspect-company';
import { getActiveDatabasePath, initDataSource } from '@main/company-file/open-company';
import * as safeCopy from '@main/company-file/safe-copy';
import { createSafetyCopy } from '@main/company-file/safety-copies';
import { DataSource, getDataSource, getRequiredDataSource } from '@main/db/data-source';
import { toForwardSlashes } from '@main/support/files';
import { startFakeDesktop } from '@main/testing/fake-desktop';
import { installForTests } from '@main/testing/installation';
import { MyDate } from '@shared/format/my-date';
import type { OperationName } from '@shared/ipc/catalogue';
import type { Answer, Operation } from '@shared/ipc/operations';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { answerRequest } from '../registry';
import { registerCompanyIpcHandlers } from '.';

const dataFolder = installForTests();
/**
 * Forward slashes are the form in which the replies and the pointer carry paths, so comparisons
 * with these hold on Windows too.
 */
const companies = (...names: string[]) => toForwardSlashes(join(dataFolder(), 'BusinessNames', ...names));
const relaunch = vi.fn();
let chosenFile: string | undefined;

/**
 * Name ties the arguments and the reply type to one operation. The cast itself checks nothing at
 * run time; the shape of a reply is proved only by the expectations.
 */
const request = <Name extends OperationName>(name: Name, ...args: Parameters<Operation<Name>>) =>
  answerRequest(name, args, 1) as Promise<Answer<Name>>;

async function listed() {
  const list = await request('COMPANY_LIST');
  return list.success ? list.companies : [];
}

/** What the program does when it starts. */
async function start(): Promise<void> {
  // Comes before the database is opened and the company registered, so it sees the data folder as
  // the previous run left it.
  initLegacyImportState(dataFolder(), legacyUserDataDir());
  const ds = await initDataSource();
  // Needs initDataSource to have run: the active path is asserted to be there, not checked.
  registerOpenCompany(dataFolder(), getActiveDatabasePath()!, ds);
}

/** A company file changed while it is not open. */
function change(path: string, ...statements: [sql: string, ...values: unknown[]][]): void {
  const ds = new DataSource(path);
  for (const [sql, ...values] of statements) ds.run(sql, ...values);
  // No handle may stay open on the file, because the requests that follow move, copy or overwrite
  // it, which Windows refuses for a file in use.
  ds.destroy();
}

beforeAll(registerCompanyIpcHandlers);
beforeEach(() => {
  // The dialog reads chosenFile when it is called, so a test can change the pick without starting
  // the desktop again. Undefined is a cancelled dialog.
  startFakeDesktop({ chooseFile: async () => chosenFile, relaunch });
  // The same mock serves the whole file; without this, relaunches of earlier tests would be
  // counted too.
  relaunch.mockClear();
});

test('a company is created, opened, renamed, backed up, restored beside itself and deleted', async () => {
  await start();
  // The blanks around the name are dropped before it is used, so the second request below, without
  // them, meets the same name and is refused.
  const created = await request('COMPANY_CREATE', { name: ' Asha & Sons ', phone: '+91 98765-43210', email: '' });
  expect(created).toEqual({ success: true, name: 'Asha & Sons', path: companies('Asha & Sons.vkf') });
  expect(await request('COMPANY_CREATE', { name: 'Asha & Sons' })).toEqual({
    success: false,
    message: 'This Business name already exists. Create a new Business Name',
  });
  // Creating a company only lists it; the one opened by start stays current.
  expect((await listed()).map(({ name, current }) => [name, current])).toEqual([
    ['borvik', true],
    ['Asha & Sons', false],
  ]);

  // The clock is faked before the request, since the relaunch is put off by a timer. The reply
  // comes first, with the data source already closed, and the relaunch follows within 200 ms,
  // which leaves time for the reply to reach the window.
  vi.useFakeTimers();
  expect(await request('COMPANY_OPEN', { name: 'Asha & Sons' })).toMatchObject({ success: true, relaunching: true });
  expect(getDataSource()?.isInitialized).toBe(false);
  expect(relaunch).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(relaunch).toHaveBeenCalledTimes(1);
  vi.useRealTimers();
  // Plays the relaunched program, which must now find the newly chosen company.
  await start();
  expect(getActiveDatabasePath()).toBe(companies('Asha & Sons.vkf'));
  expect(getRequiredDataSource().all('SELECT firm_id, firm_name, firm_phone, firm_email FROM kb_firms')).toEqual([
    { firm_id: 1, firm_name: 'Asha & Sons', firm_phone: '+91 98765-43210', firm_email: '' },
  ]);
  expect(await request('COMPANY_OPEN', { name: 'Asha & Sons' })).toMatchObject({ alreadyOpen: true });
  // Renames the entry in the list only. The firm inside and the file keep "Asha & Sons", which is
  // why the restored copy below is called after that and not after "Asha".
  expect(await request('COMPANY_RENAME', { oldName: 'Asha & Sons', newName: 'Asha' })).toEqual({ success: true });

  await createBackupArchive(join(dataFolder(), 'monday.zip'));
  chosenFile = join(dataFolder(), 'monday.zip');
  const restored = await request('COMPANY_RESTORE_BACKUP');
  const copy = `Copy ${MyDate.getDate('d/m/y')}: Asha & Sons`;
  expect(restored).toMatchObject({ success: true, name: copy });
  // The digits keep the restored file apart from "Asha & Sons.vkf", which is still in the same
  // folder.
  expect((restored as { path: string }).path).toMatch(/Asha & Sons\d{13}\.vkf$/);

  expect(await request('COMPANY_DELETE', { name: 'Asha' })).toMatchObject({
    message: 'This company is open. Open another company first, then delete this one.',
  });
  const deleted = await request('COMPANY_DELETE', { name: copy });
  // Deleting moves the file to the bin folder and tells where it is kept, so the user can still
  // get it back.
  expect(deleted).toMatchObject({ success: true, keptAt: expect.stringContaining('/bin/Asha & Sons') });
  expect(existsSync((deleted as { keptAt: string }).keptAt)).toBe(true);
  expect((await listed()).map(({ name }) => name)).toEqual(['borvik', 'Asha']);
  // The exact listing also proves that neither the restored copy nor a journal beside it stayed
  // behind.
  expect(readdirSync(companies()).sort()).toEqual([
    'Asha & Sons.vkf',
    'CompanyList.json',
    'currentDB.txt',
    'v8-import.json',
  ]);
});

test('whoever looks into the copy from before a close works in a company of its own', async () => {
  await start();
  const live = getActiveDatabasePath()!;
  // The firm name is what the opened copies are called after, so it has to be written before they
  // are made.
  getRequiredDataSource().run("INSERT INTO kb_firms (firm_name) VALUES ('Asha Stores')");
  // Both kinds of copy must behave alike. They are given as functions so that the second is made
  // only in its own round.
  for (const make of [() => createCloseBookBackup(live, '2026-06-30'), () => createSafetyCopy(live)]) {
    chosenFile = await make();
    const before = readFileSync(chosenFile);
    const { name, path } = (await request('COMPANY_OPEN_FILE')) as { name: string; path: string };
    expect(path).toContain(companies());
    expect(name).toBe(`Copy ${MyDate.getDate('d/m/y')}: Asha Stores`);
    const copies = (await listed()).filter(({ isCopy }) => isCopy);
    expect(copies).toMatchObject([{ name }]);
    // Writes to the company that was made from the copy. The chosen file must stay the same byte
    // for byte, or the books from before the close would be lost by looking at them.
    change(path, ["UPDATE kb_firms SET firm_name = 'Changed'"]);
    expect(readFileSync(chosenFile).equals(before)).toBe(true);
    expect((await listed()).map((company) => company.path)).not.toContain(toForwardSlashes(chosenFile));
    // Both rounds produce the same name and expect exactly one copy in the list, so the first has
    // to be gone before the second begins.
    expect(await request('COMPANY_DELETE', { name })).toMatchObject({ success: true });
  }
});

test('what cannot be opened, added or restored is refused in words and leaves no file', async () => {
  await start();
  for (const content of ['hello', '']) {
    chosenFile = join(dataFolder(), 'text.vkf');
    writeFileSync(chosenFile, content);
    expect(await request('COMPANY_OPEN_FILE')).toEqual({
      success: false,
      message: 'This file is not a Borvik company file.',
    });
    expect(await request('COMPANY_RESTORE_BACKUP')).toEqual({
      success: false,
      message: 'This backup could not be restored as a company: This file is not a backup of Borvik.',
    });
    // A refused file belongs to the user and must be left as it was, after both attempts.
    expect(readFileSync(chosenFile, 'utf8')).toBe(content);
  }
  chosenFile = undefined;
  expect(await request('COMPANY_OPEN_FILE')).toEqual({ success: false, canceled: true, message: 'Canceled' });
  expect(await request('COMPANY_CREATE', { name: '???' })).toMatchObject({
    message: 'Please remove invalid characters from your file name.',
  });
  // The letter is what fails here: the first test shows that a plus sign, a blank and a hyphen are
  // accepted.
  expect(await request('COMPANY_CREATE', { name: 'A', phone: '12345x' })).toMatchObject({
    message: 'Please enter a valid phone number.',
  });
  expect(await request('COMPANY_CREATE', { name: 'A', email: 'a@b' })).toMatchObject({
    message: 'Please enter a valid email address.',
  });
  expect(await request('COMPANY_OPEN', { name: 'Nobody' })).toMatchObject({
    message: 'That company is no longer in the list.',
  });
  // No refused request may leave a file among the companies. The rejected text.vkf lies one folder
  // higher and so does not appear here.
  expect(readdirSync(companies()).sort()).toEqual(['CompanyList.json', 'currentDB.txt', 'v8-import.json']);
  expect(await listed()).toHaveLength(1);
});

test('a company whose file is gone stays in the list until it is removed from it', async () => {
  await start();
  await request('COMPANY_CREATE', { name: 'Shop' });
  // Removed behind the program's back, so the list still names a file that is not there.
  rmSync(companies('Shop.vkf'));
  expect(await request('COMPANY_OPEN', { name: 'Shop' })).toEqual({
    success: false,
    fileMissing: true,
    message: `The file of "Shop" was not found at ${companies('Shop.vkf')}. It stays in the list; reconnect the drive or folder, or use "Remove from list".`,
  });
  // The next start would look for it: the open company takes its place.
  writePointer(dataFolder(), companies('Shop.vkf'));
  // With no file to move to the bin, deleting just drops the entry, and keptAt is null.
  expect(await request('COMPANY_DELETE', { name: 'Shop' })).toEqual({ success: true, keptAt: null });
  expect(await listed()).toHaveLength(1);
  expect(readPointer(dataFolder())).toBe(toForwardSlashes(join(dataFolder(), 'borvik.sqlite')));
});

test('a company that cannot be listed is not made', async () => {
  await start();
  rmSync(companies('CompanyList.json'));
  // A folder in the place of the list file makes access to it fail with EISDIR, while the company
  // folder itself stays writable.
  mkdirSync(companies('CompanyList.json'));
  expect(await request('COMPANY_CREATE', { name: 'Shop' })).toMatchObject({
    success: false,
    message: expect.stringContaining('Company creation failed. Please try again (EISDIR'),
  });
  // A file without an entry would never be shown to the user, and would stand in the way of the
  // name at the next attempt.
  expect(existsSync(companies('Shop.vkf'))).toBe(false);
});

test('only an administrator of the company, or else the app passcode, lets it be deleted', async () => {
  // Only the clocks are faked. Real timers go on running, so awaited work is not held up, while
  // the waiting time after wrong passcodes can be skipped by hand.
  vi.useFakeTimers({ toFake: ['Date', 'performance'] });
  await start();
  const shop = companies('Shop.vkf');
  await request('COMPANY_CREATE', { name: 'Shop' });
  const addUser = 'INSERT INTO urp_users (user_name, user_role_id, user_passcode, user_is_deleted) VALUES (?, ?, ?, ?)';
  // Switches on the company's own users. Of the three, only Owner may delete: Former owner has the
  // same role 1 but is marked as deleted, and Salesman has role 3.
  change(
    shop,
    ["UPDATE kb_settings SET setting_value = '1' WHERE setting_key = 'BORVIK.URPENABLED'"],
    [addUser, 'Former owner', 1, '1111', 1],
    [addUser, 'Owner', 1, await hashPasscode('2222'), 0],
    [addUser, 'Salesman', 3, '3333', 0],
  );
  const ask = { success: false, needsPasscode: 'urp' };
  expect(await request('COMPANY_DELETE', { name: 'Shop' })).toMatchObject(ask);
  // A deleted administrator, a user of another role and a passcode nobody has get the same answer,
  // so the reply does not tell which of them exists.
  for (const passcode of ['1111', '3333', 'x']) {
    expect(await request('COMPANY_DELETE', { name: 'Shop', passcode })).toEqual({ ...ask, message: 'Wrong passcode.' });
  }

  // With the three above this makes five wrong passcodes; after them even the right one, 2222, is
  // turned away.
  for (let attempt = 0; attempt < 2; attempt++) await request('COMPANY_DELETE', { name: 'Shop', passcode: 'x' });
  expect(await request('COMPANY_DELETE', { name: 'Shop', passcode: '2222' })).toMatchObject({
    ...ask,
    message: expect.stringContaining('Too many incorrect attempts.'),
  });
  // Half a minute on the faked clock ends the wait.
  vi.advanceTimersByTime(30_000);

  // Holds the good content, read before the file is overwritten, and is written back below.
  const damaged = readFileSync(shop);
  writeFileSync(shop, 'no longer a company');
  // From an unreadable file it cannot be told who its administrators are, so the right passcode
  // does not help either.
  expect(await request('COMPANY_DELETE', { name: 'Shop', passcode: '2222' })).toMatchObject({
    message: expect.stringContaining('could not be read, so it was not deleted'),
  });
  writeFileSync(shop, damaged);
  expect(await request('COMPANY_DELETE', { name: 'Shop', passcode: '2222' })).toMatchObject({ success: true });

  // Stall has no users switched on, so the question falls to the app passcode, and needsPasscode
  // changes from "urp" to "app".
  await request('COMPANY_CREATE', { name: 'Stall' });
  getAppLock().setPasscode('9999');
  getAppLock().configure(true, false);
  expect(await request('COMPANY_DELETE', { name: 'Stall' })).toMatchObject({ needsPasscode: 'app' });
  expect(await request('COMPANY_DELETE', { name: 'Stall', passcode: '8888' })).toMatchObject({
    message: 'Wrong passcode.',
  });
  expect(await request('COMPANY_DELETE', { name: 'Stall', passcode: '9999' })).toMatchObject({ success: true });
  // The lock is reached through getAppLock and outlives this test, so it is switched off again for
  // the next ones.
  getAppLock().configure(false, false);
  vi.useRealTimers();
});

test('a company whose journal cannot be deleted with it keeps its copy', async () => {
  await start();
  await request('COMPANY_CREATE', { name: 'Shop' });
  // Removes the company file and then fails, as when a journal beside it is held. The original is
  // gone by then, so the copy in the bin is the only one left and must not be cleaned up with the
  // error.
  vi.spyOn(safeCopy, 'removeDbFiles').mockImplementationOnce((path) => {
    rmSync(path);
    throw new Error('EBUSY');
  });
  const deleted = await request('COMPANY_DELETE', { name: 'Shop' });
  expect(deleted).toMatchObject({ success: true, keptAt: toForwardSlashes(join(dataFolder(), 'bin/Shop.vkf')) });
  expect(inspectCompanyFile(join(dataFolder(), 'bin/Shop.vkf'))).toBeNull();
});

// Only Windows refuses to remove a file that another program has open; elsewhere the deletion
// would simply succeed.
test.runIf(process.platform === 'win32')('a company that another program has open is not deleted', async () => {
  await start();
  await request('COMPANY_CREATE', { name: 'Shop' });
  const otherProgram = new DataSource(companies('Shop.vkf'));
  expect(await request('COMPANY_DELETE', { name: 'Shop' })).toEqual({
    success: false,
    message:
      'The company file could not be moved to the bin folder: "Shop.vkf" is open in another program. Close it there and try again.',
  });
  otherProgram.destroy();
  // The attempt that failed must not leave a copy in the bin; otherwise the company would exist
  // twice.
  expect(readdirSync(join(dataFolder(), 'bin'))).toEqual([]);
  expect(await request('COMPANY_DELETE', { name: 'Shop' })).toMatchObject({ success: true });
});

test('a company whose drive is pulled out while it is copied stays in the list', async () => {
  await start();
  await request('COMPANY_CREATE', { name: 'Shop' });
  // Takes the source away in the middle of the copy. Unlike a file that was already missing before
  // the request, this must not count as a mere removal from the list, since nothing has been kept.
  vi.spyOn(safeCopy, 'createVerifiedSqliteBackup').mockImplementationOnce(async (path) => {
    rmSync(path);
    throw new Error('disk I/O error');
  });
  expect(await request('COMPANY_DELETE', { name: 'Shop' })).toEqual({
    success: false,
    message: expect.stringContaining('could not be moved to the bin folder: The file cannot be reached.'),
  });
  expect((await listed()).map(({ name }) => name)).toContain('Shop');
});

test.skipIf(process.platform === 'win32')('nobody but its owner looks into the data folder', () => {
  // The mask drops the bits for the kind of file: 0o40700 for a folder becomes 0o700.
  const mode = (folder: string) => statSync(folder).mode & 0o777;
  const made = join(dataFolder(), 'a', 'b');
  makeOwnFolder(made, true);
  expect(mode(made)).toBe(0o700);
  // Opened up by hand. With true as second argument an existing folder keeps such a mode; with
  // false it is set back to 0o700.
  chmodSync(made, 0o755);
  makeOwnFolder(made, true);
  expect(mode(made)).toBe(0o755);
  makeOwnFolder(made, false);
  expect(mode(made)).toBe(0o700);
});

test('the companies and own files of the previous generation are copied, never changed', async () => {
  const legacy = join(dataFolder(), 'previous');
  // Has to be set before start, which asks for the folder of the previous generation.
  vi.stubEnv('BORVIK_V8_USERDATA_DIR', legacy);
  mkdirSync(join(legacy, 'BusinessNames/backups'), { recursive: true });
  writeFileSync(join(legacy, 'prefs.json'), '{}');
  writeFileSync(join(legacy, 'BusinessNames/backups/a.zip'), 'a');
  expect(copyModernOwnedFilesOnce(legacy, dataFolder())).toEqual(['prefs.json', 'BusinessNames/backups']);
  // The second call finds the work done and answers null, so later changes to the own files are
  // not overwritten.
  expect(copyModernOwnedFilesOnce(legacy, dataFolder())).toBeNull();
  expect(readFileSync(companies('backups/a.zip'), 'utf8')).toBe('a');

  const shop = join(legacy, 'BusinessNames/Shop.vkf');
  // Makes a real company file without making it the active one, and closes it so that it can be
  // changed and compared.
  (await initDataSource(shop, { setActive: false })).destroy();
  change(shop, ["INSERT INTO kb_names (full_name) VALUES ('Asha')"]);
  writeFileSync(join(legacy, 'text.vkf'), 'text');
  // One entry for each outcome: a sound company, a file that is gone and a file that is no
  // database.
  const list = { Shop: { path: shop }, Gone: { path: '/gone.vkf' }, Text: { path: join(legacy, 'text.vkf') } };
  writeFileSync(join(legacy, 'BusinessNames/CompanyList.json'), JSON.stringify(list));
  writeFileSync(join(legacy, 'BusinessNames/currentDB.txt'), shop);
  const before = readFileSync(shop);
  // This program's own list in its older form does not make it a later start.
  writeFileSync(companies('FileNames.json'), JSON.stringify({ Stall: '/stall.vkf' }));

  await start();
  // The status lists all three entries; that Text is no database comes out only when it is copied.
  expect(await request('COMPANY_V8_IMPORT_STATUS')).toMatchObject({
    success: true,
    offer: true,
    legacyDir: legacy,
    pointer: shop,
    companies: [{ name: 'Shop', path: shop, exists: true, current: true }, { exists: false }, { current: false }],
  });
  // Without names everything in the list is tried, and one bad entry does not stop the others.
  expect(await request('COMPANY_V8_IMPORT_COPY')).toMatchObject({
    success: true,
    copied: [{ name: 'Shop', from: shop, to: companies('Shop.vkf'), listedAs: 'Shop', current: true }],
    missing: [{ name: 'Gone', path: '/gone.vkf' }],
    failed: [{ name: 'Text', message: expect.stringContaining('not a database') }],
    currentName: 'Shop',
  });
  expect(readFileSync(shop).equals(before)).toBe(true);
  expect(await request('COMPANY_V8_IMPORT_STATUS')).toMatchObject({ offer: false, state: 'copied' });
  const copy = () => request('COMPANY_V8_IMPORT_COPY', { names: ['Shop'] });
  // Two copies of the same company at once must not settle on the same free file name, or one
  // would overwrite the other.
  const atOnce = (await Promise.all([copy(), copy()])).flatMap((reply) => (reply.success ? reply.copied : []));
  expect(new Set(atOnce.map(({ to }) => to)).size).toBe(2);
  expect(await request('COMPANY_V8_IMPORT_DISMISS')).toEqual({ success: true });
  expect(await request('COMPANY_V8_IMPORT_STATUS')).toMatchObject({ state: 'skipped' });
  // Shop was current in the previous generation, yet copying it does not change which company
  // opens here.
  expect(readPointer(dataFolder())).toBe(toForwardSlashes(join(dataFolder(), 'borvik.sqlite')));
  expect(readdirSync(companies()).filter((name) => name.startsWith('text'))).toEqual([]);
});
